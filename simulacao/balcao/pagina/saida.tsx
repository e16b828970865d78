/*
 * Mounts `Texto` only while the details element is open, so closing it also ends the polling.
 * While mounted, `Texto` fetches the whole output each second and replaces what it shows.
 */
import { useEffect, useRef, useState } from 'preact/hooks';

/** What the program writes to its output, read only while somebody looks. */
export function Saida() {
  const [aberta, abrir] = useState(false);
  return (
    <details class="saida" onToggle={({ currentTarget }) => abrir(currentTarget.open)}>
      <summary>Saída do programa</summary>
      {aberta && <Texto />}
    </details>
  );
}

function Texto() {
  const [texto, definir] = useState('');
  const folha = useRef<HTMLPreElement>(null);
  useEffect(() => {
    const ler = () =>
      fetch('/saida')
        .then((resposta) => resposta.text())
        .then(definir, () => {});
    ler();
    const leituras = setInterval(ler, 1000);
    return () => clearInterval(leituras);
  }, []);
  // Runs only when the text has changed, so a reader who scrolled up stays there until new output
  // comes.
  useEffect(() => folha.current?.scrollTo({ top: folha.current.scrollHeight }), [texto]);
  return <pre ref={folha}>{texto || 'Nada ainda.'}</pre>;
}
