/** How strong a password is: 1 weak, 2 medium, 3 strong. It only tells: whether one is accepted, others decide. */
export function passwordFraction(password: string): 1 | 2 | 3 {
  const count = (kind: RegExp): number => password.match(kind)?.length ?? 0
  const lower = count(/[a-z]/g)
  const upper = count(/[A-Z]/g)
  const digits = count(/[0-9]/g)
  const other = password.length - lower - upper - digits
  const hasLetters = lower + upper > 0

  let points = lengthPoints(password.length)
  if (hasLetters) points += lower && upper ? 20 : 10
  if (digits) points += digits < 3 ? 10 : 20
  if (other) points += other < 2 ? 10 : 25
  // Variety counts on top, each step of it.
  if (hasLetters && digits) points += 2
  if (hasLetters && digits && other) points += 3
  if (lower && upper && digits && other) points += 5

  return points >= 60 ? 3 : points >= 50 ? 2 : 1
}

function lengthPoints(length: number): number {
  if (length < 6 || length > 20) return 0
  return length < 8 ? 5 : length < 12 ? 10 : 25
}
