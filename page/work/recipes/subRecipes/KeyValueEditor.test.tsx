/*
 * Drives the key-value editor by simulated keyboard and mouse input and checks the pairs that
 * reach its parent.
 */
import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test } from 'vitest'
import { KeyValueEditor } from './KeyValueEditor'

afterEach(cleanup)

test('values can have any name, and are added when their fields lose the focus', async () => {
  let current: Record<string, string> = {}
  function Editor() {
    const [values, setValues] = useState(current)
    // Copied out on each render, so that the assertions see the latest pairs.
    current = values
    return <KeyValueEditor values={values} onChange={setValues} />
  }
  render(
    <IntlProvider locale="en">
      <Editor />
    </IntlProvider>,
  )
  const user = userEvent.setup()
  await user.click(screen.getByLabelText('Parameter name...'))
  await user.keyboard(' __proto__{Tab} a {Enter}size{Tab}1{Enter}size{Tab}2')
  // The second 'size' pair was typed without Enter; this click takes the focus away, which adds it
  // and replaces '1' by '2'.
  await user.click(document.body)
  expect(Object.entries(current)).toEqual([
    ['__proto__', 'a'],
    ['size', '2'],
  ])
  await user.click(screen.getByRole('button', { name: 'Remove pre-configured value size' }))
  expect(JSON.stringify(current)).toBe('{"__proto__":"a"}')
})
