/** What a piece of work costs, however busy the machine is with other things. */
export function msDeProcessador(trabalhar: () => unknown): number {
  const antes = process.threadCpuUsage();
  trabalhar();
  const { user, system } = process.threadCpuUsage(antes);
  return (user + system) / 1000;
}
