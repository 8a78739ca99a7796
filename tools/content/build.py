#!/usr/bin/python3
"""Makes all content from assets/: what the static host serves, and the files that ship with the program.

    build.py --out build/content                 everything that changed
    build.py --out build/content --screen 1x2    only for one screen class
    build.py --out build/content --rooms         for the app with many rooms
    build.py --out build/content --only zavi     only one folder of assets/ (or `fonts`)

out/static/   served by the static host      out/install/  the program's read-only folder
out/sheets/   atlas pages to look at         out/cache/    rendered pictures, safe to delete
"""
import argparse
import errno
import fcntl
import json
import os
import shutil
import signal
import sys
import time
from concurrent.futures.process import BrokenProcessPool
from multiprocessing import Process
from pathlib import Path
from xml.sax.saxutils import quoteattr

TOOLS = Path(__file__).resolve().parent
sys.path.insert(0, str(TOOLS))
sys.dont_write_bytecode = True

from files import digest, end_with, renew, workers, write, write_archive, write_needs  # noqa: E402
from packs import ROOMS, SERVED, SHIPPED, SINGLES, TOGETHER, pack_of  # noqa: E402
from screens import SCREENS, USUAL  # noqa: E402

ASSETS = TOOLS.parents[1] / "assets"
CORES = max(len(os.sched_getaffinity(0)), 1)


def sources_stamp():
    """Changes whenever a source or a tool changes; costs a few milliseconds."""
    state = []
    for root in (ASSETS, TOOLS):
        for folder, folders, names in os.walk(root):
            folders[:] = sorted(name for name in folders if name != "__pycache__")
            for name in sorted(name for name in names if not name.startswith(".")):  # an editor's are no sources
                info = os.stat(os.path.join(folder, name))
                state.append((folder, name, info.st_mtime_ns, info.st_size))
    return digest(*state)


def build_atlases(pack, drawn, glyphs, screen, work, out, pool):
    """Renders and packs the pictures of one pack for one screen class; gives {entry name: file}."""
    import atlas
    import fonts
    import pictures
    names = pack.atlases
    folder = work / screen.folder / pack.folders[0].removeprefix("rooms/").replace("/", "_")
    folder.mkdir(parents=True, exist_ok=True)
    files = pictures.render_all(drawn, screen.scale, out / "cache", pool)
    densities = {picture.name: pictures.sharpness(picture, screen.scale) / screen.scale for picture in drawn}
    together = sorted(picture.name for picture in drawn if picture.source in TOGETHER.get(picture.pack, ()))
    stamp = digest(sorted((name, path.name, densities[name]) for name, path in files.items()), together,
                   (TOOLS / "atlas.py").read_bytes())
    done = folder / f"{names[0]}.stamp"    # two packs may share a folder
    made = [folder / f"{name}{screen.suffix}{end}" for name in names for end in (".xml", "_E.atf")]
    if not (done.exists() and done.read_text() == stamp and all(path.exists() for path in made)):
        pages = atlas.pack(files, densities, names, together)
        for name, png, (_, text) in zip(names, pool.map(atlas.png, [page for page, _ in pages]), pages):
            write(folder / f"{name}{screen.suffix}.xml", text)
            write(folder / f"{name}{screen.suffix}_E.atf", png)
        done.write_text(stamp)
    made += fonts.bitmap(pack.fonts, folder, screen, glyphs)
    return {f"{pack.inside}/{path.name}": path for path in made}


def write_sheets(entries, folder):
    """The atlas pages under a name that picture viewers know."""
    for path in entries.values():
        if path.name.endswith("_E.atf") and path.stat().st_size > 500:
            sheet = folder / path.name.replace("_E.atf", ".png")
            folder.mkdir(parents=True, exist_ok=True)
            sheet.unlink(missing_ok=True)
            os.link(path, sheet)


