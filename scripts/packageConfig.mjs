// What electron-builder is told about the installable application.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const resources = join(root, 'host/resources')
const entitlements = join(root, 'scripts/macEntitlements.plist')

/** macOS shows these texts when it asks the user, and refuses without asking where one is missing. */
const usageTexts = {
  NSAppleEventsUsageDescription: 'The agent controls other applications when you ask it to.',
  NSLocationUsageDescription: 'Your team sees where you are while you share your location.',
  NSLocationWhenInUseUsageDescription:
    'Your team sees where you are while you share your location.',
}

/** Lets files and folders be dropped on the dock icon. Their default applications stay the same. */
const documentTypes = [
  {
    CFBundleTypeName: 'Files and folders',
    CFBundleTypeRole: 'Viewer',
    LSHandlerRank: 'Alternate',
    LSItemContentTypes: ['public.folder', 'public.data'],
  },
]

/**
 * The signature of a macOS application: by a certificate, which electron-builder finds itself, or
 * the nameless one, "-". Without any, other computers call the application damaged. `identities` is
 * what `security find-identity` prints.
 */
export function macIdentity({ CSC_LINK, CSC_NAME }, identities) {
  const hasCertificate = CSC_LINK || CSC_NAME || !/\b0 valid identities found/.test(identities)
  return hasCertificate ? undefined : '-'
}

export function packageConfig({ output, electronDist, extraResources, identity }) {
  const { appId, devDependencies } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'))
  return {
    appId,
    npmRebuild: false,
    electronVersion: devDependencies.electron,
    electronDist,
    directories: { output },
    // The stand-in reads no archive, and what is tried out should be what is installed.
    asar: false,
    files: ['package.json', 'host/*.cjs', 'page/**', '!**/*.map'],
    extraResources: [
      ...extraResources,
      { from: join(resources, 'images'), to: 'images' },
      { from: join(resources, 'sounds'), to: 'sounds' },
    ],
    protocols: { name: 'Qem', schemes: ['qem'] },
    icon: join(resources, 'images/icon-512.png'),
    // The default kind of AppImage needs libfuse.so.2, which current Linux systems lack.
    toolsets: { appimage: '1.0.3' },
    linux: {
      target: 'AppImage',
      executableName: 'qem',
      syncDesktopName: true,
      category: 'Utility',
    },
    win: { target: 'nsis' },
    nsis: { include: join(root, 'scripts/uninstall.nsh') },
    mac: {
      target: 'dmg',
      category: 'public.app-category.productivity',
      entitlements,
      entitlementsInherit: entitlements,
      extendInfo: { ...usageTexts, CFBundleDocumentTypes: documentTypes },
      ...(identity && { identity }),
    },
  }
}
