#!/bin/sh
# Runs every test, or with "-R NAME" those that have it in their name; installs and builds first
# what is missing.
set -e
cd "$(dirname "$0")"
tools/build.sh all libgtest-dev
exec ctest --test-dir build --parallel "$(nproc)" --output-on-failure --no-tests=error "$@"
