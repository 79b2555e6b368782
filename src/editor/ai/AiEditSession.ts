import { errorMessage } from '../../game/core/ErrorMessages.ts';
import { isPlainObject } from '../../game/core/FieldChecks.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { normalizeLevelDefinition } from '../../game/levels/LevelNormalizer.ts';
import { assertEditedLevelKeepsFields, validateEditedLevel } from '../../game/levels/LevelValidation.ts';
import type { UndoSnapshot } from '../history/UndoRecord.ts';
import type { SelectionRef } from '../LevelItems.ts';
import { requireEditorLimits } from './AiEditLimits.ts';

interface AiEditModel {
  /** Sent to the server. */
  readonly id: string;
  readonly label: string;
}

export const AI_EDIT_MODELS = [
  { id: 'fast', label: 'Fast' },
  { id: 'medium', label: 'Medium' },
  { id: 'gpt-5-5', label: '5.5' },
] as const satisfies readonly AiEditModel[];
export const DEFAULT_AI_EDIT_MODEL_ID = AI_EDIT_MODELS[0].id;

/** The accepted AI edits as a stack of layers. The last layer is the level that is shown. */
export interface AiEditSession {
  /** The state before the first layer. */
  readonly before: UndoSnapshot;
  readonly layers: readonly CatalogLevel[];
}

export function createAiEditSession(before: UndoSnapshot): AiEditSession {
  return { before, layers: [] };
}

export function pushAiEditLayer({ before, layers }: AiEditSession, level: CatalogLevel): AiEditSession {
  return { before, layers: [...layers, level] };
}

export function getAiEditSessionLevel({ before, layers }: AiEditSession): CatalogLevel {
  return layers.at(-1) ?? before.level;
}

/** Removes the last layer. Returns what the editor shows then; the session ends with its first layer. */
export function popAiEditLayer({ before, layers }: AiEditSession): {
  level: CatalogLevel;
  selection: SelectionRef | null;
  session: AiEditSession | null;
} {
  const session = { before, layers: layers.slice(0, -1) };
  const level = getAiEditSessionLevel(session);
  const hasLayers = session.layers.length > 0;
  return { level, selection: hasLayers ? null : before.selection, session: hasLayers ? session : null };
}

export function formatAiDraftJson(level: unknown): string {
  return `${JSON.stringify(level, null, 2)}\n`;
}

export interface AiEditDraft {
  draft: string;
  originalLevel: CatalogLevel;
}

/** Parses and checks the draft, which must contain every field of the original level and keep its id. */
export function validateAiEditDraft({ draft, originalLevel }: AiEditDraft): CatalogLevel {
  const level = parseDraft(draft);
  if (!isPlainObject(level)) throw new Error('AI edit draft must be a level object.');
  validateEditedLevel(level, originalLevel.id);
  assertEditedLevelKeepsFields(originalLevel, level);
  requireEditorLimits(level, originalLevel);
  return normalizeLevelDefinition(level, originalLevel.id);
}

function parseDraft(draft: string): unknown {
  try {
    return JSON.parse(draft);
  } catch (error) {
    throw new Error(`AI edit draft is not valid JSON: ${errorMessage(error)}`);
  }
}
