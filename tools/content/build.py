#!/usr/bin/python3
"""Makes all content from assets/: what the static host serves, and the files that ship with the program.

    build.py --out build/content                 everything that changed
    build.py --out build/content --screen 1x2    only for one screen class
    build.py --out build/content --only zavi     only one folder of assets/ (or `fonts`)

out/static/   served by the static host      out/install/  the program's read-only folder
out/sheets/   atlas pages to look at         out/cache/    rendered pictures, safe to delete
"""
import argparse
import fcntl
import importlib.util
import json
import os
import sys
import time
from multiprocessing import Pool, Process
from pathlib import Path
from xml.sax.saxutils import quoteattr

TOOLS = Path(__file__).resolve().parent
sys.path.insert(0, str(TOOLS))
sys.dont_write_bytecode = True

from files import digest, write, write_needs, write_zip  # noqa: E402
from screens import SCREENS, USUAL  # noqa: E402

ASSETS = TOOLS.parents[1] / "assets"
CORES = max(len(os.sched_getaffinity(0)), 1)
CLIENT = "21.03"
GAME = f"mobile/singles/zavi/android/v{CLIENT}"
# folder of assets/: archive, folder in it, atlases that the program asks for
PACKS = {
    "commons": ("_base", "_base/commons", ["main0", "main1", "main2", "main3",
                                          *(f"main_mirsolen{i}" for i in range(12)), "mobile0"]),
    "singles": ("_base", "_base/singles", ["single0", "single1", "single2", "singleAd"]),
    "zavi": ("zavi", "zavi", ["zavi0", "zavi1", "zavi2"]),
}
# The files whose pictures are on screen in every round. On one page they take a few draw calls, scattered a dozen.
TOGETHER = {"zavi": ("scenery", "bar", "cards", "rack", "balls", "sun", "play", "icons")}
SHIPPED = {name: f"embeds/{name}" for name in ("splash", "particles", "scene3d")}


def sources_stamp(arguments):
    """Changes whenever a source, a tool or the order changes; costs a few milliseconds."""
    state = [str(arguments)]
    for root in (ASSETS, TOOLS):
        for folder, folders, names in os.walk(root):
            folders[:] = sorted(name for name in folders if name != "__pycache__")
            for name in sorted(names):
                info = os.stat(os.path.join(folder, name))
                state.append((folder, name, info.st_mtime_ns, info.st_size))
    return digest(*state)


def build_atlases(pack, drawn, screen, out, pool):
    """Renders and packs one folder's pictures for one screen class; gives {entry name: file}."""
    import atlas
    import fonts
    import pictures
    _, inside, names = PACKS[pack]
    folder = out / "work" / screen.folder / pack
    folder.mkdir(parents=True, exist_ok=True)
    files = pictures.render_all(drawn, screen.scale, out / "cache", pool)
    densities = {picture.name: pictures.sharpness(picture, screen.scale) / screen.scale for picture in drawn}
    together = sorted(picture.name for picture in drawn if picture.source in TOGETHER.get(pack, ()))
    stamp = digest(sorted((name, path.name, densities[name]) for name, path in files.items()), together,
                   (TOOLS / "atlas.py").read_bytes())
    done = folder / "stamp"
    made = [folder / f"{name}{screen.suffix}{end}" for name in names for end in (".xml", "_E.atf")]
    if not (done.exists() and done.read_text() == stamp and all(path.exists() for path in made)):
        pages = atlas.pack(files, densities, len(names), together)
        for name, png, (_, text) in zip(names, pool.imap(atlas.png, [page for page, _ in pages]), pages):
            write(folder / f"{name}{screen.suffix}.xml", text)
            write(folder / f"{name}{screen.suffix}_E.atf", png)
        done.write_text(stamp)
    made += fonts.bitmap(pack, folder, screen)
    return {f"{inside}/{path.name}": path for path in made}


def write_sheets(entries, out):
    """The atlas pages under a name that picture viewers know."""
    for path in entries.values():
        if path.name.endswith("_E.atf") and path.stat().st_size > 500:
            sheet = out / "sheets" / path.name.replace("_E.atf", ".png")
            sheet.parent.mkdir(exist_ok=True)
            sheet.unlink(missing_ok=True)
            os.link(path, sheet)


def build_archives(entries, folder):
    """entries: {archive: {entry name: file}}. True when an archive changed."""
    changed = False
    for name, files in entries.items():
        stamp = digest(sorted((entry, digest(path.read_bytes())) for entry, path in files.items()))
        mark = folder / f".{name}.stamp"
        if not (mark.exists() and mark.read_text() == stamp and (folder / f"{name}.zip").exists()):
            write_zip(folder / f"{name}.zip", files)
            mark.write_text(stamp)
            changed = True
    return changed


