import { spawn } from 'node:child_process';
import type { ServerResponse } from 'node:http';
import { createInterface } from 'node:readline';
import { Readable } from 'node:stream';
import type { AiEditEvent } from '../src/editor/ai/AiEditClient.ts';
import { errorMessage } from '../src/game/core/ErrorMessages.ts';

const TIME_LIMIT_MINUTES = 10;

type WriteLine = (line: string) => void;

/**
 * Has a level edited by the configured AI, which is either a URL that is sent the request, or a command that reads it
 * from its standard input. Both answer with one JSON event per line; a command's error output becomes log events.
 * Rejects if no AI is configured.
 */
export async function answerAiEdit(
  editor: string | undefined,
  request: string,
  response: ServerResponse,
): Promise<void> {
  if (!editor) throw new Error('No AI model is configured.');
  const cancelled = new AbortController();
  response.on('close', () => cancelled.abort());
  const timeLimit = AbortSignal.timeout(TIME_LIMIT_MINUTES * 60_000);
  const signal = AbortSignal.any([cancelled.signal, timeLimit]);
  response.writeHead(200, { 'content-type': 'application/x-ndjson' });
  const writeLine: WriteLine = (line) => response.write(`${line}\n`);
  try {
    if (/^https?:/.test(editor)) await askAddress(editor, request, signal, writeLine);
    else await runCommand(editor, request, signal, writeLine);
  } catch (error) {
    const message = timeLimit.aborted ? `Stopped after ${TIME_LIMIT_MINUTES} minutes.` : errorMessage(error);
    writeLine(eventLine({ type: 'error', message }));
  }
  response.end();
}

async function askAddress(address: string, body: string, signal: AbortSignal, writeLine: WriteLine): Promise<void> {
  const headers = { 'content-type': 'application/json' };
  const answer = await fetch(address, { method: 'POST', headers, body, signal });
  if (!answer.ok) throw new Error(`The AI's address answered ${answer.status}.`);
  for await (const line of createInterface({ input: Readable.from(answer.body ?? []) })) writeLine(line);
}

function runCommand(command: string, request: string, signal: AbortSignal, writeLine: WriteLine): Promise<void> {
  // Starts the command in its own process group, so that stopping it also stops everything it has started.
  const hasGroup = process.platform !== 'win32';
  const program = spawn(command, { shell: true, detached: hasGroup });
  const stop = (): void => {
    if (!program.pid) return;
    try {
      process.kill(hasGroup ? -program.pid : program.pid);
    } catch {
      // The command has already ended.
    }
  };
  signal.addEventListener('abort', stop);
  forEachLine(program.stdout, writeLine);
  forEachLine(program.stderr, (message) => writeLine(eventLine({ type: 'log', stream: 'stderr', message })));
  // The command may end without reading the request, which raises an error on its input.
  program.stdin.on('error', () => {});
  program.stdin.end(request);
  return new Promise((resolve, reject) => {
    program.on('error', reject);
    program.on('close', (code, killedBy) => {
      signal.removeEventListener('abort', stop);
      if (code === 0) resolve();
      else reject(new Error(`The AI command ended with code ${code ?? killedBy}.`));
    });
  });
}

function forEachLine(input: Readable, handle: (line: string) => void): void {
  createInterface({ input }).on('line', handle);
}

function eventLine(event: AiEditEvent): string {
  return JSON.stringify(event);
}
