#!/bin/sh
# Starts the game; installs and builds first what is missing.
set -e
cd "$(dirname "$(readlink -f "$0")")"
tools/build.sh vexlings xdg-utils
exec build/vexlings "$@"
