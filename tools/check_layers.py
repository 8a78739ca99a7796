#!/usr/bin/python3
"""Refuses an include that runs upwards. The build runs it; ARCHITECTURE.md says what lives in each layer."""
import graphlib
import re
import sys
from pathlib import Path

SOURCES = Path(__file__).resolve().parents[1] / "src"

# From the lowest layer to the highest. Folders in one layer must not include each other. /* stands for the
# folders of single features: those may include each other, but not in a circle.
LAYERS = [
    "platform", "qorbin", "engine", "domain", "view", "mob",
    "varlo", "varlo/texts", "varlo/games", "varlo/navigation",
    "varlo/features/*",
    "varlo/assets", "varlo/sounds", "varlo/components",
    "varlo/hud/*",
    "varlo/zavi/rules", "varlo/zavi/session", "varlo/zavi/common", "varlo/zavi/board varlo/zavi/kart",
    "varlo/zavi/screen/*", "varlo/zavi/screen", "varlo/zavi/play",
    "varlo/shell", "varlo/singles varlo/rooms",
    "app",
]
LEVELS = {folder: level for level, layer in enumerate(LAYERS) for folder in layer.split()}


def home(file):
    """The folder of LAYERS in which a file lies, and its level."""
    for folder in file.parents:
        for name in (f"{folder.parent}/*", str(folder)):
            if name in LEVELS and (name != "varlo" or folder == file.parent):
                return str(folder), LEVELS[name], name.endswith("*")
    sys.exit(f"src/{file}: its folder has no layer in tools/check_layers.py")


def main():
    faults, features = [], {}
    # an editor keeps hidden files beside the ones that are open
    for path in sorted(SOURCES.rglob("[!.]*.[hc]*")):
        file = path.relative_to(SOURCES)
        folder, level, is_feature = home(file)
        for line, text in enumerate(path.read_text().splitlines(), 1):
            found = re.match(r'#include "(.+)"', text)
            if not found or not (SOURCES / found[1]).exists():
                continue
            other, other_level, _ = home(Path(found[1]))
            if other == folder or other_level < level:
                continue
            if other_level == level and is_feature:
                features.setdefault(folder, set()).add(other)
            else:
                faults.append(f"src/{file}:{line}: error: {folder}/ may not include {found[1]}")
    try:
        graphlib.TopologicalSorter(features).prepare()
    except graphlib.CycleError as circle:
        faults.append("error: these folders include each other: " + ", ".join(circle.args[1][1:]))
    if faults:
        sys.exit("\n".join(faults))


if __name__ == "__main__":
    main()