def build_shipped(drawn, install, out, pool):
    """Pictures, particles, movies and meshes that lie in the install folder as they are."""
    import movies
    import pictures
    painted = [picture for picture in drawn if picture.pack in SHIPPED and picture.svg]
    files = pictures.render_all(painted, 1, out / "cache", pool)
    record = out / "work" / "embeds.json"    # {file below `install`: the rendered picture that it holds}
    before = json.loads(record.read_text()) if record.exists() else {}
    folders = {SHIPPED[picture.pack] for picture in drawn if picture.pack in SHIPPED}
    now = {file: name for file, name in before.items() if str(Path(file).parent) not in folders}
    for picture in drawn:
        if "frames" in picture.extra:
            folder = install / "commons" / PACKS[picture.pack][1]
            write(folder / picture.name, movies.packed(picture.extra["frames"]))
        elif "text" in picture.extra:
            file = f"{SHIPPED[picture.pack]}/{picture.name}"
            now[file] = picture.name
            write(install / file, picture.extra["text"])
        elif picture.pack in SHIPPED:
            file = f"{SHIPPED[picture.pack]}/{picture.name}.png"
            path = install / file
            now[file] = files[picture.name].name
            if before.get(file) != now[file] or not path.exists():
                write(path, whole(files[picture.name]))
            if "settings" in picture.extra:
                values = " ".join(f"{name}={quoteattr(str(value))}" for name, value in picture.extra["settings"].items())
                write(path.with_suffix(".pex"), f"<particles {values}/>\n")
    for file in set(before) - set(now):    # no longer drawn
        (install / file).unlink(missing_ok=True)
        (install / file).with_suffix(".pex").unlink(missing_ok=True)
    write(record, json.dumps(now, indent=1))


def whole(source):
    """A rendered picture with its clear margins, as PNG."""
    import atlas
    import numpy
    import pictures
    left, top, width, height, part = pictures.load(source)
    pixels = numpy.zeros((height, width, 4), numpy.uint8)
    pixels[top:top + part.shape[0], left:left + part.shape[1]] = part
    return atlas.png(pixels)


def build_pictures(arguments, out):
    import pictures
    with Pool(CORES) as pool:
        render_and_pack(arguments, out, pool, pictures)
    for path in (out / "cache").iterdir():    # drawings change often; what is still in use is soon rendered again
        if time.time() - path.stat().st_mtime > 14 * 86400:
            path.unlink()


def render_and_pack(arguments, out, pool, pictures):
    folders = [name for name in (*PACKS, *SHIPPED) if arguments.only in (None, name)]
    drawn = pictures.drawings(folders)
    build_shipped(drawn, out / "install", out, pool)
    still = [picture for picture in drawn if "frames" not in picture.extra]
    changed = False
    for name in arguments.screen:
        screen = SCREENS[name]
        archives = {}
        for pack in PACKS:
            if pack in folders:
                entries = build_atlases(pack, [picture for picture in still if picture.pack == pack], screen, out, pool)
                write_sheets(entries, out)
                archives.setdefault(PACKS[pack][0], {}).update(entries)
        if arguments.only is None:
            changed |= build_archives(archives, out / "static" / GAME / screen.folder)
            for archive, entries in archives.items():
                write_needs(out, archive, entries)
    version = out / "static" / GAME / "version.txt"
    if changed or not version.exists():
        # a running game fetches its content again when this number has grown: minutes, so every build agrees
        write(version, f"{int(time.time()) // 60}\n")


def build_fonts(arguments, out):
    """The faces that ship with the program; only when their table or their making changed."""
    stamp = digest(*((path).read_bytes() for path in (ASSETS / "fonts.tsv", TOOLS / "fonts.py", TOOLS / "lettering.py")))
    mark = out / "work" / "fonts.stamp"
    if not (mark.exists() and mark.read_text() == stamp):
        import fonts
        with Pool(CORES) as pool:
            fonts.device(out / "install" / "embeds" / "fonts", pool)
        write(mark, stamp)


def build_sounds(arguments, out):
    """The sounds have a build step of their own."""
    if importlib.util.find_spec("sounds"):
        import sounds
        sounds.build(out, only_changed=True)


def build_texts(arguments, out):
    import texts
    texts.build(out)


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("--out", type=Path, default=Path("build/content"))
    parser.add_argument("--screen", choices=SCREENS, action="append", help="may be given more than once")
    parser.add_argument("--only", metavar="NAME", help="a folder of assets/, `fonts` or `sounds`; writes no archives")
    arguments = parser.parse_args()
    arguments.screen = arguments.screen or list(USUAL)
    out = arguments.out.resolve()
    out.mkdir(parents=True, exist_ok=True)
    lock = open(out / "lock", "w")
    fcntl.flock(lock, fcntl.LOCK_EX)    # builds of two presets may come at once
    stamp = sources_stamp((arguments.screen, arguments.only))
    mark = out / "-".join(["stamp", *sorted(arguments.screen), *filter(None, [arguments.only])])
    if mark.exists() and mark.read_text() == stamp:
        return
    begun = time.monotonic()
    mark.unlink(missing_ok=True)
    wanted = {"fonts": build_fonts, "sounds": build_sounds, "texts": build_texts}.get(arguments.only, build_pictures)
    steps = [build_sounds, build_fonts, build_texts, build_pictures] if arguments.only is None else [wanted]
    running = [Process(target=step, args=(arguments, out)) for step in steps]
    for process in running:
        process.start()
    for process in running:
        process.join()
    if any(process.exitcode for process in running):
        sys.exit(1)
    mark.write_text(stamp)
    print(f"content: {time.monotonic() - begun:.1f} s")


if __name__ == "__main__":
    main()