def place_of(picture):
    """Where below `out` a thing lies that is in no atlas; None for the others."""
    if picture.pack.startswith(SERVED):
        return f"static/commons/{picture.name}"
    if "frames" in picture.extra:
        return f"install/commons/_base/{'singles' if picture.pack == 'singles' else 'commons'}/{picture.name}"
    if picture.extra.get("alone"):
        return f"install/commons/_base/commons/{picture.name}.png"
    folder = SHIPPED.get("particles" if "settings" in picture.extra else picture.pack)
    return folder and f"install/{folder}/{picture.name}{'.png' if picture.svg else ''}"


def build_files(drawn, record, out, pool):
    """Pictures, particles, movies and meshes that are files of their own. `record` lists them, each with the
    rendered picture that it holds; without one, what is no longer drawn stays."""
    import movies
    import pictures
    placed = {place_of(picture): picture for picture in drawn if place_of(picture)}
    files = pictures.render_all([picture for picture in placed.values() if picture.svg], 1, out / "cache", pool)
    before = json.loads(record.read_text()) if record and record.exists() else {}
    now = {file: files[picture.name].name if picture.svg else "" for file, picture in placed.items()}
    for file, picture in placed.items():
        path = out / file
        if "frames" in picture.extra:
            write(path, movies.packed(picture.extra["frames"]))
        elif "text" in picture.extra:
            write(path, picture.extra["text"])
        elif before.get(file) != now[file] or not path.exists():
            write(path, whole(files[picture.name], path.suffix))
        if "settings" in picture.extra:
            values = " ".join(f"{name}={quoteattr(str(value))}" for name, value in picture.extra["settings"].items())
            write(path.with_suffix(".pex"), f"<particles {values}/>\n")
    for file in set(before) - set(now):    # no longer drawn
        (out / file).unlink(missing_ok=True)
        (out / file).with_suffix(".pex").unlink(missing_ok=True)
    if record:
        write(record, json.dumps(now, indent=1))


def whole(source, ending):
    """A rendered picture with its clear margins, as PNG or JPEG."""
    import atlas
    import numpy
    import pictures
    left, top, width, height, part = pictures.load(source)
    pixels = numpy.zeros((height, width, 4), numpy.uint8)
    pixels[top:top + part.shape[0], left:left + part.shape[1]] = part
    return pictures.jpeg(pixels) if ending == ".jpg" else atlas.png(pixels)


def build_pictures(arguments, out):
    with workers(CORES) as pool:
        render_and_pack(arguments, out, pool)
    for path in (out / "cache").iterdir():    # drawings change often; what is still in use is soon rendered again
        if time.time() - path.stat().st_mtime > 14 * 86400:
            path.unlink()


def render_and_pack(arguments, out, pool):
    import pictures
    tree = ROOMS if arguments.rooms else SINGLES
    work, served = out / "work" / tree.own, out / "static" / tree.served
    others = "singles" if arguments.rooms else "rooms"
    folders = [name for name in pictures.folders() if name != others and arguments.only in (None, name)]
    drawn = pictures.drawings(folders, out / "cache", pool)
    build_files(drawn, None if arguments.only else work / "files.json", out, pool)
    packed = {pack: [] for pack in tree.packs if pack.folders[0].split("/")[0] in folders}
    for picture in drawn:
        if not place_of(picture):
            pack = pack_of(tree, picture.pack)
            if not pack:
                raise SystemExit(f"assets/{picture.pack}/ belongs to no pack of tools/content/packs.py")
            packed[pack].append(picture)
    glyphs = [picture for picture in drawn if "glyph" in picture.extra]
    changed = False
    for name in arguments.screen:
        screen = SCREENS[name]
        archives = {}
        for pack, own in packed.items():
            entries = build_atlases(pack, own, glyphs, screen, work, out, pool)
            write_sheets(entries, out / "sheets" / tree.own)
            archives.setdefault(pack.archive, {}).update(entries)
        if arguments.only is None:
            for archive, entries in archives.items():
                path = served / screen.folder / f"{archive}.zip"
                known = path.exists()    # nobody has downloaded a new one
                changed |= write_archive(path, entries) and known
                write_needs(out, Path(tree.own, archive), entries)
    version = served / "version.txt"
    if changed or not version.exists():
        renew(version)


