/*
 * Shows how invoicing stands at the till and changes nothing there. CartaoDaNota reads the state
 * on mount and whenever vez changes, and draws nothing as long as there is no good answer. The
 * answer feeds the badges and goes whole to Avisos, which picks the warnings that apply. The steps
 * for setting it up are fixed text, and the button only leads over to the till.
 */
import type { ComponentChildren } from 'preact';
import { useEffect, useState } from 'preact/hooks';
import type { FiscalNoteState } from '../../../pdv/notaFiscal.ts';
import { respostaDe } from '../../pecas/respostas.ts';
import { Selo } from '../../pecas/selo.tsx';
import { DIAS_PARA_AVISAR_DO_VENCIMENTO, dataBr, diasAteVencer } from '../vencimento-do-certificado.ts';
import { Cartao } from './cartao.tsx';

/**
 * Just the successful side of the union, so that once null is ruled out the fields can be read
 * without asking for ok again.
 */
type Nota = Extract<FiscalNoteState, { ok: true }>;

/** The till issues the notes and keeps all that belongs to them: here is only told how that stands. */
export function CartaoDaNota({ vez }: { vez: number }) {
  const [nota, guardar] = useState<Nota | null>(null);
  useEffect(() => {
    // Belongs to a single run of the effect. The cleanup turns it off on unmount and before the
    // next run, so a slow answer to an old read can't replace a newer one.
    let vale = true;
    // The text for a failure is empty because no error is shown here: a failed read just leaves
    // the card out.
    respostaDe<FiscalNoteState>(configDesktop.notaFiscal(), '').then((resposta) => {
      // A failure puts null even over an earlier good answer, so the card disappears instead of
      // going on showing a state that may no longer hold.
      if (vale) guardar(resposta.ok ? resposta : null);
    });
    return () => {
      vale = false;
    };
  }, [vez]);

  // A shop without a till misses nothing, and a till that is closed is no defect.
  if (!nota) return null;
  // An empty uf adds nothing to the badge, because the && gives back the empty string itself,
  // while "sp" makes it read "Ligada (SP)". It has to be a string: undefined would be written out
  // as a word.
  const { configurado, uf, validade } = nota;
  return (
    <Cartao id="cartaoNota" titulo="🧾 Nota fiscal (NFC-e)">
      <p>
        Quem emite e imprime é o <b>seu NuvraPDV</b> — na venda do balcão e também no pedido que chega pelo
        delivery.
      </p>
      <p class="selos">
        {configurado ? (
          <Selo tom="bom" texto={`✅ Ligada${uf && ` (${uf.toUpperCase()})`}`} />
        ) : (
          <Selo tom="ruim" texto={'⚠\uFE0F Ainda não está ligada'} />
        )}
        {validade && <Selo tom="neutro" texto={`Certificado até ${dataBr(validade)}`} />}
      </p>
      <Avisos {...nota} />
      <ComoLigar />
      <div class="botoes">
        <button type="button" id="btnIrAoCaixa" class="botao" onClick={() => configDesktop.irParaOCaixa()}>
          Abrir o NuvraPDV → Config → Nota Fiscal
        </button>
      </div>
    </Cartao>
  );
}

/**
 * The warnings don't depend on each other and can stand together, except the two about the
 * certificate, of which at most one shows. A till that isn't set up gets its line only when there
 * is a motivo to put in it. The environment is compared by its beginning and in lower case, so
 * "Homologacao" and "HOMOLOG" both count as test.
 */
function Avisos({ configurado, motivo, ambiente, validade }: Nota) {
  // With null neither certificate warning shows. At -1 it has expired; 0 still counts as about to
  // expire, and so does the limit itself. Only 1 takes the singular "dia".
  const dias = diasAteVencer(validade);
  return (
    <>
      {!configurado && motivo && (
        <p class="nota">
          {motivo}. As vendas continuam saindo normalmente, só que <b>sem nota</b>.
        </p>
      )}
      {ambiente.toLowerCase().startsWith('homolog') && (
        <Alerta>
          🧪 <b>O caixa está no ambiente de TESTE (homologação).</b> As notas saem e imprimem, mas{' '}
          <b>não valem</b> — elas não existem para a Receita. Troque para <b>produção</b> no NuvraPDV quando
          for vender de verdade.
        </Alerta>
      )}
      {dias !== null && dias < 0 && (
        <Alerta>
          ⛔ <b>O certificado digital venceu</b> ({dataBr(validade)}). Enquanto ele não for trocado, nenhuma
          nota sai.
        </Alerta>
      )}
      {dias !== null && dias >= 0 && dias <= DIAS_PARA_AVISAR_DO_VENCIMENTO && (
        <Alerta>
          ⏳{' '}
          <b>
            O certificado vence em {dias} {dias === 1 ? 'dia' : 'dias'}
          </b>{' '}
          ({dataBr(validade)}). Renove antes: vencido, a emissão para no meio do movimento.
        </Alerta>
      )}
    </>
  );
}

const Alerta = ({ children }: { children: ComponentChildren }) => <p class="alerta">{children}</p>;

/**
 * Takes no state, so it is there whether or not invoicing is already on. The steps are folded
 * away, while the box about where the certificate is kept stays in sight.
 */
const ComoLigar = () => (
  <>
    <details>
      <summary>Como ligar a nota fiscal — 4 passos</summary>
      <ol>
        <li>
          <b>Compre o certificado digital A1 da empresa (e-CNPJ A1).</b> É um arquivo .pfx com senha, custa
          uns R$ 200 por ano, vale 12 meses e qualquer autoridade certificadora vende. O A3, de cartão ou
          token, não serve: o caixa precisa do arquivo.
        </li>
        <li>
          <b>Peça o CSC na SEFAZ do seu estado.</b> Ele vem em duas partes: um ID (um número curto) e um token
          (uma sequência longa). É de graça e sai na hora.
        </li>
        <li>
          <b>Preencha tudo em NuvraPDV → Config → Nota Fiscal:</b> o arquivo .pfx, a senha dele, o ID e o
          token do CSC, o estado e a série. A inscrição estadual também é obrigatória: fica em Config →
          Empresa, ao lado do CNPJ.
        </li>
        <li>
          <b>Passe para produção quando for vender de verdade.</b> Em homologação a nota sai, imprime e
          aparece como certa, mas não vale nada.
        </li>
      </ol>
    </details>
    <p class="quadro">
      <b>Nada disso vai para a nuvem.</b> O certificado, a senha dele e o CSC ficam neste computador: não são
      copiados para o celular, não passam pelo nosso servidor e a Quorve Softwares não consegue lê-los. A
      senha do certificado e o token do CSC são guardados cifrados; o arquivo .pfx fica na pasta do programa,
      protegido pela própria senha, como todo certificado A1. Quem assina a nota é a chave da sua loja, na sua
      máquina. Em troca, a cópia de segurança é com você: guarde o .pfx e a senha num pen drive ou na sua
      nuvem pessoal, porque nós não temos cópia.
    </p>
  </>
);
