#!/bin/sh
# Runs every test, or with "-R NAME" those that have it in their name; installs and builds first
# what is missing.
set -e
cd "$(dirname "$0")"
case "$#$1" in
0) name=. ;;
2-R) name=$2 ;;
*)
    echo "Usage: $0 [-R NAME]" >&2
    exit 2
    ;;
esac
tools/build.sh all libgtest-dev

work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
trap 'exit 1' INT TERM

# Plays run once more with a player who leaves the game at every third step and comes back to it.
build/tests --gtest_list_tests | awk '
    /^[^ ]/ { suite = $1 }
    /^ / { print suite $1 }
    /^ / && suite ~ /Play\.$/ { print "ComingBack." suite $1 }' | grep -E -e "$name" >"$work/all" || {
    echo "*** FAILED: no test is named $name"
    exit 1
}

# Most tests take less time than the start of a program, so each program runs many of them.
programs=$(($(nproc) * 2))
sed -n 's/^ComingBack\.//p' "$work/all" | split -e -n "r/$programs" - "$work/ComingBack."
sed '/^ComingBack\./d' "$work/all" | split -e -n "r/$programs" - "$work/Once."
printf '%s\n' "$work"/*.* | xargs -n 1 -P "$(nproc)" sh -c '
    exec >"$0.log" 2>&1
    export TMPDIR="$0-files"
    mkdir "$TMPDIR"
    case $0 in *ComingBack*) export VEXLINGS_COME_BACK=3 ;; esac
    build/tests --gtest_filter="$(paste -s -d : "$0")"
    echo "exit code $?"'

awk -v wanted="$(wc -l <"$work/all")" '
    function fail(name, output) {
        printf "*** FAILED: %s\n%s\n", name, output
        failed = failed "\n    " name
        told = FILENAME
    }
    FNR == 1 { test = ""; prefix = FILENAME ~ /ComingBack/ ? "ComingBack." : "" }
    /\[ RUN      \] / { test = last = prefix $NF; said = ""; next }
    /\[       OK \] / { test = ""; passed++; next }
    /\[  FAILED  \] / { if (test) fail(test, said); test = ""; next }
    /^exit code / {
        if (test) fail(test, said "The program crashed or ended here, with " $0 ".")
        else if ($3 && told != FILENAME) fail("after " last, said "The program ended with " $0 ".")
        next
    }
    { said = said $0 "\n" }
    END {
        if (passed == wanted && !failed) print "All " wanted " tests passed."
        else print "*** " passed + 0 " of " wanted " tests passed. FAILED:" failed
        exit !(passed == wanted && !failed)
    }' "$work"/*.log
