// What each word of a conversation finds where it looks, and how that is learnt: most of the learner's time would go by here.
#include <math.h>
#include <stdint.h>
#include <stdlib.h>
#include <string.h>

// Values of one head, and heads that are reckoned side by side.
#define LADO 16
#define CABECAS 16
// So many words look around at once: what they look at is fetched once for all of them.
#define JUNTAS 8

typedef float Lado __attribute__((vector_size(4 * CABECAS)));

typedef struct {
  int64_t respostas, ditas, olhadas, cabecas, relacoes;
  // Of each answer how many words it has and looks at.
  const int64_t *suas, *delas;
} Tamanhos;

typedef int32_t Quais __attribute__((vector_size(4 * CABECAS)));
static Lado maximo(Lado a, Lado b) {
  const Quais maior = a > b;
  return (Lado)((maior & (Quais)a) | (~maior & (Quais)b));
}

static void *vazias(int64_t quantas) {
  void *todas = aligned_alloc(64, sizeof(Lado) * (quantas + 1));
  memset(todas, 0, sizeof(Lado) * (quantas + 1));
  return todas;
}

// Rows of head after head come to lie with all heads beside each other, and go back.
static void juntar(const float *linha, int64_t cabecas, Lado *para) {
  for (int64_t h = 0; h < cabecas; h++)
    for (int c = 0; c < LADO; c++) para[c][h] = linha[h * LADO + c];
}
static void soltar(const Lado *de, int64_t cabecas, float *linha) {
  for (int64_t h = 0; h < cabecas; h++)
    for (int c = 0; c < LADO; c++) linha[h * LADO + c] = de[c][h];
}

// s[i][j] = sum over c of a[i][c] b[j][c]
static void comparar(int64_t m, int64_t n, const Lado *a, const Lado *b, Lado *s) {
  for (int64_t i = 0; i < m; i += 4)
    for (int64_t j = 0; j < n; j += 4) {
      const Lado *as[4], *bs[4];
      for (int k = 0; k < 4; k++) {
        as[k] = a + (i + k < m ? i + k : m - 1) * LADO;
        bs[k] = b + (j + k < n ? j + k : n - 1) * LADO;
      }
      Lado soma[4][4] = {0};
      for (int c = 0; c < LADO; c++)
        for (int x = 0; x < 4; x++)
          for (int y = 0; y < 4; y++) soma[x][y] += as[x][c] * bs[y][c];
      for (int x = 0; x < 4 && i + x < m; x++)
        for (int y = 0; y < 4 && j + y < n; y++) s[(i + x) * n + j + y] = soma[x][y];
    }
}

// y[i][c] += sum over j of s[i, j] b[j][c]; the steps tell where s has its rows and columns
static void colher(int64_t m, int64_t n, const Lado *s, int64_t por_i, int64_t por_j, const Lado *b, Lado *y) {
  for (int64_t i = 0; i < m; i += 4)
    for (int c = 0; c < LADO; c += 4) {
      const Lado *ss[4];
      for (int k = 0; k < 4; k++) ss[k] = s + (i + k < m ? i + k : m - 1) * por_i;
      Lado soma[4][4] = {0};
      for (int64_t j = 0; j < n; j++)
        for (int x = 0; x < 4; x++)
          for (int k = 0; k < 4; k++) soma[x][k] += ss[x][j * por_j] * b[j * LADO + c + k];
      for (int x = 0; x < 4 && i + x < m; x++)
        for (int k = 0; k < 4; k++) y[(i + x) * LADO + c + k] += soma[x][k];
    }
}

static void pegar_bits(const uint16_t *linha, const Tamanhos *t, int64_t q, int64_t n, uint16_t *seus) {
  memcpy(seus, linha, sizeof(uint16_t) * q);
  memcpy(seus + q, linha + t->ditas, sizeof(uint16_t) * (n - q));
}

// Where the word j of an answer has its row.
#define ONDE(j) ((j) < q ? (j) : t->ditas + (j) - q)

// `chaves`: for each answer its own words, then those it looks at; by what each is found, then what it says.
// `partes` keeps how much each is looked at.
void olhar(const Tamanhos *t, const float *quem, const float *chaves, const uint16_t *bits, const float *atraem,
           float *achado, float *comum, Lado *partes) {
  const int64_t todas = t->ditas + t->olhadas, D = t->cabecas * LADO, H = t->cabecas, R = t->relacoes;
  Lado *k = vazias(todas * LADO), *v = vazias(todas * LADO), *q_ = vazias(JUNTAS * LADO), *a = vazias(JUNTAS * LADO);
  Lado *atrai = vazias(R), *comuns = vazias(R);
  uint16_t *seus = malloc(sizeof(uint16_t) * todas);
  for (int64_t h = 0; h < H; h++)
    for (int64_t r = 0; r < R; r++) atrai[r][h] = atraem[h * R + r];
  for (int64_t b = 0; b < t->respostas; b++) {
    const int64_t q = t->suas[b], n = q + t->delas[b];
    for (int64_t j = 0; j < n; j++) {
      const float *linha = chaves + (b * todas + ONDE(j)) * 2 * D;
      juntar(linha, H, k + j * LADO), juntar(linha + D, H, v + j * LADO);
    }
    for (int64_t i = 0; i < q; i += JUNTAS) {
      const int64_t m = q - i < JUNTAS ? q - i : JUNTAS, linha = b * t->ditas + i;
      Lado *p = partes + linha * todas;
      for (int64_t x = 0; x < m; x++) juntar(quem + (linha + x) * D, H, q_ + x * LADO);
      comparar(m, n, q_, k, p);
      for (int64_t x = 0; x < m; x++) {
        Lado *s = p + x * n, maior = s[0], soma = {0};
        pegar_bits(bits + (linha + x) * todas, t, q, n, seus);
        for (int64_t j = 0; j < n; j++) {
          for (unsigned tem = seus[j]; tem; tem &= tem - 1) s[j] += atrai[__builtin_ctz(tem)];
          maior = maximo(s[j], maior);
        }
        for (int64_t j = 0; j < n; j++) s[j] -= maior;
        float *todos = (float *)s;
        for (int64_t j = 0; j < n * CABECAS; j++) todos[j] = expf(todos[j]);
        for (int64_t j = 0; j < n; j++) soma += s[j];
        const Lado parte = 1 / soma;
        memset(comuns, 0, sizeof(Lado) * R);
        for (int64_t j = 0; j < n; j++) {
          s[j] *= parte;
          for (unsigned tem = seus[j]; tem; tem &= tem - 1) comuns[__builtin_ctz(tem)] += s[j];
        }
        for (int64_t r = 0; r < R; r++)
          for (int64_t h = 0; h < H; h++) comum[((linha + x) * R + r) * H + h] = comuns[r][h];
      }
      memset(a, 0, sizeof(Lado) * m * LADO);
      colher(m, n, p, n, 1, v, a);
      for (int64_t x = 0; x < m; x++) soltar(a + x * LADO, H, achado + (linha + x) * D);
    }
  }
  free(k), free(v), free(q_), free(a), free(atrai), free(comuns), free(seus);
}

