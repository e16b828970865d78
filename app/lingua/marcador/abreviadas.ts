import { tabela } from '../tabela.ts';

/** Habits of typing that mean one thing whatever stands beside them. */
export const ABREVIADAS: ReadonlyMap<string, string> = tabela(
  ' ',
  `
  quero: qro quro kero qero qero querro quer0
  queria: qria keria qeria
  quanto: qto qnto qnt qt kto quant quantu
  quantos: qtos qntos
  quantas: qtas qntas
  voce: vc ce voc vcc
  voces: vcs ces vces voceis
  tambem: tb tbm tbem tmb tbn tambm
  por favor: pf pfv pfvr pfvo pfavor porfavor pfvor plis pls plz porfa pfv1
  por gentileza: pgentileza
  obrigado: obg obgd obrigadu brigado brigadao obrigadao obgdo obrgado
  obrigada: obgda brigada obrigadaa brigadinha obrigadinha
  valeu: vlw vlww flw vlws valew
  beleza: blz blza bele bls belezinha blzz
  mesmo: msm mesm mmo memo mermo msmo
  mesma: msma
  hoje: hj hje oje
  amanha: amn amnh amanhaa
  nao: ñ naum naoo num nn naum nop nops
  sim: ss sss simm aham uhum ahan arram yep yes simsim
  que: q
  o que: oq oque
  porque: pq pque
  tudo: td tdo tudoo
  todos: tds
  depois: dps dpois
  agora: agr agra
  muito: mto mt mtu mui
  cade: kd kade cad
  endereco: ender endereso enderesso
  apartamento: apt apto aptº
  dinheiro: din dinhero dinhiero dinherio
  cartao: cartaum cartau cart crtao
  pix: pics piks pixx
  com: cm
  ta: tah tha
  aqui: aki aqi aq
  ai: aii ae
  entao: entaum entt
  entrega: entreg entga
  pode: pod podi
  com certeza: ctz ctza
  minutos: mins
  x: xis
  adicional: adic
  grande: gde gd grd
  pequena: peq pqn pqna
  long neck: ln longneck longnek
  caixa: cx
  pacote: pct pcte
  queijo: qjo
  chocolate: choc
  comigo: cmg
  numero: nº n°
`,
);
