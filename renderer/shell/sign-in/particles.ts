export interface Particle {
  x: number;
  y: number;
  speedX: number;
  speedY: number;
  radius: number;
}

export interface Area {
  width: number;
  height: number;
}

const most = 100;
const fullArea = 1920 * 1080;
const repulseDistance = 200;
export const linkDistance = 150;

function createParticle(x: number, y: number): Particle {
  const direction = Math.random() * 2 * Math.PI;
  return { x, y, speedX: Math.cos(direction), speedY: Math.sin(direction), radius: 2 + Math.random() * 3 };
}

/** As dense in a small window as in a large one. */
export function createParticles({ width, height }: Area): Particle[] {
  const count = Math.min(most, Math.round((most * width * height) / fullArea));
  return Array.from({ length: count }, () => createParticle(Math.random() * width, Math.random() * height));
}

/** The oldest go when there are too many. */
export function addParticles(particles: readonly Particle[], x: number, y: number, count = 4): Particle[] {
  return [...particles, ...Array.from({ length: count }, () => createParticle(x, y))].slice(-most);
}

const wrap = (value: number, size: number, margin: number): number => {
  if (value < -margin) return size + margin;
  return value > size + margin ? -margin : value;
};

/** One step: onwards, away from the pointer, and in again on the other side of the edge that they left by. */
export function moveParticles(
  particles: readonly Particle[],
  { width, height }: Area,
  pointer?: { x: number; y: number },
): void {
  for (const particle of particles) {
    particle.x += particle.speedX;
    particle.y += particle.speedY;
    if (pointer) {
      const distance = Math.hypot(particle.x - pointer.x, particle.y - pointer.y) || 1;
      const push = Math.max(0, 1 - distance / repulseDistance) * 12;
      particle.x += ((particle.x - pointer.x) / distance) * push;
      particle.y += ((particle.y - pointer.y) / distance) * push;
    }
    particle.x = wrap(particle.x, width, particle.radius);
    particle.y = wrap(particle.y, height, particle.radius);
  }
}
