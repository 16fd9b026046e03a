import { lsregister } from '../../system/macBundle'
import { waitForEnd } from '../../system/startProgram'

export const bundleScriptName = 'install-update.sh'

const beside = `beside=$(dirname "$bundle")/.$(basename "$bundle")`

/**
 * Copies the new version of a macOS application from a disk image to a hidden folder beside the
 * installed bundle, as a file inside would break its signature. This takes long, so it happens while
 * the application still runs: the system may kill what an application leaves behind.
 */
export const copyScript = `
image=$1
bundle=$2
${beside}

rm -rf "$beside.new" "$beside.old"
mount=$(hdiutil attach -readonly -nobrowse "$image" | grep -o '/Volumes/.*' | tail -n 1)
app=
[ -n "$mount" ] && app=$(find "$mount" -maxdepth 1 -name '*.app' | head -n 1)
if [ -n "$app" ]; then
  cp -pR "$app/Contents" "$beside.new"
else
  echo 'The disk image holds no application.' >&2
  rm -f "$image"
  false
fi
status=$?
[ -n "$mount" ] && hdiutil detach "$mount" -force >/dev/null 2>&1
[ $status = 0 ] || rm -rf "$beside.new"
exit $status
`

/**
 * Renames the copied version into place once the application's process has exited, and opens it.
 * The bundle's own folder is kept, because a pinned Dock icon refers to it.
 */
export const bundleScript = `#!/bin/bash
# install-update.sh <process to wait for> <disk image> <installed bundle>
image=$2
bundle=$3
${beside}
${waitForEnd}

swap() {
  mv "$bundle/Contents" "$beside.old" || return
  mv "$beside.new" "$bundle/Contents" || { mv "$beside.old" "$bundle/Contents"; return 1; }
}

swap
status=$?
if [ $status = 0 ]; then
  touch "$bundle"
  ${lsregister} -f "$bundle" >/dev/null 2>&1
else
  # Keeping the image would repeat the failed install at every quit.
  rm -rf "$beside.new" "$image"
fi
open "$bundle"
[ $status = 0 ] && rm -rf "$beside.old"
exit $status
`
