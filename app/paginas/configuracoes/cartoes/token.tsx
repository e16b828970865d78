/*
 * Card where the shop's Mercado Pago token is pasted, replaced or taken away. Saving the token,
 * saving the counter's own token and disconnecting share one useAcao, so each disables the buttons
 * of the others and they report in the same line. After a success the parent reads the state
 * again, so that the badges, the mode and the offer to disconnect can follow. The fields start
 * empty and are filled only by typing, never with a stored value.
 */
import { useState } from 'preact/hooks';
import type { Recados } from '../../pecas/recado.tsx';
import { respostaDe } from '../../pecas/respostas.ts';
import type { SettingsSaveOutcome } from '../contrato.ts';
import type { Dentro, Leitura, Recebimento } from '../leitura.ts';
import { efeitoDaTaxa, erroDaTaxa, taxaDigitada } from '../taxa.ts';
import { Cartao, certo, type Dito, errado, LinhaDoDito, useAcao } from './cartao.tsx';
import { Modo } from './modo.tsx';
import { Selos } from './selos.tsx';

/**
 * Serves only as a hint in the placeholders and the help text. What is pasted is not compared with
 * it here.
 */
const COMECO_DO_TOKEN = 'APP_USR-';

interface Props {
  estado: Dentro;
  recebimento: Recebimento | null;
  recados: Recados;
  reler: Leitura['carregar'];
}

