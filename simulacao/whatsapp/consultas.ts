/** What WhatsApp's servers answer to the questions of a linked device. */
import { jidDecode } from 'baileys';
import type { Aparelho } from './aparelho.ts';
import { HOST_DOS_ARQUIVOS } from './arquivos.ts';
import { type Correio, temOEndereco } from './correio.ts';
import { exigirFilho, filho, filhos, type No, no, SERVIDOR, segundos, todosDe } from './nos.ts';
import type { Telefone } from './telefone.ts';

/** The answer's content, or the number and the word with which it is refused. */
type Resposta = No[] | undefined | { erro: number; texto: string };
/**
 * `undefined` means success with nothing to say, an array is the content of a success, and an
 * object with `erro` is a refusal.
 */
type Responder = (pergunta: No, aparelho: Aparelho, correio: Correio) => Resposta;

const NADA: Responder = () => undefined;
const NAO_ACHADO = { erro: 404, texto: 'item-not-found' };
const NAO_AUTORIZADO = { erro: 401, texto: 'not-authorized' };

/** By name space, kind of question and first word. */
const RESPOSTAS: Record<string, Responder> = {
  'encrypt get count': (_, aparelho) => [no('count', { value: aparelho.deUmaVez.length })],
  'encrypt get digest': () => [no('digest')],
  'encrypt set registration': (pergunta, aparelho) => {
    // New one-time keys join those still left, and the `count` question answers with the length of
    // this list.
    aparelho.deUmaVez.push(...filhos(filho(pergunta, 'list'), 'key'));
    aparelho.chaves.assinada = exigirFilho(pergunta, 'skey');
    return undefined;
  },
  'encrypt set rotate': (pergunta, aparelho) => {
    // Here the signed key sits one level deeper than at registration, inside `rotate`. It replaces
    // the former one.
    aparelho.chaves.assinada = exigirFilho(exigirFilho(pergunta, 'rotate'), 'skey');
    return undefined;
  },
  'encrypt get key': (pergunta, _, correio) => [
    no(
      'list',
      {},
      filhos(filho(pergunta, 'key'), 'user').map(({ attrs: { jid = '' } }) => apresentar(jid, correio)),
    ),
  ],
  'usync get usync': (pergunta, _, correio) => {
    const usync = exigirFilho(pergunta, 'usync');
    // The tags under `query` name what is asked about each person, such as `contact`, `devices` or
    // `lid`; `descrever` leaves out what is not among them.
    const pedidas = new Set(todosDe(exigirFilho(usync, 'query')).map(({ tag }) => tag));
    const usuarios = filhos(filho(usync, 'list'), 'user').map((um) => descrever(um, pedidas, correio));
    return [no('usync', {}, [no('list', {}, usuarios)])];
  },
  'w:sync:app:state set sync': (pergunta, _, correio) => [
    no(
      'sync',
      {},
      filhos(filho(pergunta, 'sync'), 'collection').map((uma) => correio.loja.agenda.sincronizar(uma)),
    ),
  ],
  'w:m set media_conn': () => [
    no('media_conn', { auth: 'simulacao', ttl: 3600, max_buckets: 12 }, [
      no('host', { hostname: HOST_DOS_ARQUIVOS, maxContentLengthBytes: 100_000_000 }),
    ]),
  ],
  'w:profile:picture get picture': ({ attrs: { target } }, _, correio) => {
    const cliente = correio.achar(target);
    // Comes before the check on privacy, so somebody without a photo is answered 404 even when
    // `fotoSoParaContatos` is set.
    if (!cliente?.telefone.foto) return NAO_ACHADO;
    if (cliente.fotoSoParaContatos) return NAO_AUTORIZADO;
    return [no('picture', { id: 1, type: 'image', url: correio.arquivos.publicar(cliente.telefone.foto) })];
  },
  'w:g2 get participating': (_, __, { grupos }) => [
    no(
      'groups',
      {},
      grupos.map(({ id, nome, participantes, desde }) =>
        no(
          'group',
          { id: id.replace('@g.us', ''), subject: nome, creation: segundos(desde), s_t: segundos(desde) },
          participantes.map(({ telefone }) =>
            no('participant', { jid: telefone.lid, phone_number: telefone.pn }),
          ),
        ),
      ),
    ),
  ],
  'privacy get privacy': () => [
    no(
      'privacy',
      {},
      ['readreceipts', 'last', 'online', 'profile'].map((name) => no('category', { name, value: 'all' })),
    ),
  ],
  'abt get props': () => [no('props', { hash: 'simulacao' })],
  'blocklist get': () => [no('list')],
  'md set remove-companion-device': (_, aparelho, correio) => {
    // From here on `descrever` no longer lists this device among those of the shop.
    correio.aparelhos.delete(aparelho.id);
    return undefined;
  },
  'passive set active': NADA,
  'w:p get ping': NADA,
  'privacy set tokens': NADA,
  'urn:xmpp:whatsapp:dirty set clean': NADA,
};

