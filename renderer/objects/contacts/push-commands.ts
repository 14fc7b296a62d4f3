/** Push messages are a command of their own: their switch puts it among the contact's commands, or takes it out. */
export function withPushCommand(commands: readonly number[], command: number, isOn: boolean): number[] {
  const others = commands.filter((id) => id !== command);
  if (!isOn) return others;
  return commands.includes(command) ? [...commands] : [...commands, command];
}
