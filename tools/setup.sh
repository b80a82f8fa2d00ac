# Sourced by ./play, ./test and ./publish: installs missing packages, for one script at a time.
#   need PACKAGE...   installs Debian packages that are missing; does nothing on other systems

need() {
    { command -v dpkg-query && command -v apt-get; } >/dev/null || return 0    # some systems have only one of them
    # One call for all packages: each one takes as long as it takes to read the list of everything that is installed.
    local installed missing=()
    installed=$(dpkg-query -W -f='${Package} ${db:Status-Status}\n' "$@" 2>/dev/null || true)
    for package in "$@"; do
        # A name can be a pattern.
        [[ $'\n'$installed == *$'\n'$package' installed'* ]] || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return 0
    local sudo=""
    [ "$(id -u)" = 0 ] || sudo="sudo"
    local own="${XDG_RUNTIME_DIR:-$HOME/.cache}"    # in a folder that all users share, somebody could put a link in place of the lock file
    mkdir -p "$own"
    (
        flock 8
        echo "installing ${missing[*]}"
        $sudo apt-get update -qq || true    # it also fails if only some other source of packages can't be read
        $sudo env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
    ) 8>>"$own/fernquill-setup.lock"
}

command -v dotnet >/dev/null || { echo "The .NET 10 SDK is needed: 'dotnet' is not on the PATH."; exit 1; }
need 'libicu[0-9][0-9]'    # .NET doesn't start without it, but Microsoft's install script leaves it out. Each release of Debian has another version.
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 DOTNET_SKIP_WORKLOAD_INTEGRITY_CHECK=1    # the game needs no workloads

# Build servers that keep running halve the time of a build. CI waits for every process to end, so it does without them.
if [ "${CI:-}" != true ]; then export MSBUILDDISABLENODEREUSE=0 DOTNET_CLI_USE_MSBUILD_SERVER=1; fi
