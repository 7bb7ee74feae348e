#!/bin/sh
# build.sh TARGET PACKAGE...
# Installs the missing ones of the packages that every build needs, and of those named, and builds.
set -e
cd -P "$(dirname "$0")/.."

mkdir -p build
if [ ! -w build ]; then
    echo "$PWD/build cannot be written to. Was it made by another user?" >&2
    exit 1
fi

target=$1
shift
missing=
for package in g++ cmake ninja-build pkg-config libsdl2-dev libpango1.0-dev libpugixml-dev \
    libvorbis-dev fonts-sil-andika "$@"; do
    status=$(dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null || true)
    [ "$status" = installed ] || missing="$missing $package"
done

if [ -n "$missing" ]; then
    echo "Installing$missing"
    root=
    if [ "$(id -u)" != 0 ]; then
        if ! command -v sudo >/dev/null; then
            echo "Please install these packages first:$missing" >&2
            exit 1
        fi
        root=sudo
    fi
    # One abandoned source is no reason to stop: the others may have everything.
    $root apt-get update -q || true
    $root env DEBIAN_FRONTEND=noninteractive apt-get install -q -y --no-install-recommends $missing
fi

# A build belongs to the folder in which it was made: moved or copied, it begins anew.
made=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' build/CMakeCache.txt 2>/dev/null || true)
fresh=
[ "$made" -ef . ] || fresh=--fresh

cmake $fresh -S . -B build -G Ninja --log-level=WARNING >/dev/null
ninja -C build "$target"
