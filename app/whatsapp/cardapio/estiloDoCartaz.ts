/** The poster's looks. It is read on a phone, where it is a third as wide as it was drawn. */
export const CSS_DO_CARTAZ = `
* { box-sizing: border-box; margin: 0; }
html, body { width: var(--lado); height: var(--lado); overflow: hidden; }
body {
  display: flex;
  flex-direction: column;
  background: #121214;
  color: #f6f4f1;
  font-family: system-ui, 'Segoe UI', sans-serif;
  text-align: center;
}
header { padding: 34px 40px 22px; }
h1 { font-size: 46px; line-height: 1.2; }
header p {
  margin-top: 4px;
  font-size: 26px;
  line-height: 1.25;
  opacity: 0.65;
  overflow: hidden;
  white-space: nowrap;
  text-overflow: ellipsis;
}
main {
  flex: 1;
  min-height: 0;
  display: grid;
  grid-template-columns: repeat(var(--colunas), minmax(0, 1fr));
  gap: 18px;
  align-content: center;
  padding: 0 40px 34px;
}
article {
  position: relative;
  overflow: hidden;
  border-radius: 18px;
  background: #232327;
  text-align: left;
}
.foto {
  position: relative;
  height: var(--foto);
  display: grid;
  place-items: center;
  background: #2f2f35;
  color: #85858f;
  font-size: var(--numero);
  font-weight: 700;
  line-height: 1;
}
.foto img { position: absolute; inset: 0; width: 100%; height: 100%; object-fit: cover; background: #fff; }
.numero {
  position: absolute;
  top: 10px;
  left: 10px;
  min-width: var(--etiqueta);
  height: var(--etiqueta);
  padding: 0 var(--respiro-da-etiqueta);
  border-radius: var(--etiqueta);
  background: #e8590c;
  color: #fff;
  font-size: var(--letra-da-etiqueta);
  line-height: var(--etiqueta);
  text-align: center;
}
h2 {
  display: -webkit-box;
  -webkit-box-orient: vertical;
  -webkit-line-clamp: 2;
  margin: 12px 14px 0;
  overflow: hidden;
  font-size: 24px;
  font-weight: 600;
  line-height: 1.2;
  overflow-wrap: anywhere;
}
article p { margin: 6px 14px 14px; color: #ffb37a; font-size: 24px; font-weight: 600; line-height: 1.2; }
.esgotado .foto, .esgotado h2 { opacity: 0.35; }
.esgotado .numero { background: #6b6b74; }
.esgotado p { color: #ff9d9d; }
footer { padding-bottom: 34px; font-size: 28px; line-height: 1.25; color: #d9d6d1; }
footer b { color: #fff; }
`;
