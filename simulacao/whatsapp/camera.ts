import lerQr from 'jsqr';

/** What a phone's camera makes out in a picture of a screen: the text of the QR code, if there is one. */
export const verCodigo = ({
  data,
  width,
  height,
}: {
  data: ArrayLike<number>;
  width: number;
  height: number;
}) => lerQr.default(new Uint8ClampedArray(data), width, height, { inversionAttempts: 'dontInvert' })?.data;
