"""Fonts: the faces shipped with the program, and pages of ready-made glyphs for numbers that change often."""
import math
from xml.sax.saxutils import quoteattr

from fontTools.pens.boundsPen import BoundsPen
from fontTools.pens.svgPathPen import SVGPathPen

import atlas
import lettering
import pictures
from files import digest, write

LATIN = "".join(map(chr, [*range(0x20, 0x7F), *range(0xA0, 0x180)])) + "€₹₽₺₱₡₪₫₩₦₲₸–—‘’“”„•…"
CHARACTERS = {"digits": "0123456789", "latin": LATIN}
GAP = 2


def device(folder):
    """Copies each face to its family's name."""
    for row in lettering.table("device").values():
        source = lettering.FOLDER / row.file
        write(folder / f"{row.name}{source.suffix.lower()}", source.read_bytes())


def glyph_page(row, scale):
    """(fnt text, svg, width, height) of one bitmap font."""
    font, glyphs, characters, units = lettering.open_face(row.file)
    size = float(row.size) * scale
    zoom = size / units
    ascent, descent = font["hhea"].ascent * zoom, -font["hhea"].descent * zoom
    line, base = round(ascent + descent), round(ascent)
    kinds, _, edge = row.characters.partition("+")
    edge = float(edge or 0) * scale        # a dark contour, for numbers on bright ground
    boxes = []
    for character in CHARACTERS[kinds]:
        name = characters.get(ord(character))
        if not name:
            continue
        bounds = BoundsPen(glyphs)
        glyphs[name].draw(bounds)
        left, low, right, high = (value * zoom for value in bounds.bounds or (0, 0, 0, 0))
        x, y = math.floor(left - edge), math.floor(-high - edge)
        width = math.ceil(right + edge) - x if bounds.bounds else 0
        height = math.ceil(-low + edge * 1.6) - y if bounds.bounds else 0
        boxes.append((character, name, x, y, width, height, round(font["hmtx"][name][0] * zoom)))
    area = sum((box[4] + GAP) * (box[5] + GAP) for box in boxes)
    page_width = min(2048, 1 << math.ceil(math.log2(max(math.sqrt(area * 1.15), 64))))
    left = top = GAP
    tallest, text, shapes = 0, [], []
    for character, name, x, y, width, height, advance in sorted(boxes, key=lambda box: (-box[5], box[0])):
        if left + width + GAP > page_width:
            left, top, tallest = GAP, top + tallest + GAP, 0
        text.append(f'<char id="{ord(character)}" x="{left}" y="{top}" width="{width}" height="{height}" xoffset="{x}" '
                    f'yoffset="{y + base}" xadvance="{advance}"/>')
        if width:
            pen = SVGPathPen(glyphs)
            glyphs[name].draw(pen)
            place = f'transform="translate({left - x} {top - y}) scale({zoom:.6f} {-zoom:.6f})"'
            if edge:
                shapes.append(f'<path d="{pen.getCommands()}" {place} fill="#10182C" stroke="#10182C" '
                              f'stroke-linejoin="round" stroke-width="{2 * edge / zoom:.1f}"/>')
            shapes.append(f'<path d="{pen.getCommands()}" {place} fill="#fff"/>')
        left, tallest = left + width + GAP, max(tallest, height)
    page_height = top + tallest + GAP
    svg = (f'<svg xmlns="http://www.w3.org/2000/svg" width="{page_width}" height="{page_height}">' +
           "".join(shapes) + "</svg>")
    text.sort(key=lambda entry: int(entry.split('"')[1]))
    head = (f'<font><info face={quoteattr(row.name)} size="{round(size)}"/><common lineHeight="{line}" base="{base}" '
            f'scaleW="{page_width}" scaleH="{page_height}"/>')
    return head, text, svg, page_width, page_height


def bitmap(pack, folder, screen):
    """Writes the bitmap fonts of a pack and gives their files."""
    made = []
    for row in lettering.table("bitmap").values():
        if row.pack != pack:
            continue
        stem = f"{row.name}{screen.font_suffix}"
        page, description = folder / f"{stem}_0.png", folder / f"{stem}.fnt"
        head, glyphs, svg, width, height = glyph_page(row, screen.scale)
        text = (f'{head}<pages><page id="0" file="{page.name}"/></pages>\n<chars count="{len(glyphs)}">\n' +
                "\n".join(glyphs) + "\n</chars></font>\n")
        stamp = f"<!-- {digest(svg)} -->\n"
        if not (page.exists() and description.exists() and description.read_text() == text + stamp):
            write(page, atlas.png(pictures.render(svg, width, height)))
            write(description, text + stamp)
        made += [page, description]
    return made
