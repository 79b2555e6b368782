/*
 * Sends a level and a prompt to the server and turns the streamed answer into typed events. Bytes
 * become lines, each line is parsed and checked, and each event goes to the caller's callback
 * before the request acts on it. The promise settles with the level from the stream, or rejects on
 * a refusal, a malformed line, an error event or a missing result.
 */
import { isPlainObject } from '../../game/core/FieldChecks.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { postJson } from '../manager/LevelServerClient.ts';

/** An event from the server while an AI edits a level. The server sends one event per line. */
export type AiEditEvent =
  | { type: 'status'; message: string }
  | { type: 'log'; stream: 'stdout' | 'stderr'; message: string }
  | { type: 'result'; level: Record<string, unknown> }
  | { type: 'error'; message: string };

export interface AiEditRequest {
  prompt: string;
  level: CatalogLevel;
  modelId: string;
  signal: AbortSignal;
  onEvent: (event: AiEditEvent) => void;
}

/** Requests an AI edit and returns the resulting level, which has not been checked yet. */
export async function requestEditorAiEdit(request: AiEditRequest): Promise<Record<string, unknown>> {
  const { prompt, level, modelId, signal, onEvent } = request;
  const response = await postJson('/api/editor-ai/edit-level', { prompt, level, modelId }, signal);
  if (!response.ok) throw new Error(await readRefusal(response));
  if (!response.body) throw new Error('AI edit response stream is unavailable.');
  let result: Record<string, unknown> | null = null;
  for await (const line of readLines(response.body)) {
    const event = parseEditorAiEditEvent(line);
    onEvent(event);
    // Throwing here also leaves the loop, which runs the `finally` block of `readLines`.
    if (event.type === 'error') throw new Error(event.message);
    // Reading goes on after a result until the stream ends, so an error that follows still fails
    // the request, and a later result replaces this one.
    if (event.type === 'result') result = event.level;
  }
  if (!result) throw new Error('AI edit response did not include a result.');
  return result;
}

async function readRefusal(response: Response): Promise<string> {
  const answer: unknown = await response.json();
  return isPlainObject(answer) && typeof answer.error === 'string'
    ? answer.error
    : `AI edit failed (${response.status}).`;
}

/** Skips empty lines. The last line may lack a line feed. */
async function* readLines(body: ReadableStream<Uint8Array>): AsyncGenerator<string> {
  const reader = body.getReader();
  const decoder = new TextDecoder();
  let rest = '';
  try {
    for (let chunk = await reader.read(); !chunk.done; chunk = await reader.read()) {
      // Chunks can end anywhere. "ab\ncd" followed by "e\n" yields "ab" and then "cde", because
      // the unfinished "cd" waits in `rest`. The `stream` option does the same for a character
      // whose bytes are split between chunks.
      const lines = (rest + decoder.decode(chunk.value, { stream: true })).split('\n');
      rest = lines.pop() ?? '';
      yield* lines.filter((line) => line.trim());
    }
    if (rest.trim()) yield rest;
  } finally {
    await reader.cancel();
  }
}

export function parseEditorAiEditEvent(line: string): AiEditEvent {
  const event: unknown = JSON.parse(line);
  if (!isPlainObject(event)) throw new Error('AI edit event must be an object.');
  const { type, message, stream, level } = event;
  // The event is rebuilt from checked fields, so anything else the server sent is dropped.
  if (type === 'result' && isPlainObject(level)) return { type, level };
  if (typeof message === 'string') {
    if (type === 'status' || type === 'error') return { type, message };
    if (type === 'log' && (stream === 'stdout' || stream === 'stderr')) return { type, stream, message };
  }
  throw new Error('AI edit event has an unsupported shape.');
}
