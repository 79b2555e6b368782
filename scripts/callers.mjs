import { spawnSync } from 'node:child_process';

const CHECK_MS = 2000;
/**
 * Matches the command lines of npm and of shells that wait for it, such as `sh -c "PORT=4791 npm start"`. A shell that
 * started it in the background does not match, because it may end first.
 */
const CALLER = /(npm( run)? start|start\.mjs)(>&|[^&;|])*$/;

/**
 * Ends this process soon after the `npm start` that it belongs to. A killed npm leaves it running, and it would keep the
 * port. Windows has no `ps`, but ends all processes of a closed terminal itself.
 */
export function endWithCallers() {
  const count = countCallers();
  setInterval(() => {
    if (countCallers() < count) process.exit();
  }, CHECK_MS).unref();
}

/** Counts npm and the shells around it, up from this process. Returns NaN if `ps` fails. */
function countCallers() {
  // A Mac takes what follows the first "=" of an option for a heading, so each column is an option of its own.
  const columns = ['-o', 'pid=', '-o', 'ppid=', '-o', 'args='];
  const { status, stdout } = spawnSync('ps', ['-A', ...columns], { encoding: 'utf8' });
  if (status !== 0) return Number.NaN;
  const rows = [...stdout.matchAll(/^ *(\d+) +(\d+) (.*)$/gm)];
  const processes = new Map(rows.map(([, id, parent, command]) => [id, { parent, command }]));
  let count = 0;
  for (let id = `${process.ppid}`; CALLER.test(processes.get(id)?.command); id = processes.get(id).parent) count++;
  return count;
}
