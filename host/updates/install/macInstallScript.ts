import { lsregister } from '../../system/macBundle'
import { waitForEnd } from '../../system/startProgram'

export const bundleScriptName = 'install-update.sh'

/**
 * Replaces an installed macOS application from a disk image, once its process has exited. The
 * system may kill the script at any moment, for example at logout. So the new version is first
 * copied completely, then renamed into place. The copy lies beside the bundle, as a file inside
 * would break its signature. The bundle's own folder is kept, because a pinned Dock icon refers to
 * it.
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
