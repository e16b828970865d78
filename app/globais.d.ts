/** The running version, written into each bundle when the program is built. */
declare const VERSAO_DO_PROGRAMA: string;

declare module '*.css';