/**
 * Finds the answer by a name made of the question's own words: `xmlns` "encrypt", `type` "get" and
 * a first child `count` give "encrypt get count". Each reply carries the question's `id`, by which
 * the device matches the two.
 */
export function responder(pergunta: No, aparelho: Aparelho, correio: Correio): No {
  const { id, xmlns = '', type = '' } = pergunta.attrs;
  const [primeira] = todosDe(pergunta);
  // Only the first child counts. Missing pieces drop out without leaving a space, so a `blocklist`
  // question with no child is found as "blocklist get".
  const nome = [xmlns, type, primeira?.tag].filter(Boolean).join(' ');
  // A question without an entry is refused with its name in the text, which is the very key to add
  // to `RESPOSTAS`.
  const resposta = RESPOSTAS[nome] ?? (() => ({ erro: 501, texto: `feature-not-implemented: ${nome}` }));
  const conteudo = resposta(pergunta, aparelho, correio);
  if (!conteudo || Array.isArray(conteudo)) return no('iq', { from: SERVIDOR, id, type: 'result' }, conteudo);
  return no('iq', { from: SERVIDOR, id, type: 'error' }, [
    no('error', { code: conteudo.erro, text: conteudo.texto }),
  ]);
}

/** The keys with which to write to somebody, to the shop's own other devices too. */
function apresentar(jid: string, correio: Correio): No {
  // An address without a device part counts as device 0, the phone itself. A linked device answers
  // with its own keys, a phone with those of its `cifra`.
  const aparelho = correio.aparelhos.get(jidDecode(jid)?.device ?? 0);
  const telefone = donoDe(jid, correio);
  if (aparelho) return aparelho.apresentar(jid);
  // The refusal stands inside this one `user`, so the other people in the same question still get
  // their keys.
  return telefone ? telefone.cifra.apresentar(jid) : no('user', { jid }, [no('error', { code: 404 })]);
}

/** One person of a list: whether the number has WhatsApp, under which address, and on which devices. */
function descrever(usuario: No, pedidas: Set<string>, correio: Correio): No {
  // A number as typed, "+123", becomes "123" and then an address at `SERVIDOR`. It serves only
  // when the question brings no `jid`.
  const digitado = filho(usuario, 'contact')?.content?.toString().replace('+', '');
  const jid = usuario.attrs.jid ?? `${digitado}@${SERVIDOR}`;
  const telefone = donoDe(jid, correio);
  const porLid = jid.endsWith('@lid');
  const partes = pedidas.has('contact') ? [no('contact', { type: telefone ? 'in' : 'out' })] : [];
  if (telefone && pedidas.has('devices')) {
    // Only the shop has linked devices. With 1 and 2 linked its list reads 0, 1, 2; a customer's
    // list holds just 0, the phone.
    const ligados = telefone === correio.loja.telefone ? [...correio.aparelhos.keys()] : [];
    const lista = ligados.map((id) => no('device', { id, 'key-index': id }));
    partes.push(no('devices', {}, [no('device-list', {}, [no('device', { id: 0 }), ...lista])]));
  }
  if (telefone && pedidas.has('lid') && !porLid) partes.push(no('lid', { val: telefone.lid }));
  // Somebody found by number is named by the phone's own `pn`, which may differ from what was
  // typed. A hidden address, or one that nobody has, goes back as it was asked.
  return no('user', { jid: telefone && !porLid ? telefone.pn : jid }, partes);
}

/**
 * The shop's own phone is tried first, then the customers; `undefined` means that nobody here has
 * this address.
 */
const donoDe = (jid: string, correio: Correio): Telefone | undefined =>
  temOEndereco(correio.loja.telefone, jid) ? correio.loja.telefone : correio.achar(jid)?.telefone;
