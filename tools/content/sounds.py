#!/usr/bin/python3
"""Makes all sounds from assets/sounds/: effects, music and voices, each levelled, coded and measured.

    sounds.py --out build/content          what changed, then the table of what was measured
    sounds.py --out build/content 'bet*'   only these

out/work/sounds/ keeps the files, out/sheets/sounds.png and .txt, which only this command draws, show them.
"""
import argparse
import ctypes
import fnmatch
import importlib
import json
import os
import re
import sys
from dataclasses import dataclass
from pathlib import Path

os.environ.update(OPENBLAS_NUM_THREADS="1", OMP_NUM_THREADS="1")  # each sound has a process of its own
TOOLS = Path(__file__).resolve().parent
SOURCES = TOOLS.parents[1] / "assets" / "sounds"
sys.path[:0] = [str(TOOLS), str(SOURCES)]
sys.dont_write_bytecode = True

import numpy as np  # noqa: E402

import loudness  # noqa: E402
import mp3  # noqa: E402
import recipe  # noqa: E402
import sampler  # noqa: E402
import score  # noqa: E402
import sound_sheet  # noqa: E402
import voices  # noqa: E402
from dsp import RATE, count, db, fades, high_pass, limit, place, stereo  # noqa: E402
from files import digest, keep_only, renew, workers, write, write_archive, write_needs  # noqa: E402

ROOM = "zavi"
ROOMS = "rooms"  # the sounds of the app with many rooms: a folder of the sources, and of what ships with it
SHIPPED = "hud"  # the recipes whose sounds lie in the program's own folder; the room's others are fetched
LOUDNESS = {"effect": -18, "voice": -18, "music": -24}  # LUFS
QUALITY = {"effect": 3, "voice": 4, "music": 2}
CEILING = -1.6  # dB; the coder adds a little


@dataclass(frozen=True)
class Job:
    entry: str  # the file's place in its archive or folder, without ".mp3"
    kind: str
    source: Path
    seconds: float
    loop: bool = False
    every: float = 0.0  # heard in a row, this many seconds apart
    louder: float = 0.0

    @property
    def id(self):
        return Path(self.entry).name

    @property
    def loudness(self):
        return LOUDNESS[self.kind] + self.louder


def jobs():
    """Everything that assets/sounds/ holds."""
    def folder_of(path):
        return ROOMS if path.parent.name == ROOMS else ROOM if path.stem == SHIPPED else "_snds"

    found = []
    for path in sorted((SOURCES / "recipes").rglob("[!.]*.py")):
        module = importlib.import_module(".".join(path.relative_to(SOURCES).with_suffix("").parts)).__name__
        found += [Job(f"{folder_of(path)}/{name}", "effect", path, made.seconds, made.loop, made.every, made.louder)
                  for name, made in recipe.RECIPES.items() if made.make.__module__ == module]
    for path in sorted((SOURCES / "music").rglob("[!.]*.score")):
        for name, piece in score.read(path).items():
            kind = "music" if name.startswith("bgm_") or (piece.loop and folder_of(path) == ROOMS) else "effect"
            found.append(Job(f"{folder_of(path)}/{name}", kind, path, piece.seconds, piece.loop, louder=piece.louder))
    return found + [Job(entry, "voice", line.table, 0) for entry, line in voices.lines().items()]


def make(job):
    """The sound before it is levelled, the same in every run."""
    rng = np.random.default_rng(int(digest(job.id), 16) % 2**32)
    if job.kind == "voice":
        return voices.say(job.entry, rng)
    if job.source.suffix == ".score":
        return score.play(score.read(job.source)[job.id], rng)
    return recipe.RECIPES[job.id].play(rng)


def loudness_of(samples, job):
    """As it is heard: a loop in its loop, a tick in its row, a short sound by its loudest moment."""
    if job.loop or job.every:
        canvas = np.zeros((max(count(4), len(samples)), 2))
        step = job.every or len(samples) / RATE
        for turn in range(int(len(canvas) / RATE / step)):
            place(canvas, samples, turn * step)
        return loudness.integrated(canvas, RATE)
    return (loudness.integrated if len(samples) > count(3) else loudness.momentary)(samples, RATE)


