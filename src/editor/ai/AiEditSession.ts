import { errorMessage } from '../../game/core/ErrorMessages.ts';
import { isPlainObject } from '../../game/levels/FieldChecks.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import { normalizeLevelDefinition } from '../../game/levels/LevelNormalizer.ts';
import { assertEditedLevelKeepsFields, validateEditedLevel } from '../../game/levels/LevelValidation.ts';
import type { UndoSnapshot } from '../history/UndoRecord.ts';

export const AI_EDIT_MODELS = [
  { id: 'fast', label: 'Fast' },
  { id: 'medium', label: 'Medium' },
  { id: 'gpt-5-5', label: '5.5' },
] as const;
export const DEFAULT_AI_EDIT_MODEL_ID = AI_EDIT_MODELS[0].id;

/** The accepted AI edits as a stack of layers. The last layer is the level that is shown. */
export interface AiEditSession {
  /** The state before the first layer. */
  readonly before: UndoSnapshot;
  readonly layers: readonly CatalogLevel[];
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
  return normalizeLevelDefinition(level, originalLevel.id);
}

function parseDraft(draft: string): unknown {
  try {
    return JSON.parse(draft);
  } catch (error) {
    throw new Error(`AI edit draft is not valid JSON: ${errorMessage(error)}`);
  }
}
