// What every script needs first. Uses no packages: it runs before they are installed, on whatever Node.js is there.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));
const windows = process.platform === 'win32';
/** The Node.js that the packages bring along; the machine's own may be older than the tools allow. */
export const nodeBinary = join(root, 'node_modules/node/bin', windows ? 'node.exe' : 'node');

/** Whether the installed packages are those of the lock file. */
function packagesAreInstalled() {
  if (!existsSync(nodeBinary)) return false;
  const { packages } = JSON.parse(readFileSync(join(root, 'package-lock.json'), 'utf8'));
  return Object.entries(packages).every(([path, entry]) => {
    if (path === '' || entry.optional) return true;
    const description = join(root, path, 'package.json');
    return existsSync(description) && JSON.parse(readFileSync(description, 'utf8')).version === entry.version;
  });
}

/** Installs the packages if need be and makes sure that the calling script runs on their Node.js. */
export function prepare() {
  if (!packagesAreInstalled()) {
    // with some packages there, "ci" would first remove them all
    const command = existsSync(nodeBinary) ? 'install' : 'ci';
    console.log(`Installing packages (npm ${command}) …`);
    const install = spawnSync('npm', [command, '--no-audit', '--no-fund', '--loglevel=error'], {
      cwd: root,
      stdio: 'inherit',
      shell: windows,
    });
    if (install.status !== 0) {
      console.error('The packages could not be installed: see the message of npm above.');
      process.exit(1);
    }
  }
  if (Number(process.versions.node.split('.')[0]) >= 24) return;
  const again = spawnSync(nodeBinary, process.argv.slice(1), { stdio: 'inherit' });
  process.exit(again.status ?? 1);
}

/** The environment of a tool: our Node.js and the packages' commands come first on its path. */
const toolEnvironment = () => {
  const separator = windows ? ';' : ':';
  const path = [join(root, 'node_modules/.bin'), process.env.PATH ?? ''].join(separator);
  // caches of the tools, which would otherwise lie in the system's folder for temporary files
  const [NODE_COMPILE_CACHE, PWTEST_CACHE_DIR] = ['node', 'playwright'].map((name) => join(root, '.angular', name));
  return { ...process.env, PATH: path, NG_CLI_ANALYTICS: 'false', NODE_COMPILE_CACHE, PWTEST_CACHE_DIR };
};

/** Runs a script of the project or of an installed package and gives its exit code and everything it wrote. */
export function runTool(script, parameters) {
  return new Promise((resolve) => {
    const child = spawn(nodeBinary, [join(root, script), ...parameters], {
      cwd: root,
      env: toolEnvironment(),
      stdio: ['ignore', 'pipe', 'pipe'],
    });
    let output = '';
    for (const stream of [child.stdout, child.stderr]) {
      stream.setEncoding('utf8').on('data', (text) => (output += text));
    }
    child.on('close', (code) => resolve({ code: code ?? 1, output }));
  });
}
