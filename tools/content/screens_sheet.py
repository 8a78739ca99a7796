#!/usr/bin/python3
"""Lays the pictures that the tests have taken of the app's screens on one sheet, each with its name.

    screens_sheet.py build/sanitize/pictures             writes screens.png there
    screens_sheet.py build/sanitize/pictures app_store   only those whose names begin so
"""
import math
import sys
from pathlib import Path

import cairo

WIDTH, CAPTION, GAP = 256, 16, 6


def main():
    folder = Path(sys.argv[1])
    files = sorted(folder.glob(f"{sys.argv[2] if len(sys.argv) > 2 else 'app_'}*.png"))
    if not files:
        sys.exit(f"no pictures of screens in {folder}")
    columns = math.ceil(math.sqrt(len(files) * 2))
    height = WIDTH * 4 // 3
    sheet = cairo.ImageSurface(cairo.FORMAT_RGB24, columns * (WIDTH + GAP),
                               math.ceil(len(files) / columns) * (height + CAPTION + GAP))
    for place, file in enumerate(files):
        picture = cairo.ImageSurface.create_from_png(str(file))
        pen = cairo.Context(sheet)
        pen.translate(place % columns * (WIDTH + GAP), place // columns * (height + CAPTION + GAP))
        pen.set_source_rgb(1, 1, 1)
        pen.set_font_size(12)
        pen.move_to(2, height + CAPTION - 3)
        pen.show_text(file.stem)
        shrink = min(WIDTH / picture.get_width(), height / picture.get_height())
        pen.scale(shrink, shrink)
        pen.set_source_surface(picture)
        pen.paint()
    sheet.write_to_png(str(folder / "screens.png"))


if __name__ == "__main__":
    main()
