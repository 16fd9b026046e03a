import { expect, test, vi } from 'vitest'
import { createViewNavigator, type ViewName } from './viewNavigator'

test.each([
  ['pair', 'a/b c', '/pair?resumeSessionId=a%2Fb+c'],
  ['colab', 'a/b c', '/colab?conv=a%2Fb%20c'],
  ['colab', undefined, '/colab'],
  ['settings', 'a', '/settings'],
  ['toString', undefined, '/'],
])('%s with session %s opens %s', (view, resumeSessionId, path) => {
  const navigate = vi.fn()
  const options = { resumeSessionId }
  createViewNavigator(navigate)(view as ViewName, options)
  expect(navigate).toHaveBeenCalledExactlyOnceWith(path, { state: options })
})
