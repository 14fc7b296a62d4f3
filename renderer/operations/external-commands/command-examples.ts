import type { CommandCatalogue } from '../../monitoring/commands/external-commands.service';

export interface CommandParameter {
  name: string;
  /** Null: it has to be given. */
  fallback: string | number | null;
}

export interface CommandExample {
  name: string;
  parameters: readonly CommandParameter[];
  get: string;
  post: string;
}

/** Of a server that names no commands. */
export const noExample: CommandExample = { name: '', parameters: [], get: '', post: '' };

const ticketCommand = 'ACKNOWLEDGE_OTRS_HOST_SVC_PROBLEM';
export const hasDocumentation = (name: string): boolean => name !== '' && name !== ticketCommand;

/** A text inside the single quotes of a shell, which end for a quote of its own. */
const inShell = (text: string): string => text.replaceAll("'", String.raw`'\''`);

/** How another program sends a command. The key is a placeholder: a real one has no place in an address. */
export function commandExample(
  name: string,
  catalogue: CommandCatalogue,
  server: string,
  keyPlaceholder: string,
): CommandExample {
  const entry = catalogue[name];
  const parameters = Array.isArray(entry)
    ? []
    : Object.entries(entry ?? {}).map(([parameter, fallback]) => ({ name: parameter, fallback }));
  const valueOf = (parameter: CommandParameter): string | number => parameter.fallback ?? `<${parameter.name}>`;
  const address = `${server}/nagios_module/cmd/${name === ticketCommand ? 'ack' : 'submit'}.json`;
  const pairs = parameters.map((parameter) => `&${parameter.name}=${valueOf(parameter)}`).join('');
  const body = { command: name, ...Object.fromEntries(parameters.map((each) => [each.name, valueOf(each)])) };
  return {
    name,
    parameters: parameters.toSorted((one, other) => one.name.localeCompare(other.name)),
    get: `${address}?command=${name}${pairs}&apikey=${keyPlaceholder}`,
    post: `curl -X POST -k -H "Content-Type: application/json" ${address}?apikey=${keyPlaceholder} -d '${inShell(JSON.stringify(body))}'`,
  };
}
