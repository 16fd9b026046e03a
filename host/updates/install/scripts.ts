import { lsregister } from '../../system/macBundle'
import { waitForEnd } from '../../system/startProgram'

export const bundleScriptName = 'install-update.sh'

/**
 * Replaces an installed macOS application from a disk image, once a process has ended.
 *
 * The system may end the script at any moment, for example when the user logs out. So the new
 * version is first copied completely, then renamed into place. That happens beside the bundle: a
 * file in its own folder would break its signature. That folder stays, as the Dock ties a pinned
 * icon to it.
 */
export const bundleScript = `#!/bin/bash
# install-update.sh <process to wait for> <disk image> <installed bundle>
image=$2
bundle=$3
beside=$(dirname "$bundle")/.$(basename "$bundle")
${waitForEnd}

swap() {
  mv "$bundle/Contents" "$beside.old" || return
  mv "$beside.new" "$bundle/Contents" || { mv "$beside.old" "$bundle/Contents"; return 1; }
}

rm -rf "$beside.new" "$beside.old"
mount=$(hdiutil attach -readonly -nobrowse "$image" 2>/dev/null | grep -o '/Volumes/.*' | tail -n 1)
[ -n "$mount" ] &&
  app=$(find "$mount" -maxdepth 1 -name '*.app' | head -n 1) && [ -n "$app" ] &&
  cp -pR "$app/Contents" "$beside.new" &&
  swap
status=$?

if [ $status = 0 ]; then
  rm -rf "$beside.old"
  touch "$bundle"
  ${lsregister} -f "$bundle" >/dev/null 2>&1
else
  # Keeping the image would repeat the failed install at every quit.
  rm -rf "$beside.new" "$image"
fi
[ -n "$mount" ] && hdiutil detach "$mount" -force >/dev/null 2>&1
open "$bundle"
exit $status
`
