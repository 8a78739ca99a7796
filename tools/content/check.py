#!/usr/bin/python3
"""Says which lines of assets/needed.tsv the built content lacks, or has in another size, and which sounds of the
app with many rooms are too loud, too soft, hiss or click.

    check.py --out build/content [--kind texture]
"""
import argparse
import json
import re
import sys
import zipfile
from collections import namedtuple
from pathlib import Path
from xml.etree import ElementTree

import sounds
from packs import SINGLES
from screens import SCREENS

NEEDED = Path(__file__).resolve().parents[2] / "assets" / "needed.tsv"
Need = namedtuple("Need", "kind pack name size depicts")


def needs():
    lines = [line.split("\t") for line in NEEDED.read_text().splitlines() if not line.startswith("#")]
    return [Need(*line) for line in lines]


def regions(archives):
    """{picture: its full size} at scale 1, and the names of all files."""
    sizes, files = {}, set()
    for path in archives:
        with zipfile.ZipFile(path) as archive:
            files.update(archive.namelist())
            for name in archive.namelist():
                if name.endswith("_M1.xml"):
                    for region in ElementTree.fromstring(archive.read(name)):
                        get = region.attrib.get
                        sizes[get("name")] = f"{get('fw', get('w'))}x{get('fh', get('h'))}"
    return sizes, files


def frame_names(name):
    """Frames are written name[0001..0012]."""
    parts = re.fullmatch(r"(.*)\[(\d+)\.\.(\d+)\]", name)
    if not parts:
        return [name]
    return [f"{parts[1]}{number:0{len(parts[2])}}" for number in range(int(parts[2]), int(parts[3]) + 1)]


def problem(need, sizes, files, install):
    """What is wrong with this line, or None."""
    if need.kind == "texture" and need.pack == "splash":
        return None if (install / "embeds/splash" / f"{need.name}.png").exists() else "missing"
    if need.kind in ("texture", "frames"):
        for name in frame_names(need.name):
            if name not in sizes:
                return "missing" if name == need.name else f"missing from {name} on"
            if sizes[name] != need.size:
                return f"is {sizes[name]}, should be {need.size}"
        return None
    if need.kind == "bitmapfont":
        plain = re.sub(r"[^0-9A-Za-z]", "", need.name)
        found = any(re.sub(r"[^0-9A-Za-z]", "", Path(file).name).startswith(f"{plain}M1") for file in files)
    elif need.kind == "devicefont":
        found = any((install / "embeds/fonts").glob(f"{need.name}.?tf"))
    elif need.kind == "particle2d":
        found = all((install / "embeds/particles" / f"{need.name}.{end}").exists() for end in ("pex", "png"))
    elif need.kind == "particle3d":
        found = (install / "embeds/scene3d" / f"{need.name}.xml").exists()
    elif need.kind == "movie":
        found = any((install / "commons/_base").glob(f"*/{need.name}"))
    elif need.kind in ("sound", "music", "voice"):
        return sounds.problem(need, install.parent)
    else:
        return f"nobody checks a {need.kind}"
    return None if found else "missing"


def rooms_sounds(out):
    """{entry: its faults} for the app with many rooms, whose sounds no list names."""
    known = json.loads((out / "work/sounds/measures.json").read_text())
    return {job.entry: sounds.faults(known[job.entry]) if job.entry in known else ["missing"]
            for job in sounds.jobs() if job.entry.startswith(f"{sounds.ROOMS}/")}


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("--out", type=Path, default=Path("build/content"))
    parser.add_argument("--kind", help="only this kind")
    arguments = parser.parse_args()
    static = arguments.out / "static"
    pictures = static / SINGLES.served / SCREENS["1x1"].folder
    sizes, files = regions([*pictures.glob("*.zip"), *(static / "mobile" / "commons").rglob("*.zip")])
    lines = [need for need in needs() if arguments.kind in (None, need.kind)]
    wrong = [(need, text) for need in lines if (text := problem(need, sizes, files, arguments.out / "install"))]
    for need, text in wrong:
        print(f"{need.kind} {need.pack}/{need.name}: {text}")
    print(f"{len(lines) - len(wrong)} of {len(lines)} are there")
    heard = rooms_sounds(arguments.out) if arguments.kind in (None, "sound") else {}
    faulty = {entry: faults for entry, faults in heard.items() if faults}
    for entry, faults in faulty.items():
        print(f"sound {entry}: {', '.join(faults)}")
    print(f"{len(heard) - len(faulty)} of {len(heard)} sounds of the many rooms are clean")
    sys.exit(bool(wrong or faulty))


if __name__ == "__main__":
    main()
