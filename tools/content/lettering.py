"""Letters as outlines, from the faces listed in assets/fonts.tsv; nothing depends on installed-font lookup.

A face can be reshaped: `round` softens its corners and `fat` thickens it, both in thousandths of its size. That gives
the game a fat round display face that knows every letter of the clean sans it comes from.
"""
import functools
import logging
from collections import namedtuple
from pathlib import Path

import pyclipper
from fontTools.pens.basePen import BasePen
from fontTools.ttLib import TTFont

TABLE = Path(__file__).resolve().parents[2] / "assets" / "fonts.tsv"
FOLDER = Path("/usr/share/fonts")
FINE = 64    # clipper works on whole numbers: parts of a font unit
logging.getLogger("fontTools").setLevel(logging.ERROR)

Row = namedtuple("Row", "use name file shape size pack characters")


@functools.cache
def table(use):
    """{name: row} of fonts.tsv for one use: `drawing`, `device` or `bitmap`."""
    lines = [line.split("\t") for line in TABLE.read_text().splitlines() if line and not line.startswith("#")]
    rows = [Row(*(line + [""] * 7)[:7]) for line in lines]
    return {row.name: row for row in rows if row.use == use}


class Flat(BasePen):
    """Collects a glyph's contours as polygons."""

    def __init__(self, glyphs):
        super().__init__(glyphs)
        self.contours = []

    def _moveTo(self, point):
        self.contours.append([point])

    def _lineTo(self, point):
        self.contours[-1].append(point)

    def _curveToOne(self, one, two, end):
        start = self._getCurrentPoint()
        for step in range(1, 11):
            t, u = step / 10, 1 - step / 10
            self.contours[-1].append(tuple(u ** 3 * start[i] + 3 * u * u * t * one[i] + 3 * u * t * t * two[i] +
                                           t ** 3 * end[i] for i in (0, 1)))


def offset(polygons, distance):
    """Grown by `distance` (shrunk when negative) with round corners."""
    if not distance:
        return polygons
    clipper = pyclipper.PyclipperOffset(2, FINE * 0.5)
    clipper.AddPaths(polygons, pyclipper.JT_ROUND, pyclipper.ET_CLOSEDPOLYGON)
    return clipper.Execute(distance)


class Face:
    def __init__(self, row):
        self.font = TTFont(FOLDER / row.file, lazy=True)
        shape = {name: float(value) for name, value in (part.split("=") for part in row.shape.split())}
        units = self.font["head"].unitsPerEm
        self.units = units / shape.get("size", 1)     # a nominal size often means smaller letters
        self.glyphs, self.characters = self.font.getGlyphSet(), self.font.getBestCmap()
        self.round, self.fat = (shape.get(name, 0) * units / 1000 for name in ("round", "fat"))
        self.wide = shape.get("wide", 1)

    def name(self, character):
        return self.characters.get(ord(character))

    def advance(self, glyph):
        return self.font["hmtx"][glyph][0] * self.wide + 1.5 * self.fat

    @functools.cache
    def polygons(self, glyph):
        """The contours in font units, reshaped, ready for the non-zero rule."""
        pen = Flat(self.glyphs)
        self.glyphs[glyph].draw(pen)
        exact = [[(round(x * FINE * self.wide), round(y * FINE)) for x, y in contour]
                 for contour in pen.contours if len(contour) > 2]
        if not exact:
            return []
        exact = offset(pyclipper.SimplifyPolygons(exact, pyclipper.PFT_NONZERO), self.fat * FINE)
        soft = self.round * FINE
        exact = offset(offset(exact, soft * 0.2), -soft * 0.2)    # inner corners
        exact = offset(offset(exact, -soft), soft)                # outer corners
        move = 0.75 * self.fat
        return [[(x / FINE + move, y / FINE) for x, y in polygon] for polygon in exact]

    def height(self, character):
        return max(y for polygon in self.polygons(self.name(character)) for _, y in polygon)

    def path(self, glyph, scale, x=0.0, y=0.0):
        """SVG path data, y downwards."""
        return "".join("M" + "L".join(f"{x + px * scale:.2f} {y - py * scale:.2f}" for px, py in polygon) + "Z"
                       for polygon in self.polygons(glyph))


@functools.cache
def face(file, shape):
    return Face(Row("", "", file, shape, "", "", ""))


def face_of(row):
    return face(row.file, row.shape)


@functools.cache
def outline(name, text, size, space=0):
    """(path data, width) of one line in a drawing face; its base line lies at y 0."""
    letters = face_of(table("drawing")[name])
    scale, x, data = size / letters.units, 0.0, ""
    for character in text:
        glyph = letters.name(character)
        if not glyph:
            raise SystemExit(f"the face {name} has no {character!r}")
        data += letters.path(glyph, scale, x)
        x += letters.advance(glyph) * scale + space
    return data, x - space
