#!/usr/bin/python3
"""Shows drawings as they are now, without building anything, as one picture:

    look.py 'bt*' 'ex*ball'                      by name
    look.py zavi/play.py --scale 2 --on '#6EC6F0'   all of one file, larger, on another ground
"""
import argparse
import fnmatch
import sys
from pathlib import Path

sys.path.insert(0, str(Path(__file__).resolve().parent))
sys.dont_write_bytecode = True

import pictures  # noqa: E402
from pictures import Rsvg, cairo  # noqa: E402


def wanted(patterns):
    for pattern in patterns:
        if pattern.endswith(".py"):
            yield from pictures.read(pictures.ASSETS / pattern)
        else:
            for folder in pictures.folders():
                yield from (one for one in pictures.drawings([folder]) if fnmatch.fnmatch(one.name, pattern))


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("patterns", nargs="+")
    parser.add_argument("--out", default="build/look.png")
    parser.add_argument("--scale", type=float, default=1)
    parser.add_argument("--width", type=int, default=1500)
    parser.add_argument("--on", default="#7FA9C4", help="colour of the ground")
    arguments = parser.parse_args()
    places, x, y, tallest = [], 8, 8, 0
    for picture in (picture for picture in wanted(arguments.patterns) if picture.svg):
        width, height = picture.width * arguments.scale, picture.height * arguments.scale
        if x + width > arguments.width and x > 8:
            x, y, tallest = 8, y + tallest + 22, 0
        places.append((picture, x, y, width, height))
        x, tallest = x + max(width, len(picture.name) * 5.5) + 10, max(tallest, height)
    surface = cairo.ImageSurface(cairo.FORMAT_RGB24, arguments.width, int(y + tallest + 24))
    context = cairo.Context(surface)
    context.set_source_rgb(*(int(arguments.on[i:i + 2], 16) / 255 for i in (1, 3, 5)))
    context.paint()
    for picture, x, y, width, height in places:
        area = Rsvg.Rectangle()
        area.x, area.y, area.width, area.height = x, y, width, height
        context.save()
        context.rectangle(x, y, width, height)
        context.clip()
        Rsvg.Handle.new_from_data(picture.svg.encode()).render_document(context, area)
        context.restore()
        context.set_source_rgb(0, 0, 0)
        context.set_font_size(9)
        context.move_to(x, y + height + 11)
        context.show_text(picture.name)
    Path(arguments.out).parent.mkdir(parents=True, exist_ok=True)
    surface.write_to_png(arguments.out)


if __name__ == "__main__":
    main()
