// Configuration of electron-builder for the installable application.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const resources = join(root, 'host/resources')
const entitlements = join(root, 'scripts/macEntitlements.plist')

const folderText = 'The agent works with the files that you name.'
/**
 * macOS shows these texts when it asks for a permission. Without a text it refuses at once. The
 * agent's programs ask in the name of the application.
 */
const usageTexts = {
  NSAppleEventsUsageDescription: 'The agent controls other applications when you ask it to.',
  NSLocationUsageDescription: 'Your team sees where you are while you share your location.',
  NSLocationWhenInUseUsageDescription:
    'Your team sees where you are while you share your location.',
  NSLocalNetworkUsageDescription: 'Qem and its agent reach sites and servers in your network.',
  NSDesktopFolderUsageDescription: folderText,
  NSDocumentsFolderUsageDescription: folderText,
  NSDownloadsFolderUsageDescription: folderText,
  NSCalendarsFullAccessUsageDescription: 'The agent works with your calendar when you ask it to.',
  NSRemindersFullAccessUsageDescription: 'The agent works with your reminders when you ask it to.',
  NSContactsUsageDescription: 'The agent looks up contacts when you ask it to.',
  NSPhotoLibraryUsageDescription: 'The agent works with your photos when you ask it to.',
}

/** Lets files and folders be dropped on the dock icon. Qem never becomes their default program. */
const documentTypes = [
  {
    CFBundleTypeName: 'Files and folders',
    CFBundleTypeRole: 'Viewer',
    LSHandlerRank: 'Alternate',
    LSItemContentTypes: ['public.folder', 'public.data'],
  },
]

/**
 * The identity that signs a macOS application: undefined lets electron-builder find the
 * certificate, "-" signs ad hoc. Unsigned applications are reported as damaged on other computers.
 * `identities` is the output of `security find-identity`.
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
    // The Chromium stand-in can't read asar archives, and all packages should have the same layout.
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
    nsis: { include: join(root, 'scripts/installer.nsh') },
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
