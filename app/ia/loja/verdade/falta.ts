/** How a text says that something ran out, or is not sold. */
export const ACABOU = /\b(?:acab(?:ou|aram)(?! de\b)|em falta|esgot\w+|indisponiv\w+)\b/;
export const NAO_HA = /\bnao (?:tem|temos|ha|tenho|trabalhamos|vendemos)\b/;
