# Sourced by ./run, ./test and ./bench: installs the Debian packages that are missing.
packages=$(grep -v '^#' tools/packages.txt)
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

# Configures once, without many words, and builds what changed.
build() {
  local preset=$1
  shift
  [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" >/dev/null || exit 1
  cmake --build --preset "$preset" "$@" || exit 1
}
