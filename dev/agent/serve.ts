import { parseArgs } from 'node:util'
import { createCertificate } from './certificate'
import { initialExtensions } from './extensions/builtin'
import { stopJobs } from './jobs/jobs'
import { scriptedProvider } from './providers/builtin'
import { startScheduler } from './schedules/scheduler'
import { createAgentServer } from './server'
import { writeInitialConfiguration } from './state/configuration'

/** `qem serve`: runs until a signal ends it. */
export async function serve(args: string[]): Promise<void> {
  const { values } = parseArgs({
    args,
    options: {
      tls: { type: 'boolean' },
      platform: { type: 'string' },
      'enable-scheduler': { type: 'boolean' },
      host: { type: 'string', default: '127.0.0.1' },
      port: { type: 'string', default: '3000' },
    },
  })
  const secret = process.env.QEM_SERVER__SECRET_KEY
  if (!secret) throw new Error('QEM_SERVER__SECRET_KEY is required')
  writeInitialConfiguration({
    QEM_PROVIDER: scriptedProvider,
    QEM_MODEL: 'scripted',
    // Set in advance, so that no window asks a developer for consent.
    QEM_TELEMETRY_ENABLED: false,
    extensions: initialExtensions,
  })

  const certificate = values.tls ? await createCertificate() : undefined
  const server = createAgentServer(secret, certificate)
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject)
    server.listen(Number(values.port), values.host, resolve)
  })
  if (certificate) console.log(`QEMD_CERT_FINGERPRINT=${certificate.fingerprint}`)
  if (values['enable-scheduler']) startScheduler()

  for (const signal of ['SIGTERM', 'SIGINT'] as const) {
    process.on(signal, () => {
      stopJobs()
      process.exit(0)
    })
  }
}
