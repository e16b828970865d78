/*
 * Feeds names as a register shortens them to nomeInteiro and compares the result letter for
 * letter. The same short form comes back beside other words (TEMP is seasoning, hardened glass or
 * temperature), so the pairs guard one another: a rule widened to please one of them tends to
 * break its neighbour.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { nomeInteiro } from './nomesInteiros.ts';

it('writes out what a register shortens as the words beside it tell', () => {
  // Pairs that come out unchanged count as much as the others: "CARNE C SOL" keeps its C because
  // the meat is already named, and "OCULOS C SOL" because glasses have no filling. The first pair
  // that differs throws, and those after it are not tried.
  for (const [escrito, inteiro] of [
    ['BETON 400L SEM', 'BETON 400L SEMANA'],
    ['AGUA MIN SEM', 'AGUA MINERAL SEM'],
    ['SEM GIRASSOL', 'SEMENTE GIRASSOL'],
    ['REFRIG DUPLEX 400L', 'REFRIGERADOR DUPLEX 400L'],
    ['REFRIG COCA 2L', 'REFRIGERANTE COCA 2L'],
    ['VIDRO TEMP 8MM', 'VIDRO TEMPERADO 8MM'],
    ['TEMP BAIANO', 'TEMPERO BAIANO'],
    ['VD INCOLOR 8MM TEMP', 'VIDRO INCOLOR 8MM TEMPERADO'],
    ['SILICONE ALTA TEMP', 'SILICONE ALTA TEMPERATURA'],
    ['COLAR CERV', 'COLAR CERVICAL'],
    ['CACH QTE SIMPLES', 'CACHORRO QTE SIMPLES'],
    ['CACH PRATA 700', 'CACHACA PRATA 700'],
    ['LENTE VS ANTIRREF', 'LENTE VISAO SIMPLES ANTIRREF'],
    ['VIOLETA VS', 'VIOLETA VASO'],
    ['PIZZA MARG G', 'PIZZA MARGUERITA G'],
    ['TORTA SALG FT', 'TORTA SALGADA FATIA'],
    ['FR SONECA XG', 'FRALDA SONECA XG'],
    ['QUIBE FR CENTO', 'QUIBE FRITO CENTO'],
    ['TAPIOCA C SOL', 'TAPIOCA CARNE DE SOL'],
    ['C SOL KG', 'CARNE DE SOL KG'],
    ['CARNE C SOL', 'CARNE C SOL'],
    ['OCULOS C SOL', 'OCULOS C SOL'],
    ['SONHO D LEITE', 'SONHO DOCE DE LEITE'],
    ['D LEITE 400G', 'DOCE DE LEITE 400G'],
    ['CHURRO DOCE D LEITE', 'CHURRO DOCE D LEITE'],
    ['PAO D LEITE', 'PAO D LEITE'],
    ['PCT TEMP BAIANO', 'PACOTE TEMPERO BAIANO'],
    ['SACHE TEMP 5G', 'SACHE TEMPERO 5G'],
    ['SKOL LT CX12', 'SKOL LATA CX12'],
    ['SALG DORITOS 84G', 'SALGADINHO DORITOS 84G'],
    ['CERV LATA', 'CERVEJA LATA'],
  ] as const)
    assert.equal(nomeInteiro(escrito), inteiro);
});
