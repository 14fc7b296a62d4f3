import { afterNextRender, Component, DestroyRef, ElementRef, inject, viewChild } from '@angular/core';
import { addParticles, createParticles, linkDistance, moveParticles, Particle } from './particles';

const frameTime = 1000 / 30;

/** Linked points that drift over the background and shy away from the pointer. */
@Component({
  selector: 'vtx-particles',
  template: `<canvas #canvas></canvas>`,
  styles: `
    canvas {
      block-size: 100%;
      display: block;
      inline-size: 100%;
    }
  `,
  host: {
    'aria-hidden': 'true',
    '(window:resize)': 'fit()',
    '(click)': 'add($event)',
  },
})
export class ParticlesComponent {
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private particles: Particle[] = [];
  private lastFrame = 0;
  private request = 0;
  private pointer: { x: number; y: number } | undefined;

  constructor() {
    afterNextRender(() => {
      this.fit();
      this.particles = createParticles(this.canvas().nativeElement);
      this.request = requestAnimationFrame((time) => this.draw(time));
    });
    // Not in the template: there each movement would have the page checked for changes
    const follow = ({ clientX: x, clientY: y }: PointerEvent): void => void (this.pointer = { x, y });
    window.addEventListener('pointermove', follow, { passive: true });
    inject(DestroyRef).onDestroy(() => {
      cancelAnimationFrame(this.request);
      window.removeEventListener('pointermove', follow);
    });
  }

  protected fit(): void {
    const canvas = this.canvas().nativeElement;
    canvas.width = canvas.clientWidth;
    canvas.height = canvas.clientHeight;
  }

  protected add(event: MouseEvent): void {
    this.particles = addParticles(this.particles, event.clientX, event.clientY);
  }

  private draw(time: number): void {
    this.request = requestAnimationFrame((next) => this.draw(next));
    if (time - this.lastFrame < frameTime) return;
    this.lastFrame = time;
    const canvas = this.canvas().nativeElement;
    const context = canvas.getContext('2d');
    if (!context) return;
    moveParticles(this.particles, canvas, this.pointer);
    context.clearRect(0, 0, canvas.width, canvas.height);
    context.fillStyle = 'rgb(255 255 255 / 50%)';
    context.lineWidth = 1;
    this.particles.forEach((particle, index) => {
      context.beginPath();
      context.arc(particle.x, particle.y, particle.radius, 0, 2 * Math.PI);
      context.fill();
      for (const other of this.particles.slice(index + 1)) {
        const distance = Math.hypot(particle.x - other.x, particle.y - other.y);
        if (distance > linkDistance) continue;
        context.strokeStyle = `rgb(255 255 255 / ${40 * (1 - distance / linkDistance)}%)`;
        context.beginPath();
        context.moveTo(particle.x, particle.y);
        context.lineTo(other.x, other.y);
        context.stroke();
      }
    });
  }
}
