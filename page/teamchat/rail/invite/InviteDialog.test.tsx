/*
 * Drives the invitation through the whole rail, as a user would: open the dialog, type, press,
 * read the text. Only the platform calls are mocked, so the dialog, `useInvitation` and its stored
 * state run for real. Elements are found by their English default messages, so rewording one of
 * those breaks these tests.
 */
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import { type InviteAnswer, replies } from '../../client/records'
import { ColabRail, type ColabRailProps } from '../ColabRail'

afterEach(cleanup)

/**
 * Runs partial answers through the real reply parser, so a test names only the fields it cares
 * about.
 */
const answer = (change: object): InviteAnswer => replies.inviteAnswer.parse(change)
const inviteSend = vi.fn<ColabRailProps['inviteSend']>()
const inviteConfirm = vi.fn<ColabRailProps['inviteConfirm']>()
const { members } = replies.members.parse({ members: [{ uid: 'mei', name: 'Mei' }] })

const rail = (convId: string) => (
  <IntlProvider locale="en">
    <ColabRail
      {...{ convId, members, inviteSend, inviteConfirm }}
      loading={false}
      lead={null}
      leadId="lead"
      follows={[]}
      files={[]}
      fileStates={{}}
      previews={{}}
      onLoadPreview={vi.fn()}
      onDownloadFile={vi.fn()}
      onAskQem={vi.fn()}
      fetchCaptcha={async () => 'PHN2Zz4='}
    />
  </IntlProvider>
)

const open = () => fireEvent.click(screen.getByTestId('rail-invite-member'))
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }))
const type = (placeholder: string, value: string) =>
  fireEvent.change(screen.getByPlaceholderText(placeholder), { target: { value } })

test('a code is sent after the captcha is solved, and is valid for its group only', async () => {
  const { rerender } = render(rail('a'))
  open()
  // Too short for a mobile number, so the press must end in a message and not in a request.
  type('Invitee phone number', '138 0000')
  press('Send code')
  screen.getByText('Enter the 11-digit phone number of the invitee')
  expect(inviteSend).not.toHaveBeenCalled()

  inviteSend.mockResolvedValueOnce(answer({ code: 'need_captcha' }))
  // Typed with spaces, yet the calls checked below contain plain digits.
  type('Invitee phone number', '138 0000 0001')
  press('Send code')
  await screen.findByAltText('Captcha')
  // The captcha field is still empty here, so this press sends nothing; that is why the list below
  // holds two calls and not three.
  press('Send code')
  screen.getByText('Enter the captcha')

  inviteSend.mockResolvedValueOnce(answer({ ok: true, phone: '13800000001', name: 'Ada' }))
  type('Captcha', 'ab1c')
  press('Send code')
  await screen.findByText('Sent to 13800000001 (Ada), valid for 5 minutes')
  expect(inviteSend.mock.calls).toEqual([
    ['13800000001', ''],
    ['13800000001', 'AB1C'],
  ])

  // The invitation belongs to its group: `b` starts without a code field, and `a` still has its
  // own on return.
  rerender(rail('b'))
  open()
  expect(screen.queryByPlaceholderText('6-digit code')).toBeNull()
  rerender(rail('a'))
  open()
  screen.getByPlaceholderText('6-digit code')
})

test('the correct code closes the dialog', async () => {
  // A different group from the first test, because an invitation survives unmounting and `a` would
  // start with a code already sent.
  render(rail('c'))
  open()
  inviteSend.mockResolvedValueOnce(answer({ ok: true }))
  type('Invitee phone number', '13800000001')
  press('Send code')
  await screen.findByPlaceholderText('6-digit code')
  // The field drops the letter, which leaves 1234, too short to confirm.
  type('6-digit code', '12a34')
  press('Confirm')
  screen.getByText('Enter the 6-digit code')
  // Cut to 123456, so this attempt passes the check and reaches the mocked failure.
  type('6-digit code', '1234567')
  inviteConfirm.mockRejectedValueOnce(new Error('Out of order'))
  press('Confirm')
  await screen.findByText('Out of order')

  type('6-digit code', '123456')
  inviteConfirm.mockResolvedValueOnce(answer({ ok: true }))
  press('Confirm')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(inviteConfirm).toHaveBeenLastCalledWith('13800000001', '123456')
})
