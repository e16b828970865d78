/*
 * Draws the screens for signing in, recovering a password and creating an account. Every value
 * typed goes to fluxo.digitar under the field's id and returns through estado.campos, so a screen
 * keeps nothing itself. Buttons and Enter call the same fluxo methods, which set the busy flags
 * and errors shown here. The screens share one page and labels find their inputs by id, so a field
 * id must not repeat between them.
 */
import { SITE_DO_SUPORTE } from '../../../base/fabricante.ts';
import { Botao, Entrada, Erro, Folha, type NaTela, OutroCaminho } from './controles.tsx';

/**
 * The opening text depends on estado.terminou: a session that ended gets a warning about orders, a
 * plain visit gets the short greeting.
 */
export function TelaEntrar({ estado, fluxo }: NaTela) {
  const comum = { estado, fluxo, aoEnter: fluxo.entrar };
  // Read once because it is used twice: it fills the error line and also hides the note about the
  // changed password, so that good and bad news never stand together.
  const erro = estado.erros.telaEntrar;
  return (
    <Folha id="telaEntrar" estado={estado} titulo="Entrar no NuvraRazidi">
      <p class="sub">
        {estado.terminou
          ? 'A sua sessão terminou, e os pedidos podem não tocar neste computador. Entre de novo e tudo volta junto: o painel, a Vitrine e o NuvraPDV.'
          : 'Uma conta só: o painel, a Vitrine e o NuvraPDV entram juntos.'}
      </p>
      <Entrada {...comum} id="email" rotulo="E-mail" tipo="email" lembrar="username" />
      <Entrada {...comum} id="senha" rotulo="Senha" tipo="senha" lembrar="current-password" />
      <Botao tipo="principal" ocupado={estado.ocupado.entrar} aoTocar={fluxo.entrar}>
        Entrar
      </Botao>
      <Erro texto={erro} />
      {estado.senhaTrocada && !erro && (
        <p class="bom" role="status">
          Senha trocada. Entre com ela agora.
        </p>
      )}
      <p class="outro">
        <button type="button" class="elo" onClick={fluxo.esqueciASenha}>
          🔑 Esqueci minha senha
        </button>
      </p>
      <OutroCaminho pergunta="Não tem conta?" elo="Criar agora" ir={() => fluxo.mostrar('telaRegistro')} />
    </Folha>
  );
}

/**
 * Recovery in two steps on one screen. Until estado.pergunta has a text, only the e-mail is asked
 * for; once it has, the answer and the new password appear below, and the first button gives up
 * its 'principal' look to the second.
 */
export function TelaRecuperar({ estado, fluxo }: NaTela) {
  // Enter changes the password in the fields of the second step. The e-mail field sets its own
  // aoEnter after the spread, and must keep that order: placed before it, Enter there would call
  // trocarSenha instead of perguntar.
  const comum = { estado, fluxo, aoEnter: fluxo.trocarSenha };
  // Each step has its own busy flag, so asking for the question does not switch off the button
  // that changes the password.
  const { pergunta, ocupado } = estado;
  return (
    <Folha id="telaRecuperar" estado={estado} titulo="Esqueci minha senha">
      <p class="sub">Você volta pela sua chave mestre — aquela pergunta que você escolheu no cadastro.</p>
      <Entrada
        {...comum}
        id="recEmail"
        rotulo="E-mail da conta"
        tipo="email"
        lembrar="username"
        aoEnter={fluxo.perguntar}
      />
      <Botao tipo={pergunta ? undefined : 'principal'} ocupado={ocupado.perguntar} aoTocar={fluxo.perguntar}>
        Continuar
      </Botao>
      {pergunta && (
        <div class="passo">
          <p class="pergunta">{pergunta}</p>
          <Entrada {...comum} id="recResposta" rotulo="A sua resposta" />
          <Entrada {...comum} id="recNova" rotulo="Senha nova" tipo="senha" lembrar="new-password" />
          <Entrada
            {...comum}
            id="recNova2"
            rotulo="Repita a senha nova"
            tipo="senha"
            lembrar="new-password"
          />
          <Botao tipo="principal" ocupado={ocupado.trocarSenha} aoTocar={fluxo.trocarSenha}>
            Trocar a senha
          </Botao>
        </div>
      )}
      <Erro texto={estado.erros.telaRecuperar} />
      <OutroCaminho pergunta="Lembrou?" elo="Voltar para entrar" ir={() => fluxo.mostrar('telaEntrar')} />
    </Folha>
  );
}

export function TelaRegistro({ estado, fluxo }: NaTela) {
  // For the WhatsApp number and the referral code, in which Enter does not send the form.
  const semEnter = { estado, fluxo };
  // For the other fields, where Enter registers just as the button does. Whatever is added to
  // semEnter reaches these too.
  const comum = { ...semEnter, aoEnter: fluxo.registrar };
  return (
    <Folha id="telaRegistro" estado={estado} titulo="Criar a conta">
      <p class="sub">
        Uma conta só, para o NuvraPDV e a Vitrine. O seu caixa já nasce junto — e a chave mestre é como você
        recupera o acesso sozinho.
      </p>
      <Entrada {...comum} id="regNome" rotulo="Seu nome" lembrar="name" />
      <Entrada
        {...semEnter}
        id="regWhatsapp"
        rotulo="Seu WhatsApp (com DDD)"
        tipo="telefone"
        exemplo="(11) 98765-4321"
        lembrar="tel-national"
      />
      <Entrada {...comum} id="regEmail" rotulo="E-mail" tipo="email" lembrar="username" />
      <Entrada {...comum} id="regSenha" rotulo="Senha" tipo="senha" lembrar="new-password" />
      <Entrada {...comum} id="regLoja" rotulo="Nome da loja" exemplo="como o seu cliente conhece" />
      <Entrada {...comum} id="regCnpj" rotulo="CNPJ (opcional)" tipo="numeros" exemplo="só números" />
      <Entrada
        {...semEnter}
        id="regIndicacao"
        rotulo="Código de indicação (opcional)"
        exemplo="ex.: AB-1234"
      />
      <Entrada
        {...comum}
        id="regPergunta"
        rotulo="Uma pergunta que só você sabe responder"
        exemplo="ex.: o nome da minha primeira cachorra"
      />
      <Entrada
        {...comum}
        id="regChave"
        rotulo="A resposta dela — é esta que te devolve o acesso"
        exemplo="ex.: Pipoca"
      />
      <Botao tipo="principal" ocupado={estado.ocupado.registrar} aoTocar={fluxo.registrar}>
        Criar a conta
      </Botao>
      <Erro texto={estado.erros.telaRegistro} />
      <p class="outro">
        Ao criar a conta você concorda com os <Documento caminho="termos">termos de uso</Documento> e com a{' '}
        <Documento caminho="privacidade">política de privacidade</Documento>.
      </p>
      <OutroCaminho pergunta="Já tem conta?" elo="Entrar" ir={() => fluxo.mostrar('telaEntrar')} />
    </Folha>
  );
}

/**
 * Opens a legal text in a new window, so the half-filled form stays as it is. With caminho
 * 'termos' the address ends in /termos.
 */
const Documento = ({ caminho, children }: { caminho: string; children: string }) => (
  <a class="elo" href={`https://${SITE_DO_SUPORTE}/${caminho}`} target="_blank" rel="noreferrer">
    {children}
  </a>
);
