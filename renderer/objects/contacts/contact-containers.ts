/** A contact's containers, as far as the user may choose them, and those that stay whatever is chosen. */
export interface ContactContainers {
  chosen: number[];
  kept: number[];
}

/**
 * A contact stays in its required containers, in those that the user can't see, and, until the choice has been loaded, in
 * all of them.
 */
export function splitContainers(
  stored: readonly number[],
  required: readonly number[],
  offered: readonly { key: number }[] | null,
): ContactContainers {
  const mayChoose = (id: number): boolean =>
    !required.includes(id) && Boolean(offered?.some(({ key }) => Number(key) === id));
  return {
    chosen: stored.filter(mayChoose),
    kept: [...new Set([...stored.filter((id) => !mayChoose(id)), ...required])],
  };
}

export const joinContainers = ({ chosen, kept }: ContactContainers): number[] => [...new Set([...chosen, ...kept])];

/** Push messages are a command of their own: their switch puts it among the contact's commands, or takes it out. */
export function withPushCommand(commands: readonly number[], command: number, isOn: boolean): number[] {
  const others = commands.filter((id) => id !== command);
  if (!isOn) return others;
  return commands.includes(command) || command === 0 ? [...commands] : [...commands, command];
}
