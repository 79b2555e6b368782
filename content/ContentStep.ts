/** One part of the content build: it runs again only when its sources changed or an output is missing. */
export interface ContentStep {
  /** Said while building and in errors. */
  name: string;
  /** Files and folders whose contents decide the result, from the repository's root. */
  sources: readonly string[];
  /** Files and folders that it writes; emptied by the step itself where it must be. */
  outputs: readonly string[];
  build(report: (progress: string) => void): Promise<void>;
}
