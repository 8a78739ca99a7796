"""Fonts: the faces shipped with the program, and pages of ready-made glyphs for numbers that change often."""
import io
import math
from pathlib import Path
from xml.sax.saxutils import quoteattr

from fontTools import subset
from fontTools.pens.ttGlyphPen import TTGlyphPen
from fontTools.ttLib import TTFont

import atlas
import lettering
import pictures
from files import digest, keep_only, write

LATIN = "".join(map(chr, [*range(0x20, 0x7F), *range(0xA0, 0x180)])) + "€₹₽₺₱₡₪₫₩₦₲₸৳–—‘’“”„•…™"
CYRILLIC = "".join(map(chr, range(0x400, 0x460)))
CHARACTERS = {"digits": "0123456789", "latin": LATIN, "chat": LATIN}
GAP = 2


def device(folder, pool):
    """Each face under its family's name; those with a shape of their own are made first."""
    rows = list(lettering.table("device").values())
    made = {(row.file, row.shape): None for row in rows if row.shape}
    for key, data in zip(made, pool.map(reshaped, made)):
        made[key] = data
    files = {}
    for row in rows:
        source = lettering.FOLDER / row.file
        path = folder / f"{row.name}{'.ttf' if row.shape else source.suffix.lower()}"
        files[path] = made.get((row.file, row.shape)) or source.read_bytes()
    for path, data in files.items():
        write(path, data)
    keep_only(folder, files)


def reshaped(key):
    """A TrueType font with the letters of `file` in another shape."""
    file, shape = key
    letters = lettering.face(file, shape)
    font = TTFont(lettering.FOLDER / file, recalcTimestamp=False)
    options = subset.Options(layout_features=["kern", "mark", "ccmp"], hinting=False, notdef_outline=True)
    cutter = subset.Subsetter(options)
    cutter.populate(text=LATIN + CYRILLIC)
    cutter.subset(font)
    for glyph in font.getGlyphOrder():
        pen = TTGlyphPen(None)
        for polygon in letters.polygons(glyph):
            points = [(round(x), round(y)) for x, y in polygon]
            pen.moveTo(points[0])
            for point in points[1:]:
                pen.lineTo(point)
            pen.closePath()
        font["glyf"][glyph] = pen.glyph()
        font["hmtx"][glyph] = (round(letters.advance(glyph)), 0)
    for glyph in font.getGlyphOrder():
        shaped = font["glyf"][glyph]
        shaped.recalcBounds(font["glyf"])
        font["hmtx"][glyph] = (font["hmtx"][glyph][0], getattr(shaped, "xMin", 0))
    names = {1: "Varlo Round", 2: "Regular", 4: "Varlo Round", 6: "VarloRound"}   # a changed face bears another name
    font["name"].names = [name for name in font["name"].names if name.nameID in (0, 13, 14)]
    for number, name in names.items():
        font["name"].setName(name, number, 3, 1, 0x409)
    data = io.BytesIO()
    font.save(data)
    return data.getvalue()