def build_fonts(arguments, out):
    """The faces that ship with the program; only when their table or their making changed."""
    stamp = digest(*(path.read_bytes() for path in (ASSETS / "fonts.tsv", TOOLS / "fonts.py", TOOLS / "lettering.py")))
    mark = out / "work" / "fonts.stamp"
    if not (mark.exists() and mark.read_text() == stamp):
        import fonts
        with workers(CORES) as pool:
            fonts.device(out / "install" / "embeds" / "fonts", pool)
        write(mark, stamp)


def build_sounds(arguments, out):
    import sounds
    sounds.build(out, rooms=arguments.rooms)


def build_texts(arguments, out):
    import texts
    texts.build(out)


def run(step, parent, arguments, out):
    end_with(parent)
    try:
        step(arguments, out)
    except BrokenProcessPool:
        sys.exit("content: a process of the build was killed, perhaps because memory ran out")
    except OSError as error:
        if error.errno != errno.ENOSPC:
            raise
        sys.exit(errno.ENOSPC)


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("--out", type=Path, default=Path("build/content"))
    parser.add_argument("--screen", choices=SCREENS, action="append", help="may be given more than once")
    parser.add_argument("--rooms", action="store_true", help="for the app with many rooms, not the one with one")
    parser.add_argument("--only", metavar="NAME", choices=sorted(path.name for path in ASSETS.iterdir() if path.is_dir()) +
                        ["fonts"], help="a folder of assets/, or `fonts`; writes no archives")
    arguments = parser.parse_args()
    signal.signal(signal.SIGINT, signal.SIG_DFL)    # Ctrl+C ends all workers without a word
    end_with(os.getppid())    # that is the game when it needs pictures, and the player may close it
    arguments.screen = arguments.screen or list(USUAL)
    out = arguments.out.resolve()
    out.mkdir(parents=True, exist_ok=True)
    lock = open(out / "lock", "w")
    fcntl.flock(lock, fcntl.LOCK_EX)    # builds of two presets may come at once
    stamp = sources_stamp()
    made = out / "install" / "made"    # the program looks there for the pictures that it needs
    made.mkdir(parents=True, exist_ok=True)
    # What was made of other sources is overwritten now. If those sources come back, it is made again.
    for mark in made.iterdir():
        if mark.read_text() != stamp:
            mark.unlink()
    marks = {name: made / "-".join(["rooms" if arguments.rooms else "singles", name, *filter(None, [arguments.only])])
             for name in arguments.screen}
    arguments.screen = [name for name, mark in marks.items() if not mark.exists()]
    if not arguments.screen:
        return
    if sys.stdout.isatty():    # where a person has started it, and not the build of the program
        print("Making pictures, sounds and texts. The first time, this takes about half a minute.", flush=True)
    begun = time.monotonic()
    wanted = {"fonts": build_fonts, "sounds": build_sounds, "texts": build_texts}.get(arguments.only, build_pictures)
    steps = [build_sounds, build_fonts, build_texts, build_pictures] if arguments.only is None else [wanted]
    running = [Process(target=run, args=(step, os.getpid(), arguments, out)) for step in steps]
    for process in running:
        process.start()
    for process in running:
        process.join()
    if any(process.exitcode == errno.ENOSPC for process in running):
        shutil.rmtree(out / "cache", ignore_errors=True)    # else the game would find no space for the player's coins
        sys.exit("content: the disk is full")
    if any(process.exitcode for process in running):
        sys.exit(1)
    for name in arguments.screen:
        marks[name].write_text(stamp)
    print(f"content: {time.monotonic() - begun:.1f} s")


if __name__ == "__main__":
    main()
