"""Packs pictures into atlas pages and writes PNGs that decode fast."""
import struct
import zlib
from xml.sax.saxutils import quoteattr

import numpy

import pictures

LIMIT = 2048    # width of a page
TALL = 4096     # and its height at most
GAP = 4     # between regions; each repeats its edge into its half of it


def png(pixels, level=6):
    """RGBA, or RGB when nothing is see-through, without row filters: decoding is then little more than inflating."""
    height, width, _ = pixels.shape
    rows = numpy.zeros((height, 1 + width * 4), numpy.uint8)
    rows[:, 1:] = pixels.reshape(height, width * 4)

    def chunk(kind, data):
        return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))

    return (b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", struct.pack(">IIBBBBB", width, height, 8, 6, 0, 0, 0)) +
            chunk(b"IDAT", zlib.compress(rows.tobytes(), level)) + chunk(b"IEND", b""))


class Page:
    """One page, filled from the top: `skyline` holds (x, y, width) of the free space's upper edge."""

    def __init__(self):
        self.skyline = [(0, 0, LIMIT)]
        self.height = 0
        self.placed = []    # (x, y, picture's cache file)

    def place(self, width, height):
        best = None
        for index, (x, _, _) in enumerate(self.skyline):
            if x + width > LIMIT:
                break
            top, room, reach = 0, width, index
            while room > 0:
                top = max(top, self.skyline[reach][1])
                room -= self.skyline[reach][2]
                reach += 1
            if top + height <= TALL and (best is None or top + height < best[0]):
                best = (top + height, x, top)
        if best is None:
            return None
        bottom, left, top = best
        line = []
        for x, y, span in self.skyline:
            if x < left:
                line.append((x, y, min(span, left - x)))
            if x + span > left + width:
                start = max(x, left + width)
                line.append((start, y, x + span - start))
        self.skyline = sorted(line + [(left, bottom, width)])
        self.height = max(self.height, bottom)
        return left, top


def pack(files, page_count):
    """files: {name: cache file}. Gives for each page its pixels and its description; equal pictures share a place."""
    shapes = {path: pictures.load(path) for path in set(files.values())}
    order = sorted(shapes, key=lambda path: (-shapes[path][4].shape[0], -shapes[path][4].shape[1], path.name))
    pages, where = [Page()], {}
    for path in order:
        height, width, _ = shapes[path][4].shape
        if max(width, height) + GAP > LIMIT:
            raise SystemExit(f"a picture of {width} x {height} pixels does not fit a page of {LIMIT}")
        for number, page in enumerate(pages):
            spot = page.place(width + GAP, height + GAP)
            if spot:
                break
        else:
            pages.append(Page())
            number, page, spot = len(pages) - 1, pages[-1], pages[-1].place(width + GAP, height + GAP)
        page.placed.append((*spot, path))
        where[path] = (number, spot[0] + GAP // 2, spot[1] + GAP // 2)
    if len(pages) > page_count:
        raise SystemExit(f"{len(pages)} pages are needed, the program loads {page_count}")
    lines = [[] for _ in range(page_count)]
    for name in sorted(files):
        number, x, y = where[files[name]]
        lines[number].append(region(name, x, y, shapes[files[name]]))
    sheets = [draw(page, shapes) for page in pages]
    sheets += [numpy.zeros((4, 4, 4), numpy.uint8)] * (page_count - len(pages))
    return [(sheet, "<atlas>\n" + "".join(text) + "</atlas>\n") for sheet, text in zip(sheets, lines)]


def region(name, x, y, shape):
    left, top, full_width, full_height, pixels = shape
    height, width, _ = pixels.shape
    text = f'<region name={quoteattr(name)} x="{x}" y="{y}" w="{width}" h="{height}"'
    if (width, height) != (full_width, full_height):
        text += f' ox="{left}" oy="{top}" fw="{full_width}" fh="{full_height}"'
    return text + "/>\n"


def draw(page, shapes):
    sheet = numpy.zeros((max(page.height, 4), LIMIT, 4), numpy.uint8)
    edge = GAP // 2
    for x, y, path in page.placed:
        pixels = numpy.pad(shapes[path][4], ((edge, edge), (edge, edge), (0, 0)), mode="edge")
        sheet[y:y + pixels.shape[0], x:x + pixels.shape[1]] = pixels
    return sheet
