import { marker } from '../translation/marker';

export const textColors = [
  '#00C851',
  '#ffbb33',
  '#CC0000',
  '#727b84',
  '#9ccc65',
  '#ffd54f',
  '#ff4444',
  '#33b5e5',
  '#007E33',
  '#FF8800',
  '#ff5722',
  '#0099CC',
  '#2E2E2E',
  '#4B515D',
  '#aa66cc',
  '#4285F4',
] as const;

export const fontSizes = [
  { size: 'xx-small', label: marker('Smallest') },
  { size: 'x-small', label: marker('Smaller') },
  { size: 'small', label: marker('Small') },
  { size: 'inherit', label: marker('Normal') },
  { size: 'large', label: marker('Big') },
  { size: 'x-large', label: marker('Bigger') },
  { size: 'xx-large', label: marker('Biggest') },
] as const;

/** The buttons that put one pair of tags around the selection, in their groups. */
export const tagButtons = [
  [
    { tag: 'b', icon: 'fa-bold', label: marker('Bold') },
    { tag: 'i', icon: 'fa-italic', label: marker('Italic') },
    { tag: 'u', icon: 'fa-underline', label: marker('Underline') },
  ],
  [
    { tag: 'left', icon: 'fa-align-left', label: marker('Align left') },
    { tag: 'center', icon: 'fa-align-center', label: marker('Align center') },
    { tag: 'right', icon: 'fa-align-right', label: marker('Align right') },
    { tag: 'justify', icon: 'fa-align-justify', label: marker('Justify') },
  ],
] as const;
