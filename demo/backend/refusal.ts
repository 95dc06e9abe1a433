/** An answer of the platform that says no. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly answer: { errorCode?: number | string; message?: string; extend?: object },
  ) {
    super(answer.message ?? `Refused with ${answer.errorCode}`)
  }
}

/** Refuses with the code whose text the app shows. */
export function refuse(errorCode: number | string, status = 400): never {
  throw new Refusal(status, { errorCode })
}
