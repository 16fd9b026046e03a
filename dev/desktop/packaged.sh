#!/bin/sh
# The executable of a packaged application. Runs it on this computer's Node, with the stand-in from
# the same folder.
program=$(readlink -f "$0")
folder=$(dirname "$program")
[ -n "$ELECTRON_RUN_AS_NODE" ] && exec node "$@"
DESKTOP_PROGRAM=$program exec node -r "$folder/desktop.cjs" "$folder/resources/app/host/main.cjs" "$@"
