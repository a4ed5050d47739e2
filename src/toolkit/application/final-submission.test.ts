import { expect, test } from 'vitest'
import { hasGoneIn } from './final-submission'

test.each([
  // before, now, after a refusal, after a missing answer
  ['WaitSignNotAccept', 'WaitSign', true, true],
  ['WaitSignNotAccept', 'WaitPreAudit', false, true],
  ['WaitSignNotAccept', 'RADEDE_RejectTermination', false, false],
  ['WaitSignNotAccept', 'DraftOut', false, false],
  ['WaitSignNotAccept', 'WaitSignNotAccept', false, false],
  ['WaitSignNotAccept', '', false, false],
  ['WaitSign', 'WaitSign', false, false],
])('an application that stood in %s and now in %s has gone in: %s when refused, %s without an answer', (before, now, ...gone) =>
  expect([hasGoneIn(before)(now, true), hasGoneIn(before)(now, false)]).toEqual(gone),
)
