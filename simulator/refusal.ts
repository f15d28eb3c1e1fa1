/** A "no" of whoever was asked. It reaches the app as this status, with the message in the body. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    readonly more: object = {},
  ) {
    super(message);
  }

  get body() {
    return { message: this.message, ...this.more };
  }
}
