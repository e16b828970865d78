/** Callbacks that are told of something; one that fails keeps it from nobody. */
export function criarAssinantes<T>() {
  const todos = new Set<{ callback: (dados: T) => void }>();
  return {
    assinar(callback: (dados: T) => void): () => void {
      const assinatura = { callback };
      todos.add(assinatura);
      return () => {
        todos.delete(assinatura);
      };
    },
    avisar(dados: T): void {
      for (const { callback } of [...todos]) {
        try {
          callback(dados);
        } catch (erro) {
          console.error(erro);
        }
      }
    },
  };
}
