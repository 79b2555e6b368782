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

/** The accepted answers of the AI, one layer over the other. The last one is the level that shows. */
export interface AiEditSession {
  /** From before the first layer. */
  readonly before: UndoSnapshot;
  readonly layers: readonly CatalogLevel[];
}

/** A level as the text that a designer reviews. */
export function formatAiDraftJson(level: unknown): string {
  return `${JSON.stringify(level, null, 2)}\n`;
}

export interface AiEditDraft {
  draft: string;
  originalLevel: CatalogLevel;
}

/** The draft as a level. It must hold every field that the level has, and keep its id. */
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
