# Shared by ./play and ./test: installs what is missing and configures a build folder.

cd "$(dirname "${BASH_SOURCE[0]}")/.." || exit 1

say() {
  step=$*
  printf '\033[1m%s\033[0m\n' "$*"
}

# The last line always tells what was being done when something failed.
set -E
step="Looking for what is missing"
trap 'trap - ERR; printf "Failed while: %s\n" "$step" >&2' ERR

install_missing() {
  local missing
  command -v dpkg-query >/dev/null || { echo "This needs Debian 12 or 13." >&2; exit 1; }
  # dpkg-query counts a package that it has never heard of as an error.
  missing=$({ dpkg-query -W -f '${db:Status-Status} ${Package}\n' $(cat tools/packages.txt) 2>/dev/null || true; } |
    awk '$1 == "installed" {print $2}' | sort -u | comm -13 - <(sort -u tools/packages.txt))
  [ -z "$missing" ] && return
  say "Installing" $missing
  local root=""
  [ "$(id -u)" = 0 ] || root=sudo
  $root apt-get update -qq
  $root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null
}

# configure FOLDER [CMAKE OPTION...]
configure() {
  local folder=$1
  shift
  [ -f "$folder/build.ninja" ] || { say "Configuring $folder"; cmake -S . -B "$folder" -G Ninja "$@" >/dev/null; }
}

# pack BUILD_FOLDER: brings the app package in build/package up to date.
pack() {
  mkdir -p build
  flock build/package.lock env ASAN_OPTIONS=detect_leaks=0 "$1/bin/packer" content build/package
}
