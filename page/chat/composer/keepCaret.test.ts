import { expect, test } from 'vitest'
import { keepCaret } from './keepCaret'

test.each([
  ['in an earlier word stays there', 'Hel|o, my', 'Hel|o, Ann, my'],
  ['in the text behind the new words moves along', 'Helo, m|y', 'Helo, Ann, m|y'],
  ['at the end stays at the end', 'Helo,|', 'Helo, Ann|'],
])('the caret %s', (_where, before, after) => {
  const box = document.createElement('textarea')
  document.body.append(box)
  const caret = before.indexOf('|')
  box.value = before.replace('|', '')
  box.focus()
  box.setSelectionRange(caret, caret)
  keepCaret(() => {
    box.value = after.replace('|', '')
  }, 'Helo,'.length)
  expect([box.selectionStart, box.selectionEnd]).toEqual([after.indexOf('|'), after.indexOf('|')])
  box.remove()
})
