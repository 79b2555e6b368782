/** The status with which the server answers a change that it refuses for this reason. */
export const CONFLICT_STATUS = 409;

export interface ChangedFiles {
  /** The ids of the files that the refused change would have touched. */
  blocking: readonly string[];
  /** The text of every file that the editor does not know as it is now, by its id; null for a file that is gone. */
  texts: Readonly<Record<string, string | null>>;
}

/** Refuses a change of level files that somebody else has changed since the editor read or wrote them last. */
export class FileConflict extends Error {
  constructor(readonly files: ChangedFiles) {
    super('Somebody else has changed the level files.');
  }
}