def level(samples, job):
    samples = high_pass(stereo(samples), 45, job.loop)
    if not job.loop:
        samples = samples[:count(job.seconds) or None]
        # Music that does not loop is followed by music that does. So its last notes may ring on.
        out = 0.02 if job.kind == "music" else min(0.25, len(samples) / RATE / 12)
        samples = fades(samples, 0.0005, out)
    for _ in range(3):  # what the limiter takes is given back, as far as it goes
        samples = samples * db(job.loudness - loudness_of(samples, job))
        limited = limit(samples, db(CEILING), job.loop)
        if limited is samples:
            break
        samples = limited
    return samples


def measure(samples, job):
    """What the check and the table tell, from the coded file."""
    power = np.abs(np.fft.rfft(samples.mean(axis=1))) ** 2
    f = np.fft.rfftfreq(len(samples), 1 / RATE)
    low, high = (10 * np.log10(power[part].sum() / power.sum() + 1e-9) for part in (f < 80, f > 6000))
    # A click is a sharper bend than any other in the sound. It can be where a loop repeats, or where another
    # sound meets silence.
    bends = np.abs(np.diff(np.concatenate([samples[-2:], samples[:2]]), 2, axis=0)).max()
    seam = bends / np.abs(np.diff(samples, 2, axis=0)).max() if job.loop else 0
    ends = 0 if job.loop else np.abs(samples[[0, -1]]).max()
    return {"kind": job.kind, "seconds": len(samples) / RATE, "loop": job.loop, "aim": job.loudness,
            "lufs": loudness_of(samples, job), "peak": loudness.true_peak(samples, RATE),
            "low": float(low), "high": float(high), "seam": float(seam), "ends": float(ends)}


def keep_memory():
    """Has freed memory used again. Each long signal would else come anew from the system, page by page."""
    trim_threshold, mmap_max = -1, -4
    library = ctypes.CDLL(None)
    library.mallopt(trim_threshold, 1 << 30)
    library.mallopt(mmap_max, 0)


def build_one(order):
    job, path = order
    keep_memory()
    samples = level(make(job), job)
    write(path, mp3.encode(samples, QUALITY[job.kind], job.loop))
    return measure(mp3.decode(path), job)


def build_apart(order):
    """A sound from a process of its own, since the speech program remembers what it said before."""
    with workers(1) as alone:
        return alone.submit(build_one, order).result()


def build(out, names=(), rooms=True):
    """Brings every sound to where the program looks for it. Gives what was measured, by entry."""
    work = Path(out) / "work" / "sounds"
    record = work / "measures.json"
    before = json.loads(record.read_text()) if record.exists() else {}
    tools = [path.read_bytes() for path in (Path(__file__), TOOLS / "mp3.py", TOOLS / "loudness.py",
                                            *sorted(SOURCES.glob("[!.]*.py")))]
    found = {job: digest(job, job.source.read_bytes(), *tools) for job in jobs()}

    def is_due(job):
        if job.entry.startswith(f"{ROOMS}/") and not rooms:
            return False
        if names:
            return any(fnmatch.fnmatch(job.id, name) for name in names)
        return before.get(job.entry, {}).get("stamp") != found[job] or not (work / f"{job.entry}.mp3").exists()

    due = sorted(filter(is_due, found), key=lambda job: -job.seconds)
    made = {}
    if due:
        # The record must not name what is made anew: when this run is broken off, some files are new and others old.
        before = {entry: measures for entry, measures in before.items() if entry not in {job.entry for job in due}}
        write(record, json.dumps(before, indent=1))
        sampler.player()  # opened once, for all processes
        with workers(min(len(os.sched_getaffinity(0)), len(due))) as pool:
            for job, measures in zip(due, pool.map(build_apart, [(job, work / f"{job.entry}.mp3") for job in due])):
                made[job.entry] = {"stamp": found[job], **measures}
    known = {job.entry: made.get(job.entry) or before[job.entry] for job in found
             if job.entry in made or job.entry in before}
    lay_out(Path(out), work, known)
    if known != before:
        write(record, json.dumps(known, indent=1))
    return known


