import { randomBytes } from 'node:crypto'

const policyPlaceholder = '{{OUTER_CSP}}'

/** Page between a window and an app. With its secret, versions of this app can be uploaded. */
export interface ProxyPage {
  secret: string
  /** Host name of the app. */
  hostName: string
  csp: string
  html: string
}

/** Creates one page for each app, so that none gets another one's permissions or storage. */
export class ProxyPages {
  private readonly pages: ProxyPage[] = []

  prepare(templateHtml: string, app: Pick<ProxyPage, 'hostName' | 'csp'>): ProxyPage {
    const html = templateHtml.replaceAll(policyPlaceholder, app.csp)
    const known = this.pages.find(({ hostName }) => hostName === app.hostName)
    if (known) return Object.assign(known, { ...app, html })
    const page = { ...app, secret: randomBytes(24).toString('hex'), html }
    this.pages.push(page)
    return page
  }

  find(secret: string): ProxyPage | undefined {
    return this.pages.find((page) => page.secret === secret)
  }
}

export function checkTemplate(templateHtml: unknown): asserts templateHtml is string {
  const isTemplate =
    typeof templateHtml === 'string' &&
    templateHtml !== '' &&
    Buffer.byteLength(templateHtml) <= 524_288
  if (!isTemplate) throw new Error('invalid sandbox template')
  if (!templateHtml.includes(policyPlaceholder)) {
    throw new Error('sandbox template is missing the CSP placeholder')
  }
}
