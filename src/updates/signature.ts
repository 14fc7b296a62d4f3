import { execFile } from 'node:child_process';
import { join } from 'node:path';
import { promisify } from 'node:util';

export interface FileSignature {
  status: string;
  publisher: string;
}

/** The system's answer about a signature; anything unexpected counts as unsigned. */
export function parseSignature(output: string): FileSignature | undefined {
  try {
    const answer = JSON.parse(output) as Partial<FileSignature> | null;
    if (typeof answer?.status !== 'string' || typeof answer.publisher !== 'string') return undefined;
    return { status: answer.status, publisher: answer.publisher };
  } catch {
    return undefined;
  }
}

/**
 * Why a downloaded installer isn't started; nothing when it may be. It has to come from whoever made the running client. One
 * that nobody has signed names no maker: the folder that it downloads from answers for the file then.
 */
export function refusalOf(installer: FileSignature | undefined, client: FileSignature | undefined): string | undefined {
  if (client?.status === 'NotSigned') return undefined;
  if (client?.status !== 'Valid' || client.publisher === '') return "The client's own signature can't be checked.";
  if (installer?.status === 'Valid' && installer.publisher === client.publisher) return undefined;
  return `The file isn't signed by ${client.publisher}.`;
}

/** Given as a command, since many companies forbid scripts. Its answer is Base64, which no console's code page changes. */
const question = [
  "$ErrorActionPreference = 'Stop'",
  '$signature = Get-AuthenticodeSignature -LiteralPath $env:FILE_TO_CHECK',
  '$signer = $signature.SignerCertificate',
  "$publisher = if ($signer) { $signer.GetNameInfo('SimpleName', $false) } else { '' }",
  '$answer = @{ status = $signature.Status.ToString(); publisher = $publisher } | ConvertTo-Json -Compress',
  '[Convert]::ToBase64String([Text.Encoding]::UTF8.GetBytes($answer))',
].join('; ');

/** Asks Windows for the code signature of a file. Other systems have no installer that we start. */
export async function readSignature(file: string): Promise<FileSignature | undefined> {
  if (process.platform !== 'win32') return undefined;
  const system = process.env['SystemRoot'] ?? 'C:\\Windows';
  const powershell = join(system, 'System32', 'WindowsPowerShell', 'v1.0', 'powershell.exe');
  // Whoever starts the client from a newer PowerShell passes on the folder of its modules, which this one can't load
  const env = { ...process.env, PSModulePath: undefined, FILE_TO_CHECK: file };
  const parameters = ['-NoProfile', '-NonInteractive', '-Command', question];
  try {
    const { stdout } = await promisify(execFile)(powershell, parameters, { windowsHide: true, env });
    return parseSignature(Buffer.from(stdout, 'base64').toString('utf8'));
  } catch (error) {
    console.error(`The signature of ${file} can't be checked: ${String(error)}`);
    return undefined;
  }
}
