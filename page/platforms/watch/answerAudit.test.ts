/*
 * Checks that tagged items need a 判据, while answers that admit they can't judge or list nothing
 * pass.
 */
import { expect, test } from 'vitest'
import { missesCriterion } from './answerAudit'

test.each([
  ['【等着你】Call Ada · 打电话', true],
  ['【等着你】Call Ada · 判据：a date is set · 打电话', false],
  ['我判断不了，缺：whoami。【可以顺手】x', false],
  ['判断不了, 缺 the date 【可以顺手】x', false],
  ['现在没有需要你处理的事。', false],
])('%j lacks a criterion: %s', (answer, isMissing) => {
  expect(missesCriterion(answer)).toBe(isMissing)
})