/** The shop's payment token: pasted once, for all programs. */
export function CartaoDoToken({ estado, recebimento, recados, reler }: Props) {
  const [token, escreverToken] = useState('');
  const [chavePublica, escreverChave] = useState('');
  const [taxa, escreverTaxa] = useState('');
  // Kept apart from dito because it is shown beside the rate field, where it takes the place of
  // the text on what the rate does.
  const [erroNaTaxa, reclamarDaTaxa] = useState('');
  const [tokenCaixa, escreverTokenCaixa] = useState('');
  const { ocupada, dito, fazer } = useAcao();
  // An unknown state counts as not separate, so the counter's field appears only once the server
  // has said so. Modo is given null in that case instead of false, and so leaves both radios
  // unchecked.
  const separado = recebimento?.separado === true;

  // The button needs a token in the field, so the public key and the rate are only ever sent along
  // with one.
  function salvar(): void {
    // Checked before the action starts: a rate that can't be read sends nothing and leaves the
    // last outcome in the line. An empty erro also takes away an earlier complaint.
    const erro = erroDaTaxa(taxa);
    reclamarDaTaxa(erro);
    if (erro) return;
    fazer(async () => {
      // Both go along with each save, filled in or not; a blank public key travels as an empty
      // string.
      const extras = { public_key: chavePublica.trim(), taxa_cartao: taxaDigitada(taxa) };
      // The undefined in the middle is the mode, which this save leaves out. Modo does the reverse
      // and sends the mode without a token.
      const resposta = await respostaDe<SettingsSaveOutcome>(
        configDesktop.salvar(token.trim(), undefined, extras),
        'não deu para salvar',
      );
      if (!resposta.ok) return errado(resposta.erro);
      // Only after a success: a refused token stays in the field to be corrected. Once the field
      // is empty the button is disabled, so a second press can't send the same token again. The
      // key and the rate stay as typed.
      escreverToken('');
      await reler(resposta);
      // With the recado "Vale nos dois." the line reads "Salvo. Vale nos dois."; an aviso would
      // replace the whole of it, in the error style.
      return comRecado('Salvo.', resposta);
    });
  }

  // Writes the counter's token only, and its button exists only while separado is true. The other
  // token, the key and the rate are not sent, even if something is typed there.
  const salvarNoCaixa = () =>
    fazer(async () => {
      const resposta = await respostaDe(
        configDesktop.tokenDoCaixa(tokenCaixa.trim()),
        'não deu para gravar no caixa',
      );
      if (!resposta.ok) return errado(resposta.erro);
      escreverTokenCaixa('');
      // Called with nothing, unlike after the other two actions, whose answers are handed on to
      // the read.
      await reler();
      // The recado is set to empty on purpose of the call: without an aviso the trim leaves just
      // "Salvo no caixa."
      return comRecado('Salvo no caixa.', { ...resposta, recado: '' });
    });

  // Offered when the server says a token is configured, or when the till or Nuvra OS has answered
  // that it holds one. A program that couldn't be asked doesn't count.
  const desconectar = () =>
    fazer(async () => {
      // A no returns null, which empties the line, and nothing has been sent by then.
      if (!(await recados.perguntar(DESCONECTAR, 'Desconectar'))) return null;
      const resposta = await respostaDe<SettingsSaveOutcome>(
        configDesktop.desconectarToken(),
        'não deu para desconectar',
      );
      if (!resposta.ok) return errado(resposta.erro);
      await reler(resposta);
      return comRecado('Desconectado.', resposta);
    });

  return (
    <Cartao id="recebimento" titulo="💳 Recebimento (Mercado Pago)">
      <p>
        É o token que faz o <b>PIX e o cartão</b> funcionarem. O dinheiro cai <b>na sua conta</b> — nunca
        passa pela Quorve Softwares.
      </p>
      <Selos estado={estado} />
      <Modo separado={recebimento && separado} reler={reler} />
      <div class="campos">
        <label class="campo">
          <span>{separado ? 'Token da Vitrine (o delivery)' : 'Colar o Access Token'}</span>
          <input
            id="token"
            type="password"
            autocomplete="off"
            placeholder={`${COMECO_DO_TOKEN}...`}
            value={token}
            onInput={(evento) => escreverToken(evento.currentTarget.value)}
          />
        </label>
        <label class="campo">
          <span>
            Chave pública <small>(opcional — só para aceitar cartão na comanda)</small>
          </span>
          <input
            id="chavePublica"
            autocomplete="off"
            spellcheck={false}
            placeholder={`${COMECO_DO_TOKEN}... (a que o Mercado Pago mostra como pública)`}
            value={chavePublica}
            onInput={(evento) => escreverChave(evento.currentTarget.value)}
          />
        </label>
      </div>
      <div class="taxa">
        <label class="campo">
          <span>Taxa do cartão online</span>
          <span class="porcento">
            <input
              id="taxaCartao"
              class="entrada"
              inputMode="decimal"
              autocomplete="off"
              placeholder="4,98"
              aria-invalid={erroNaTaxa !== ''}
              value={taxa}
              onInput={(evento) => {
                escreverTaxa(evento.currentTarget.value);
                // The complaint was about the text before this keystroke. It goes at once, and the
                // effect of the new rate shows in its place until the next save checks again.
                reclamarDaTaxa('');
              }}
            />
            %
          </span>
        </label>
        <div>
          <p class="nota">
            É o que o Mercado Pago cobra de você no cartão. Ela é <b>somada à conta do cliente</b>, para você
            receber o valor cheio.
            <br />
            Deixe em branco para não mexer na que já está salva.
          </p>
          <p class={erroNaTaxa ? 'dito ruim' : 'dito bom'} role="status">
            {erroNaTaxa || efeitoDaTaxa(taxa)}
          </p>
        </div>
      </div>
      <div class="botoes">
        <button
          type="button"
          id="btnSalvar"
          class="botao principal"
          disabled={ocupada || !token.trim()}
          onClick={salvar}
        >
          Salvar token
        </button>
        {temToken(estado, recebimento) && (
          <button type="button" id="btnDesconectar" class="botao" disabled={ocupada} onClick={desconectar}>
            Desconectar o token
          </button>
        )}
      </div>
      {separado && (
        <div id="blocoCaixa">
          <label class="campo">
            <span>Token do balcão (NuvraPDV e Nuvra OS)</span>
            <input
              id="tokenCaixa"
              type="password"
              autocomplete="off"
              placeholder={`${COMECO_DO_TOKEN}... (o da conta que recebe no balcão)`}
              value={tokenCaixa}
              onInput={(evento) => escreverTokenCaixa(evento.currentTarget.value)}
            />
          </label>
          <button
            type="button"
            id="btnCaixa"
            class="botao"
            disabled={ocupada || !tokenCaixa.trim()}
            onClick={salvarNoCaixa}
          >
            Salvar no caixa
          </button>
        </div>
      )}
      <LinhaDoDito dito={dito} />
      <p class="nota">
        Onde achar: no site do Mercado Pago, em{' '}
        <b>Seu negócio → Configurações → Credenciais → Credenciais de produção</b>, copie o{' '}
        <b>Access Token</b>. Ele começa com “{COMECO_DO_TOKEN}”.
      </p>
    </Cartao>
  );
}

/**
 * Like the two helpers below, this const stands after the code that uses it. That works because
 * they are read only at a render or a press, when the module has already run to its end.
 */
const DESCONECTAR = `Desconectar o token do Mercado Pago?

O PIX e o cartão param na Vitrine E no seu NuvraPDV: o cliente volta a pagar na entrega, ou com o garçom.

O dinheiro não passa a cair em outra conta — a cobrança online simplesmente deixa de sair. Para voltar, é só colar o token de novo.`;

/** The half that is missing must be read: it takes the place of the good news. */
const comRecado = (feito: string, { recado, aviso }: { recado: string; aviso: string }): Dito =>
  aviso ? errado(aviso) : certo(`${feito} ${recado}`.trim());

/** A program that did not answer gives no reason to offer this. */
const temToken = ({ caixa, nuvraos }: Dentro, recebimento: Recebimento | null): boolean =>
  recebimento?.configurado === true ||
  [caixa, nuvraos].some((um) => um && 'sabe' in um && um.sabe && um.configurado);