// The way back: from what is wished of `achado` and `comum` to what is wished of all that they came from.
void voltar(const Tamanhos *t, const float *quem, const float *chaves, const uint16_t *bits, const Lado *partes,
              const float *de_achado, const float *de_comum, float *de_quem, float *de_chaves, float *de_atraem) {
  const int64_t todas = t->ditas + t->olhadas, D = t->cabecas * LADO, H = t->cabecas, R = t->relacoes;
  Lado *k = vazias(todas * LADO), *v = vazias(todas * LADO), *dk = vazias(todas * LADO), *dv = vazias(todas * LADO);
  Lado *q_ = vazias(JUNTAS * LADO), *dq = vazias(JUNTAS * LADO), *da = vazias(JUNTAS * LADO);
  Lado *d = vazias(todas * JUNTAS), *dcomum = vazias(R), *datrai = vazias(R);
  uint16_t *seus = malloc(sizeof(uint16_t) * todas);
  for (int64_t b = 0; b < t->respostas; b++) {
    const int64_t q = t->suas[b], n = q + t->delas[b];
    for (int64_t j = 0; j < n; j++) {
      const float *linha = chaves + (b * todas + ONDE(j)) * 2 * D;
      juntar(linha, H, k + j * LADO), juntar(linha + D, H, v + j * LADO);
    }
    memset(dk, 0, sizeof(Lado) * n * LADO), memset(dv, 0, sizeof(Lado) * n * LADO);
    for (int64_t i = 0; i < q; i += JUNTAS) {
      const int64_t m = q - i < JUNTAS ? q - i : JUNTAS, linha = b * t->ditas + i;
      const Lado *p = partes + linha * todas;
      for (int64_t x = 0; x < m; x++) {
        juntar(quem + (linha + x) * D, H, q_ + x * LADO);
        juntar(de_achado + (linha + x) * D, H, da + x * LADO);
      }
      comparar(m, n, da, v, d);
      for (int64_t x = 0; x < m; x++) {
        const Lado *s = p + x * n;
        Lado *ds = d + x * n, media = {0};
        pegar_bits(bits + (linha + x) * todas, t, q, n, seus);
        for (int64_t r = 0; r < R; r++)
          for (int64_t h = 0; h < H; h++) dcomum[r][h] = de_comum[((linha + x) * R + r) * H + h];
        for (int64_t j = 0; j < n; j++) {
          for (unsigned tem = seus[j]; tem; tem &= tem - 1) ds[j] += dcomum[__builtin_ctz(tem)];
          media += s[j] * ds[j];
        }
        for (int64_t j = 0; j < n; j++) {
          ds[j] = s[j] * (ds[j] - media);
          for (unsigned tem = seus[j]; tem; tem &= tem - 1) datrai[__builtin_ctz(tem)] += ds[j];
        }
      }
      memset(dq, 0, sizeof(Lado) * m * LADO);
      colher(m, n, d, n, 1, k, dq);
      colher(n, m, d, 1, n, q_, dk);
      colher(n, m, p, 1, n, da, dv);
      for (int64_t x = 0; x < m; x++) soltar(dq + x * LADO, H, de_quem + (linha + x) * D);
    }
    for (int64_t j = 0; j < n; j++) {
      float *linha = de_chaves + (b * todas + ONDE(j)) * 2 * D;
      soltar(dk + j * LADO, H, linha), soltar(dv + j * LADO, H, linha + D);
    }
  }
  for (int64_t h = 0; h < H; h++)
    for (int64_t r = 0; r < R; r++) de_atraem[h * R + r] = datrai[r][h];
  free(k), free(v), free(dk), free(dv), free(q_), free(dq), free(da), free(d), free(dcomum), free(datrai), free(seus);
}

// One step of AdamW. `corte` keeps steep slopes from leading too far.
void andar(int64_t n, float *pesos, const float *sobe, float *media, float *quadrado, float ritmo, float da_media,
           float do_quadrado, float encolhe, float corte) {
  for (int64_t i = 0; i < n; i++) {
    const float d = sobe[i] * corte;
    media[i] += (d - media[i]) * 0.1f;
    quadrado[i] += (d * d - quadrado[i]) * 0.02f;
    pesos[i] -= ritmo * (media[i] / da_media / (sqrtf(quadrado[i] / do_quadrado) + 1e-8f) + encolhe * pesos[i]);
  }
}
