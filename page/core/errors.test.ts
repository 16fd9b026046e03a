import { expect, test } from 'vitest'
import { getErrorMessage, getUserFacingErrorText, toAcpError } from './errors'

const withData = Object.assign(new Error('Internal error'), { code: -32603, data: 'No such file' })

test.each([
  [withData, 'No such file'],
  [{ error: { message: 'Internal error', data: 'No such file' } }, 'No such file'],
  [Object.assign(new Error('Not found'), { data: { sessionId: 's' } }), 'Not found'],
  [Object.assign(new Error('Not found'), { data: '' }), 'Not found'],
  [{ message: 7 }, '7'],
  [undefined, 'fallback'],
])('error %# has the text %j', (error, text) => {
  expect(getErrorMessage(error, 'fallback')).toBe(text)
})

test('a missing sign-in has a text of its own, whatever the backend says', () => {
  const error = Object.assign(new Error('Auth'), { code: -32000, data: 'no token' })
  expect(getUserFacingErrorText(error)).toBe('Sign in to your provider, then try again.')
})

test('an error of the backend becomes an exception with its text', () => {
  expect(toAcpError(withData, 'fallback').message).toBe('No such file')
  expect(toAcpError({ error: { message: 'Read only' } }, 'fallback').message).toBe('Read only')
  expect(toAcpError('?', 'fallback').message).toBe('fallback')
})
