# Sourced by ./run, ./test and ./bench: installs the Debian packages that are missing.
packages=$(grep -hv '^#' tools/packages.txt "${more_packages[@]}")
installed=$(dpkg-query -W -f='${Package}=${db:Status-Status} ' $packages 2>/dev/null)
missing=()
for package in $packages; do
  [[ " $installed" == *" $package=installed "* ]] || missing+=("$package")
done

if [ ${#missing[@]} -gt 0 ]; then
  as_root=()
  if [ "$(id -u)" != 0 ]; then
    if ! command -v sudo >/dev/null; then
      echo "These Debian packages are missing, and neither root nor sudo is at hand to install them:" >&2
      echo "  ${missing[*]}" >&2
      exit 1
    fi
    as_root=(sudo)
  fi
  echo "Installing: ${missing[*]}"
  quietly=("${as_root[@]}" env DEBIAN_FRONTEND=noninteractive)  # sudo takes no variables along
  if ! { "${quietly[@]}" apt-get update -qq &&
         "${quietly[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null; }; then
    echo "The packages could not be installed. Install them by hand and start again." >&2
    exit 1
  fi
fi

# Says how long the first build takes, from the seconds that one core needs for a thousand lines.
announce() {
  local lines seconds=9
  [ "$1" = sanitize ] && seconds=35  # with the tests
  lines=$(find src host -type f -exec cat {} + | wc -l)
  echo "Varlo is built once, which takes about $((lines / 1000 * seconds / $(nproc) / 60 + 1)) min here; later starts are at once."
}

# Configures the build once, with little output, and builds what has changed.
build() {
  local preset=$1
  shift
  if [ ! -f "build/$preset/build.ninja" ]; then
    announce "$preset"
    cmake --preset "$preset" >/dev/null || exit 1
  fi
  NINJA_STATUS='%p (%f of %t) ' cmake --build --preset "$preset" "$@" || exit 1
}
