import { Component, computed, input } from '@angular/core';
import { height, Lamp, lampGeometry, lampsOf, width } from './traffic-light';

const lamps: readonly { name: Lamp; lit: string; dark: string; dots: string }[] = [
  { name: 'red', lit: '#f00', dark: '#3d1414', dots: 'rgb(90 0 0 / 35%)' },
  { name: 'yellow', lit: '#ffd500', dark: '#3b3314', dots: 'rgb(120 80 0 / 35%)' },
  { name: 'green', lit: '#0c4', dark: '#12331a', dots: 'rgb(0 70 0 / 35%)' },
];

/** A service's state as a traffic light. It fills its element and keeps its proportions. */
@Component({
  selector: 'vtx-trafficlight-svg',
  templateUrl: './trafficlight-svg.component.html',
  styleUrl: './trafficlight-svg.component.scss',
})
export class TrafficlightSvgComponent {
  /** Keeps the gradients of several lights on one page apart. */
  readonly id = input('unique-id-123');
  readonly currentState = input<number | null>();
  readonly isFlapping = input(false);
  readonly showLabel = input(false);
  readonly label = input('');
  protected readonly viewBox = `0 0 ${width} ${height}`;
  protected readonly geometry = lampGeometry;
  protected readonly lamps = lamps;
  protected readonly lit = computed(() => lampsOf(this.currentState()));
}
