/** Rejection of a request to the backend. `status` is null if there was no answer at all. */
export class BackendError extends Error {
  constructor(
    message: string,
    readonly status: number | null,
  ) {
    super(message);
  }
}
