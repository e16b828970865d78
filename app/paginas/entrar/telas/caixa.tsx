/*
 * Draws the four screens that create a till, link an existing one, retry a link that failed and
 * confirm the end. They hold no state: what is typed goes to fluxo, and what is shown comes back
 * in estado. Each Folha hides itself unless estado.tela is its id, and each error is read under
 * that same id, so the two must stay alike.
 */
import { Andamento } from '../../pecas/andamento.tsx';
import { Botao, Entrada, Erro, Folha, type NaTela, OutroCaminho } from './controles.tsx';

/**
 * Neither field gets aoEnter, so Enter submits nothing here and only the button creates the till.
 * The link to the other screen is wrapped in an arrow, which keeps the click event from reaching
 * irParaLigar as an argument.
 */
export function TelaContaPdv({ estado, fluxo }: NaTela) {
  const comum = { estado, fluxo };
  return (
    <Folha id="telaContaPdv" estado={estado} titulo="Criar o seu caixa">
      {estado.desvinculado && (
        <p class="bom" role="status">
          Caixa desvinculado. Agora crie o seu caixa novo — os campos já vêm preenchidos.
        </p>
      )}
      <p class="sub">
        O <b>NuvraPDV</b>{' '}
        {estado.lojaConhecida
          ? 'vai usar esta mesma conta e esta mesma loja. Confira o nome e toque em criar — não precisa digitar nada de novo.'
          : 'vai usar esta mesma conta — o seu login é o que você já digitou. Só falta dizer qual é a loja.'}
      </p>
      <Entrada {...comum} id="pdvLoja" rotulo="Nome da loja" exemplo="como o seu cliente conhece" />
      <Entrada {...comum} id="pdvCnpj" rotulo="CNPJ (opcional)" tipo="numeros" exemplo="só números" />
      <Botao tipo="principal" ocupado={estado.ocupado.criarCaixa} aoTocar={fluxo.criarCaixa}>
        Criar o caixa
      </Botao>
      <Andamento passo={estado.andamento} />
      <Erro texto={estado.erros.telaContaPdv} />
      <OutroCaminho pergunta="Já tem o NuvraPDV?" elo="Ligar as contas" ir={() => fluxo.irParaLigar()} />
    </Folha>
  );
}

export function TelaLigarPdv({ estado, fluxo }: NaTela) {
  // Spread into both fields, so Enter does the same as the button.
  const comum = { estado, fluxo, aoEnter: fluxo.ligar };
  // Two messages can stand here at once: motivoDeLigar says why the person was brought to this
  // screen, and the error below the button says why the last attempt failed.
  return (
    <Folha id="telaLigarPdv" estado={estado} titulo="Ligar o meu caixa">
      {estado.motivoDeLigar && <Erro texto={estado.motivoDeLigar} />}
      <p class="sub">
        Você já tem NuvraPDV. Entre com ele uma vez e as duas contas passam a ser a mesma — a sua senha daqui
        não muda.
      </p>
      <Entrada {...comum} id="ligarEmail" rotulo="E-mail do NuvraPDV" tipo="email" />
      <Entrada
        {...comum}
        id="ligarSenha"
        rotulo="Senha do NuvraPDV"
        dica="ou a resposta da sua chave mestre"
        tipo="senha"
      />
      <Botao tipo="principal" ocupado={estado.ocupado.ligar} aoTocar={fluxo.ligar}>
        Ligar as contas
      </Botao>
      <Erro texto={estado.erros.telaLigarPdv} />
      <p class="outro">
        Não lembra a senha do NuvraPDV? Escreva aqui mesmo a resposta da sua chave mestre — aquela pergunta
        que você escolheu quando criou o caixa. Ela te devolve o acesso sem falar com ninguém.
      </p>
      <OutroCaminho pergunta="Não tem caixa ainda?" elo="Criar agora" ir={fluxo.irParaCriarCaixa} />
    </Folha>
  );
}

/**
 * The button calls vincular and not criarCaixa, because by now the till exists and only the link
 * is to be tried again.
 */
export function TelaPdvSemVinculo({ estado, fluxo }: NaTela) {
  return (
    <Folha id="telaPdvSemVinculo" estado={estado} titulo="Quase lá">
      <p class="sub">
        O seu caixa foi criado, mas não consegui ligar as duas contas agora. Confira a internet e toque em
        tentar de novo.
      </p>
      <Botao id="tentarDeNovo" tipo="principal" ocupado={estado.ocupado.vincular} aoTocar={fluxo.vincular}>
        Tentar de novo
      </Botao>
      <Erro texto={estado.erros.telaPdvSemVinculo} />
    </Folha>
  );
}

export function TelaPdvPronto({ estado, fluxo }: NaTela) {
  return (
    <Folha id="telaPdvPronto" estado={estado} titulo="Caixa criado 🎉">
      <p class="sub">O NuvraPDV já abre com esta conta. Bom trabalho.</p>
      <Botao id="comecar" tipo="principal" aoTocar={fluxo.fechar}>
        Continuar
      </Botao>
    </Folha>
  );
}
