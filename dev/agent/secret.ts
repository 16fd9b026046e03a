import { createHash, timingSafeEqual } from 'node:crypto'

const digest = (text: string) => createHash('sha256').update(text).digest()

/** Takes the same time however much of the guess is right. */
export const isSecret = (secret: string, guess: unknown): boolean =>
  typeof guess === 'string' && timingSafeEqual(digest(secret), digest(guess))
