# Sourced by ./play, ./test and .ci/run: installs what the system lacks, or says in one line what to install.

if ! command -v dotnet >/dev/null; then
    echo "The .NET 10 SDK is missing: install it (https://dotnet.microsoft.com) and start again." >&2
    exit 1
fi
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

# need COMMAND-OR-LIBRARY PACKAGE ...   (Debian's names; other systems are told what is missing)
need() {
    local missing=()
    while [ $# -gt 0 ]; do
        command -v "$1" >/dev/null || ldconfig -p 2>/dev/null | grep -q "$1" || missing+=("$2")
        shift 2
    done
    [ ${#missing[@]} -eq 0 ] && return
    if [ "$(id -u)" = 0 ] && command -v apt-get >/dev/null; then
        echo "Installing ${missing[*]} ..."
        apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -y -qq "${missing[@]}" >/dev/null && return
    fi
    echo "Please install first: ${missing[*]}" >&2
    exit 1
}

# Software or hardware OpenGL: needed on Linux only, Windows and macOS bring theirs.
need_opengl() {
    [ "$(uname)" != Linux ] || need libGL.so.1 libgl1 libEGL.so.1 libegl1
}

# Starts a virtual screen of the given size (as 1280x720) as a job of the caller, and sets DISPLAY.
virtual_screen() {
    need Xvfb xvfb import imagemagick
    local number
    number=$(mktemp)
    Xvfb -displayfd 3 -screen 0 "$1x24" -nolisten tcp 3>"$number" >/dev/null 2>&1 &
    for _ in $(seq 100); do
        if [ -s "$number" ]; then
            export DISPLAY=":$(cat "$number")" SDL_VIDEODRIVER=x11
            rm "$number"
            return
        fi
        sleep 0.1
    done
    echo "The virtual screen did not start." >&2
    exit 1
}

# build PROJECT-OR-SOLUTION [option ...]   quiet, but for what went wrong
build() {
    local output
    echo "Building $1 ..."
    output=$(dotnet build -v q --nologo -clp:ErrorsOnly "$@" 2>&1) && return
    echo "$output" >&2
    exit 1
}
