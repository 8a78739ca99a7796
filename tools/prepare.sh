# Sourced by ./run, ./test and ./bench: installs the Debian packages that are missing.

# CMake, Ninja and the compiler take signs such as "#", ";" or "[" in a path for their own. If the folder's path has
# one, everything is built through a link with a plain name.
if [[ ${PWD//[.\/_-]/} == *[[:punct:][:cntrl:]]* ]]; then
  plain=${XDG_CACHE_HOME:-$HOME/.cache}/varlo/$(cksum <<<"$PWD" | cut -d' ' -f1)
  mkdir -p "${plain%/*}" || exit 1
  [ "$plain" -ef . ] || ln -sfn "$PWD" "$plain" || exit 1
  cd "$plain" || exit 1
fi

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
  "${quietly[@]}" apt-get update -qq  # a dead source makes this fail, though the others may have all that is missing
  "${quietly[@]}" dpkg --configure -a >/dev/null 2>&1  # after an installation that was interrupted, apt refuses the next
  # another start, or the desktop's updates, may be installing just now
  wait_for_others=(-o DPkg::Lock::Timeout=600)
  if ! "${quietly[@]}" apt-get install "${wait_for_others[@]}" -y -qq --no-install-recommends "${missing[@]}" >/dev/null; then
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

# Configures when that is needed, with little output, and builds what has changed.
configure_and_build() {
  local preset=$1 folder=build/$1
  shift
  # A build remembers the folder of its sources. In a checkout that was moved or copied it would build the old one.
  local sources=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null)
  [ "$sources" -ef . ] || rm -rf "$folder"
  [ -f "$folder/build.ninja" ] || announce "$preset"
  if [ ! "$folder/build.ninja" -nt CMakePresets.json ]; then
    cmake --preset "$preset" >/dev/null || return
    touch "$folder/build.ninja"
  fi
  # A compiler takes some 500 MB. Where there are many cores and little memory, fewer run at a time.
  local room=$(awk '/^MemAvailable:/ {print int($2 / 500000) + 1}' /proc/meminfo)
  ((room > $(nproc))) || export CMAKE_BUILD_PARALLEL_LEVEL=${CMAKE_BUILD_PARALLEL_LEVEL:-$room}
  NINJA_STATUS='%p (%f of %t) ' cmake --build --preset "$preset" "$@"
}

# build PRESET ARGUMENTS…: two builds in one folder would break each other, so the second waits for the first.
build() {
  mkdir -p build
  (
    flock -n 9 || { echo "Another build is under way here. This one goes on after it."; flock 9; }
    configure_and_build "$@"
  ) 9>"build/$1.lock" || exit 1
}
