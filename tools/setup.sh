# Sourced by ./play and ./test: installs what a fresh machine lacks, one run at a time.
#   need PACKAGE...   Debian packages, installed when missing; elsewhere it only says what is wanted

need() {
    command -v dpkg-query >/dev/null || return 0
    local missing=()
    for package in "$@"; do
        dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return 0
    local sudo=""
    [ "$(id -u)" = 0 ] || sudo="sudo"
    (
        flock 8
        echo "installing ${missing[*]}"
        $sudo apt-get update -qq
        DEBIAN_FRONTEND=noninteractive $sudo apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
    ) 8>"${TMPDIR:-/tmp}/fernquill-setup.lock"
}

command -v dotnet >/dev/null || { echo "The .NET 10 SDK is needed: 'dotnet' is not on the PATH."; exit 1; }
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

# Build servers that stay warm halve the time of a build. CI waits for every process to end, so it does without.
if [ "${CI:-}" != true ]; then export MSBUILDDISABLENODEREUSE=0 DOTNET_CLI_USE_MSBUILD_SERVER=1; fi

#   take_turn   people who build side by side share the machine: two whole runs at once end sooner than eight.
#               One waits at the door, the others behind, so whoever came first is next.
#               What stays in the background must close descriptor 6, which holds the turn.
take_turn() {
    [ "${CI:-}" != true ] || return 0
    turns=${TMPDIR:-/tmp}/fernquill-turn
    exec 7>"$turns.door"; flock 7
    while :; do
        exec 6>"$turns.1"; flock -n 6 && break
        exec 6>"$turns.2"; flock -w 2 6 && break
    done
    exec 7>&-
}

#   is_alone   nobody else has a turn now, so there is room for more at once
is_alone() { [ "${CI:-}" != true ] && { flock -n "$turns.1" true || flock -n "$turns.2" true; }; }
