/** HTTP status with which the server refuses a change because of a `FileConflict`. */
export const CONFLICT_STATUS = 409;

export interface ChangedFiles {
  /** Ids of the changed files that the refused change would have touched. */
  blocking: readonly string[];
  /** Current text of every file that differs from the version known to the editor, by id; null for a deleted file. */
  texts: Readonly<Record<string, string | null>>;
}

export type FileChangeName = 'Save' | 'Create' | 'Delete' | 'Duplicate' | 'Reorder';

/** A change that the server refused, and that can be repeated. */
export interface PendingFileChange extends ChangedFiles {
  readonly name: FileChangeName;
  readonly repeat: () => Promise<void>;
}

/** Refuses a change, because somebody else has changed the files since the editor last read or wrote them. */
export class FileConflict extends Error {
  constructor(readonly files: ChangedFiles) {
    super('Somebody else has changed the level files.');
  }
}