def glyph_page(row, scale, painted):
    """(start of the description, its glyphs, svg, width, height) of one bitmap font. `painted` are the pictures
    that a chat font has as characters."""
    letters = lettering.face_of(row)
    size = float(row.size) * scale
    zoom = size / letters.units
    ascent, descent = letters.font["hhea"].ascent * zoom, -letters.font["hhea"].descent * zoom
    kinds, _, edge = row.characters.partition("+")
    edge = float(edge or 0) * scale        # a dark contour, for numbers on bright ground
    if kinds == "digits":                  # a line is then as high as leaves the digits exactly in its middle
        tall = letters.height("0") * zoom
        ascent, descent = tall * 1.2, tall * 0.2
    line, base = round(ascent + descent), round(ascent)
    boxes = []
    for character in CHARACTERS[kinds]:
        glyph = letters.name(character)
        if not glyph:
            continue
        points = [point for polygon in letters.polygons(glyph) for point in polygon] or [(0, 0)]
        left, right = (f(x for x, _ in points) * zoom for f in (min, max))
        low, high = (f(y for _, y in points) * zoom for f in (min, max))
        x, y = math.floor(left - edge), math.floor(-high - edge)
        width = math.ceil(right + edge) - x if len(points) > 1 else 0
        height = math.ceil(-low + edge * 1.6) - y if len(points) > 1 else 0
        boxes.append((character, glyph, x, y, width, height, round(letters.advance(glyph) * zoom)))
    painted = {chr(picture.extra["glyph"]): picture for picture in painted if kinds == "chat"}
    side, bearing = round(size * 1.25), round(size * 0.06)
    boxes += [(character, None, bearing, -round(size), side, side, side + 2 * bearing) for character in painted]
    area = sum((box[4] + GAP) * (box[5] + GAP) for box in boxes)
    page_width = min(2048, 1 << math.ceil(math.log2(max(math.sqrt(area * 1.15), 64))))
    left = top = GAP
    tallest, text, shapes = 0, [], []
    for character, glyph, x, y, width, height, advance in sorted(boxes, key=lambda box: (-box[5], box[0])):
        if left + width + GAP > page_width:
            left, top, tallest = GAP, top + tallest + GAP, 0
        text.append(f'<char id="{ord(character)}" x="{left}" y="{top}" width="{width}" height="{height}" xoffset="{x}" '
                    f'yoffset="{y + base}" xadvance="{advance}"' + ("/>" if glyph else ' painted="1"/>'))
        if not glyph:
            picture = painted[character]
            shapes.append(f'<g transform="translate({left} {top})scale({side / picture.width})">{picture.svg}</g>')
        elif width:
            if edge:
                shapes.append(f'<path d="{letters.path(glyph, zoom, left - x, top - y + edge * 0.6)}" fill="#10182C" '
                              f'stroke="#10182C" stroke-linejoin="round" stroke-width="{2 * edge:.2f}"/>')
                shapes.append(f'<path d="{letters.path(glyph, zoom, left - x, top - y)}" fill="#10182C" '
                              f'stroke="#10182C" stroke-linejoin="round" stroke-width="{2 * edge:.2f}"/>')
            shapes.append(f'<path d="{letters.path(glyph, zoom, left - x, top - y)}" fill="#fff"/>')
        left, tallest = left + width + GAP, max(tallest, height)
    page_height = top + tallest + GAP
    svg = (f'<svg xmlns="http://www.w3.org/2000/svg" width="{page_width}" height="{page_height}">' +
           "".join(shapes) + "</svg>")
    text.sort(key=lambda entry: int(entry.split('"')[1]))
    head = (f'<font><info face={quoteattr(row.name)} size="{round(size)}"/><common lineHeight="{line}" base="{base}" '
            f'scaleW="{page_width}" scaleH="{page_height}"/>')
    return head, text, svg, page_width, page_height


def bitmap(pack, folder, screen, painted):
    """Writes the bitmap fonts of a pack and gives their files. Each description ends with what it was made from."""
    making = [Path(file).read_bytes() for file in (__file__, lettering.__file__)] + [picture.svg for picture in painted]
    made = []
    for row in lettering.table("bitmap").values():
        if row.pack != pack:
            continue
        stem = f"{row.name}{screen.font_suffix}"
        page, description = folder / f"{stem}_0.png", folder / f"{stem}.fnt"
        stamp = f"<!-- {digest(row, screen.scale, *making)} -->\n"
        if not (page.exists() and description.exists() and description.read_text().endswith(stamp)):
            head, glyphs, svg, width, height = glyph_page(row, screen.scale, painted)
            write(page, atlas.png(pictures.render(svg, width, height)))
            write(description, f'{head}<pages><page id="0" file="{page.name}"/></pages>\n<chars count="{len(glyphs)}">\n' +
                  "\n".join(glyphs) + f"\n</chars></font>\n{stamp}")
        made += [page, description]
    return made
