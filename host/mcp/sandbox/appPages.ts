import { randomBytes } from 'node:crypto'
import type { ProxyPage } from './proxyPages'

const pagesKept = 64
/** Largest upload: the page's HTML with its secret, as JSON. */
export const maxUploadBytes = 16_777_216

interface AppPage {
  nonce: string
  html: string
  /** The page that uploaded this one. Decides on the app's policy and host name. */
  proxy: ProxyPage
}

/**
 * The pages of apps that were loaded last. They don't expire, since apps can load themselves again
 * for as long as they are shown.
 */
export class AppPages {
  /** Least recently loaded first. */
  private pages: AppPage[] = []

  add({ html, proxy }: Omit<AppPage, 'nonce'>): AppPage {
    const known = this.pages.find((page) => page.proxy === proxy && page.html === html)
    return this.keep(known ?? { nonce: randomBytes(16).toString('hex'), html, proxy })
  }

  find(nonce: string, hostName: string): AppPage | undefined {
    const page = this.pages.find((page) => page.nonce === nonce)
    return page?.proxy.hostName === hostName ? this.keep(page) : undefined
  }

  private keep(page: AppPage): AppPage {
    this.pages = [...this.pages.filter((other) => other !== page), page].slice(-pagesKept)
    return page
  }
}
