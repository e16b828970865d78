/* Windows' spooler as a library for .NET elsewhere: it writes down what it is asked, and refuses the call named in RECUSA. */
#include <errno.h>
#include <stdio.h>
#include <stdlib.h>
#include <string.h>

typedef unsigned short letra;
struct documento {
  letra *nome, *saida, *tipo;
};

static int fazer(const char *chamada) {
  const char *recusa = getenv("RECUSA");
  fprintf(stderr, "%s\n", chamada);
  errno = 5;
  return !recusa || strcmp(recusa, chamada) != 0;
}

static void texto(const letra *letras) {
  while (*letras) fputc(*letras++, stderr);
  fputc(' ', stderr);
}

int OpenPrinterW(letra *nome, void **alca, void *padroes) {
  texto(nome);
  *alca = &errno;
  return fazer("OpenPrinter");
}
int ClosePrinter(void *alca) { return fazer("ClosePrinter"); }
int StartDocPrinterW(void *alca, int nivel, struct documento *documento) {
  texto(documento->nome);
  texto(documento->tipo);
  return fazer("StartDocPrinter") ? 33 : 0;
}
int EndDocPrinter(void *alca) { return fazer("EndDocPrinter"); }
int StartPagePrinter(void *alca) { return fazer("StartPagePrinter"); }
int EndPagePrinter(void *alca) { return fazer("EndPagePrinter"); }
int WritePrinter(void *alca, unsigned char *dados, int tamanho, int *escritos) {
  for (int i = 0; i < tamanho; i++) fprintf(stderr, "%02x", dados[i]);
  fputc(' ', stderr);
  *escritos = getenv("METADE") ? tamanho / 2 : tamanho;
  return fazer("WritePrinter");
}

/* The job comes out after the sixteenth look. */
int GetJobW(void *alca, int trabalho, int nivel, char *dados, int tamanho, int *preciso) {
  static int vez;
  *(int *)(dados + 56) = 0x10;
  *(int *)(dados + 64) = 2;
  return trabalho == 33 && nivel == 1 && ++vez < 16;
}
int GetPrinterW(void *alca, int nivel, char *dados, int tamanho, int *preciso) {
  *(int *)(dados + 104) = 0x40;
  *(int *)(dados + 124) = 0x400;
  return nivel == 2;
}
