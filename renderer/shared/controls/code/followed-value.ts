const native = Object.getOwnPropertyDescriptor(HTMLTextAreaElement.prototype, 'value')!;

/**
 * Tells what a form writes into its text area: that raises no event. What `enter` puts there counts as typed.
 */
export function followValue(area: HTMLTextAreaElement, written: (text: string) => void): void {
  Object.defineProperty(area, 'value', {
    configurable: true,
    get: () => native.get!.call(area) as string,
    set: (text: string) => {
      native.set!.call(area, text);
      written(area.value);
    },
  });
}

export function enter(area: HTMLTextAreaElement, text: string): void {
  native.set!.call(area, text);
  area.dispatchEvent(new Event('input', { bubbles: true }));
}
