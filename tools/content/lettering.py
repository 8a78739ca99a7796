"""Letters as outlines, from the faces listed in assets/fonts.tsv; nothing depends on installed-font lookup."""
import functools
from collections import namedtuple
from pathlib import Path

from fontTools.pens.svgPathPen import SVGPathPen
from fontTools.pens.transformPen import TransformPen
from fontTools.ttLib import TTFont

TABLE = Path(__file__).resolve().parents[2] / "assets" / "fonts.tsv"
FOLDER = Path("/usr/share/fonts")


Row = namedtuple("Row", "use name file size pack characters")


@functools.cache
def table(use):
    """The rows of fonts.tsv for one use: `drawing`, `device` or `bitmap`."""
    lines = [line.split("\t") for line in TABLE.read_text().splitlines() if line and not line.startswith("#")]
    rows = [Row(*(line + [""] * 6)[:6]) for line in lines]
    return {row.name: row for row in rows if row.use == use}


@functools.cache
def open_face(file):
    font = TTFont(FOLDER / file, lazy=True)
    return font, font.getGlyphSet(), font.getBestCmap(), font["head"].unitsPerEm


@functools.cache
def outline(name, text, size, space=0):
    """(path data, width) of one line in a drawing face; its base line lies at y 0."""
    font, glyphs, characters, units = open_face(table("drawing")[name].file)
    scale, x = size / units, 0.0
    pen = SVGPathPen(glyphs, ntos=lambda value: f"{value:.2f}".rstrip("0").rstrip("."))
    for character in text:
        if ord(character) not in characters:
            raise SystemExit(f"the face {name} has no {character!r}")
        code = characters[ord(character)]
        glyphs[code].draw(TransformPen(pen, (scale, 0, 0, -scale, x, 0)))
        x += font["hmtx"][code][0] * scale + space
    return pen.getCommands(), x - space
