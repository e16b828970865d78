import { Component, type ComponentType, createElement, type FunctionComponent } from 'preact';

/**
 * A component that is left alone while its properties stay the same. In a list it keeps what stands in an item:
 * a sound goes on, a menu stays open. Functions handed to it must be the same ones each time.
 */
export function memorar<P extends object>(Desenho: FunctionComponent<P>): ComponentType<P> {
  return class extends Component<P> {
    override shouldComponentUpdate(novas: Readonly<P>): boolean {
      return !iguais(this.props, novas);
    }
    render() {
      return createElement(Desenho, this.props);
    }
  };
}

function iguais<P extends object>(umas: P, outras: P): boolean {
  const chaves = Object.keys(outras) as (keyof P)[];
  return (
    chaves.length === Object.keys(umas).length &&
    chaves.every((chave) => Object.is(umas[chave], outras[chave]))
  );
}
