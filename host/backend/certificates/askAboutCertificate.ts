/*
 * Puts a changed certificate before the user and turns the pressed button into the yes or no that
 * the trust store waits for before it accepts the certificate.
 */
import { askAboveChat } from '../../windows/askAboveChat'
import { type ChangedCertificate, systemTrusted } from './certificateTrustStore'

/** Warns the user that a site's certificate has changed, before the secret is sent to it. */
export async function askAboutCertificate(change: ChangedCertificate): Promise<boolean> {
  const { origin, known, presented } = change
  const { response } = await askAboveChat({
    type: 'warning',
    title: 'Certificate Changed',
    message: `${origin} shows another certificate than before.`,
    detail: [
      'A site that was set up anew or restarted may have made itself a new one. It may also be somebody else who answers in its place, and would get your access to the site.',
      `Before: ${known === systemTrusted ? 'a certificate that this computer trusts' : known}\nNow: ${presented}`,
      'If you don’t trust it, Qem stays away from this site until its next start.',
    ].join('\n\n'),
    buttons: ['Trust New Certificate', 'Don’t Trust'],
    defaultId: 1,
    cancelId: 1,
  })
  // The response is an index into the buttons, so only 0 accepts. Dismissing the dialog gives
  // cancelId, 1, and counts as a refusal.
  return response === 0
}
