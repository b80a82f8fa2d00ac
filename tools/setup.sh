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
    local own="${XDG_RUNTIME_DIR:-$HOME/.cache}"    # in a folder of all users somebody could put a link in the lock's place
    mkdir -p "$own"
    (
        flock 8
        echo "installing ${missing[*]}"
        $sudo apt-get update -qq
        DEBIAN_FRONTEND=noninteractive $sudo apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
    ) 8>>"$own/fernquill-setup.lock"
}

command -v dotnet >/dev/null || { echo "The .NET 10 SDK is needed: 'dotnet' is not on the PATH."; exit 1; }
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

# Build servers that stay warm halve the time of a build. CI waits for every process to end, so it does without.
if [ "${CI:-}" != true ]; then export MSBUILDDISABLENODEREUSE=0 DOTNET_CLI_USE_MSBUILD_SERVER=1; fi
