import { lsregister } from '../../system/macBundle'
import { waitForEnd } from '../../system/startProgram'

export const bundleScriptName = 'install-update.sh'

/**
 * Brings an installed macOS application up to date from a disk image, once a process has ended.
 * The bundle's folder itself stays: the Dock ties a pinned icon to it. `$app` is checked before the
 * copy, which would otherwise take the whole disk for the new bundle.
 */
export const bundleScript = `#!/bin/bash
# install-update.sh <process to wait for> <disk image> <installed bundle>
set -e
image=$2
bundle=$3
${waitForEnd}

mount=$(hdiutil attach -readonly -nobrowse "$image" 2>/dev/null | grep -o '/Volumes/.*' | tail -n 1)
[ -n "$mount" ]
detach() { hdiutil detach "$mount" -force >/dev/null 2>&1 || true; }
trap detach EXIT

app=$(find "$mount" -maxdepth 1 -name '*.app' | head -n 1)
[ -n "$app" ]
/usr/bin/rsync -a --delete "$app/" "$bundle/" || exit 1
touch "$bundle"
${lsregister} -f "$bundle" >/dev/null 2>&1 || true
trap - EXIT
detach
open "$bundle"
`
