#!/bin/sh
# The program of a packaged application: starts it as the runtime would, on the Node of this
# computer, with the stand-in that lies beside this file.
program=$(readlink -f "$0")
folder=$(dirname "$program")
[ -n "$ELECTRON_RUN_AS_NODE" ] && exec node "$@"
DESKTOP_PROGRAM=$program exec node -r "$folder/desktop.cjs" "$folder/resources/app/host/main.cjs" "$@"
