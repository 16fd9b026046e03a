import { createHash, timingSafeEqual } from 'node:crypto'

const digest = (text: string) => createHash('sha256').update(text).digest()

/** Compares in constant time, so that response times reveal nothing about the secret. */
export const isSecret = (secret: string, guess: unknown): boolean =>
  typeof guess === 'string' && timingSafeEqual(digest(secret), digest(guess))
