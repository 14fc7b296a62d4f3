import { DOCUMENT, inject, Injectable } from '@angular/core';

/** Draws the eye to a field once. The animations stand in `styles/_animations.scss`. */
@Injectable({ providedIn: 'root' })
export class AnimateCssService {
  private readonly document = inject(DOCUMENT);

  animateCSS(selector: string, animation: string, prefix = 'animate__'): Promise<string> {
    const element = this.document.querySelector(selector);
    if (!element) return Promise.reject(new Error('No node found'));
    const classes = [`${prefix}animated`, `${prefix}${animation}`];
    element.classList.add(...classes);
    return new Promise((resolve) => {
      const end = (event: Event): void => {
        event.stopPropagation();
        element.classList.remove(...classes);
        resolve('Animation ended');
      };
      element.addEventListener('animationend', end, { once: true });
    });
  }
}
