/*
 * Checks how a submission is judged by the states before and after it. After a refusal only a few
 * states count as submitted. Without an answer, any new state counts unless it is empty, a draft
 * or rejected.
 */
import { expect, test } from 'vitest'
import { hasGoneIn } from './final-submission'

test.each([
  // state before, state now, submitted if the server refused, submitted if no answer came
  ['WaitSignNotAccept', 'WaitSign', true, true],
  ['WaitSignNotAccept', 'PreAudit', true, true],
  ['WaitSignNotAccept', 'WaitPreAudit', false, true],
  ['WaitSignNotAccept', 'RADEDE_RejectTermination', false, false],
  ['WaitSignNotAccept', 'DraftOut', false, false],
  ['WaitSignNotAccept', 'WaitSignNotAccept', false, false],
  ['WaitSignNotAccept', '', false, false],
  ['WaitSign', 'WaitSign', false, false],
])('an application with the state %s before and %s now was submitted: %s when refused, %s without an answer', (before, now, ...gone) =>
  expect([hasGoneIn(before)(now, true), hasGoneIn(before)(now, false)]).toEqual(gone),
)
