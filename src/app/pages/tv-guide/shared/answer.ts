/** What the backend answers; nothing if the call failed, which the user has been told. */
export const answerOf = <Answer>(call: (ok: (answer: Answer) => void, err: () => void) => void) =>
  new Promise<Answer | undefined>((answer) => call(answer, () => answer(undefined)));
