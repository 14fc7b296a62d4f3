import { execFile } from 'node:child_process';
import { join } from 'node:path';
import { promisify } from 'node:util';

export interface FileSignature {
  status: string;
  publisher: string;
}

/** The answer of the signature script; anything unexpected counts as unsigned. */
export function parseSignature(output: string): FileSignature | undefined {
  try {
    const answer = JSON.parse(output) as Partial<FileSignature> | null;
    if (typeof answer?.status !== 'string' || typeof answer.publisher !== 'string') return undefined;
    return { status: answer.status, publisher: answer.publisher };
  } catch {
    return undefined;
  }
}

export const isSignedBy = (publisher: string, signature: FileSignature | undefined) =>
  signature?.status === 'Valid' && signature.publisher === publisher;

/** Asks Windows for the code signature of a file. Other systems have no installer that we start. */
export async function readSignature(file: string, script: string): Promise<FileSignature | undefined> {
  if (process.platform !== 'win32') return undefined;
  const system = process.env['SystemRoot'] ?? 'C:\\Windows';
  const powershell = join(system, 'System32', 'WindowsPowerShell', 'v1.0', 'powershell.exe');
  const parameters = ['-NoProfile', '-NonInteractive', '-ExecutionPolicy', 'Bypass', '-File', script, '-Path', file];
  try {
    return parseSignature((await promisify(execFile)(powershell, parameters, { windowsHide: true })).stdout);
  } catch (error) {
    console.error(`The signature of ${file} can't be checked: ${String(error)}`);
    return undefined;
  }
}
