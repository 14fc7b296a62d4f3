import { tellOfScrolling } from './scrolling';

const optionSelector = '.vtx-options .vtx-option:not([aria-disabled])';

export const openOptions = (): HTMLElement[] => [...document.querySelectorAll<HTMLElement>(optionSelector)];

export const isPanelOpen = (): boolean => document.querySelector('.vtx-options') !== null;

export const textOf = ({ textContent }: Element): string => textContent.replace(/\s+/g, ' ').trim();

/** Options of two groups can have the same name. */
export function labelOf(option: HTMLElement): string {
  let group = option.matches('.vtx-option-inner') ? option.previousElementSibling : null;
  while (group && !group.matches('.vtx-options-heading')) group = group.previousElementSibling;
  return group ? `${textOf(group)}: ${textOf(option)}` : textOf(option);
}

/** Long lists hold only the options in sight, and one that is further down is scrolled to. */
export function findOption(label: string): HTMLElement | undefined {
  const option = openOptions().find((one) => labelOf(one) === label);
  const list = document.querySelector('.vtx-options');
  if (option || !list) return option;
  const { clientHeight, scrollHeight, scrollTop } = list;
  const isAtEnd = scrollTop + clientHeight >= scrollHeight - 1;
  // By half, so that the heading of a group can still be read beside its options
  list.scrollTop = isAtEnd ? 0 : scrollTop + clientHeight / 2;
  tellOfScrolling();
  return undefined;
}
