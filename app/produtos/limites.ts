/** The most units of one item: "200x3" is a slip of the finger, not an order of two hundred. */
export const MAXIMO_POR_ITEM = 20;

/** Parties want more, and say yes when they are asked. */
export const MAXIMO_CONFIRMADO = 100;