def lay_out(out, work, known):
    """Shipped sounds go into the program's folder, the others into the archives that it fetches."""
    archives, shipped, served = {}, {}, out / "static" / "mobile" / "commons" / ROOM
    for entry in known:
        folder, file = entry.split("/")[0], work / f"{entry}.mp3"
        if folder in (ROOM, ROOMS):
            shipped[out / "install" / "sounds" / f"{entry}.mp3"] = file
        else:
            archives.setdefault(served / f"{folder}.zip", {})[f"{entry}.mp3"] = file
    for path, file in shipped.items():
        write(path, file.read_bytes())
    changed = False
    for path, entries in archives.items():
        write_needs(out, f"{ROOM}/{path.stem}", entries)
        served_before = path.exists()    # nobody has downloaded a new one
        changed |= write_archive(path, entries) and served_before
    if changed:    # both programs play them
        for version in (out / "static").rglob("version.txt"):
            renew(version)
    keep_only(out / "install" / "sounds", shipped)
    keep_only(served, archives)


def faults(measures):
    """What a listener would stumble over."""
    found = []
    if abs(measures["lufs"] - measures["aim"]) > 1:
        found.append(f"{measures['lufs']:.1f} LUFS, should be {measures['aim']:.0f}")
    if measures["peak"] > -1:
        found.append(f"peaks at {measures['peak']:.1f} dB")
    if measures["high"] > -15:
        found.append("hisses")
    if measures["seam"] > 0.5:
        found.append("its loop clicks")
    if measures["ends"] > 0.03:
        found.append("clicks at an end")
    return found


def problem(need, out):
    """What is wrong with a line of assets/needed.tsv, or None."""
    record = out / "work" / "sounds" / "measures.json"
    known = json.loads(record.read_text()) if record.exists() else {}
    entry = next((entry for entry in (need.name, f"_snds/{need.name}", f"{ROOM}/{need.name}") if entry in known), None)
    if not entry:
        return "missing"
    measures, asked = known[entry], float(need.size.rstrip("s"))
    wrong = faults(measures)
    # The length of speech cannot be set exactly, so it has a wider limit.
    if abs(measures["seconds"] - asked) > asked * (0.35 if measures["kind"] == "voice" else 0.1):
        wrong.append(f"lasts {measures['seconds']:.2f} s, should be {asked}")
    if measures["loop"] != bool(re.search(r"\bloops\b", need.depicts)):
        wrong.append("should loop" if not measures["loop"] else "should not loop")
    return ", ".join(wrong) or None


def table(known):
    lines = [f"{'sound':34}{'seconds':>8}{'LUFS':>7}{'peak':>7}{'<80 Hz':>8}{'>6 kHz':>8}{'seam':>6}"]
    for entry, m in known.items():
        seam = f"{m['seam']:6.2f}" if m["loop"] else " " * 6
        lines.append(f"{entry:34}{m['seconds']:8.2f}{m['lufs']:7.1f}{m['peak']:7.1f}{m['low']:8.1f}{m['high']:8.1f}"
                     f"{seam}  {', '.join(faults(m))}".rstrip())
    return "\n".join(lines) + "\n"


def show(folder, work, known):
    write(folder / "sounds.txt", table(known))
    cells = [(f"{entry}   {m['seconds']:.2f} s   {m['lufs']:.1f} LUFS", mp3.decode(work / f"{entry}.mp3"), RATE,
              bool(faults(m))) for entry, m in known.items()]
    sound_sheet.sheet(folder / "sounds.png", cells)


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("--out", type=Path, default=Path("build/content"))
    parser.add_argument("names", nargs="*", help="only these, anew")
    arguments = parser.parse_args()
    known = build(arguments.out, names=arguments.names)
    show(arguments.out / "sheets", arguments.out / "work" / "sounds", known)
    shown = {entry: m for entry, m in known.items()
             if not arguments.names or any(fnmatch.fnmatch(Path(entry).name, name) for name in arguments.names)}
    print(table(shown), end="")
    sys.exit(any(map(faults, shown.values())))


if __name__ == "__main__":
    main()
