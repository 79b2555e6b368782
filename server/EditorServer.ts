import type { IncomingMessage, ServerResponse } from 'node:http';
import { join } from 'node:path';
import type { Connect, Plugin } from 'vite';
import { loadEnv } from 'vite';
import { CONFLICT_STATUS, FileConflict } from '../src/editor/manager/FileConflict.ts';
import { errorMessage } from '../src/game/core/ErrorMessages.ts';
import { requireObject } from '../src/game/core/FieldChecks.ts';
import { answerAiEdit } from './EditorAi.ts';
import { comesFromOwnPage, readBody } from './JsonServer.ts';
import { LevelFiles } from './LevelFiles.ts';

const LEVEL_FOLDER = 'src/game/levels/data';
const AI_PATH = '/api/editor-ai/edit-level';
const JSON_TYPE = { 'content-type': 'application/json' };

const LEVEL_ANSWERS: Readonly<Record<string, (files: LevelFiles, body: Record<string, unknown>) => unknown>> = {
  '/api/save-level': (files, { known, level, previousId }) => files.save(known, level, previousId),
  '/api/delete-level': (files, { known, id }) => files.delete(known, id),
  '/api/duplicate-level': (files, { known, level }) => files.duplicate(known, level),
  '/api/reorder-levels': (files, { known, orderedIds }) => files.reorder(known, orderedIds),
};

/** Saves level files and runs AI edits for the level editor. Part of the developer server, not of any build. */
export const editorServer: Plugin = {
  name: 'level-editor',
  apply: 'serve',

  /** Tells the page only whether an AI is configured, because the command or URL may contain a key. */
  config: () => ({
    define: { 'import.meta.env.HAS_LEVEL_EDITOR_AI': JSON.stringify(Boolean(readAiSetting())) },
  }),

  configureServer({ config, middlewares }) {
    middlewares.use(createEditorAnswers(join(config.root, LEVEL_FOLDER)));
  },

  /** Keeps open pages from reloading when the editor saves a level; pages that load later get the new file. */
  hotUpdate: {
    order: 'post',
    handler({ file, modules }) {
      if (!file.includes(LEVEL_FOLDER)) return undefined;
      for (const module of modules) this.environment.moduleGraph.invalidateModule(module);
      return [];
    },
  },
};

/** Read for each use, because the `.env` file may change while the server runs. */
function readAiSetting(): string | undefined {
  return loadEnv('development', process.cwd(), '').LEVEL_EDITOR_AI;
}

export function createEditorAnswers(levelFolder: string): Connect.NextHandleFunction {
  const files = new LevelFiles(levelFolder);
  return (request, response, next) => {
    const [path = ''] = (request.url ?? '').split('?');
    const isOurs = path === AI_PATH || Object.hasOwn(LEVEL_ANSWERS, path);
    if (isOurs) void answerEditor(files, path, request, response);
    else next();
  };
}

async function answerEditor(
  files: LevelFiles,
  path: string,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  try {
    requireOwnPage(request);
    const text = await readBody(request);
    if (path === AI_PATH) {
      await answerAiEdit(readAiSetting(), text, response);
      return;
    }
    const body: unknown = JSON.parse(text);
    requireObject(body, 'The request');
    const answer = LEVEL_ANSWERS[path]?.(files, body);
    response.writeHead(200, JSON_TYPE).end(JSON.stringify(answer));
  } catch (error) {
    const reason = errorMessage(error);
    if (error instanceof FileConflict) response.writeHead(CONFLICT_STATUS, JSON_TYPE).end(JSON.stringify(error.files));
    else if (path === AI_PATH) response.writeHead(400, JSON_TYPE).end(JSON.stringify({ error: reason }));
    else response.writeHead(400, { 'content-type': 'text/plain' }).end(reason);
  }
}

/** Accepts changes only from this machine's own pages, because the server listens on the whole network for phones. */
function requireOwnPage({ method, headers, socket }: IncomingMessage): void {
  const isLocal = /^(::ffff:)?127\.|^::1$/.test(socket.remoteAddress ?? '');
  const isLocalHost = /^(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/.test(headers.host ?? '');
  if (!isLocal || !isLocalHost || !comesFromOwnPage({ method, headers }))
    throw new Error('Levels are changed only from this computer, in the level editor.');
  if (method !== 'POST' || !headers['content-type']?.startsWith('application/json')) {
    throw new Error('The level editor is answered to JSON only.');
  }
}
