"""Packs pictures into atlas pages of at most 2048 x 2048 and writes PNGs that decode fast."""
import struct
import zlib
from xml.sax.saxutils import quoteattr

import numpy

import pictures

LIMIT = 2048
GAP = 4     # between regions; each repeats its edge into its half of it


def png(pixels):
    """RGBA pixels without row filters: decoding is then little more than inflating."""
    height, width, _ = pixels.shape
    rows = numpy.zeros((height, 1 + width * 4), numpy.uint8)
    rows[:, 1:] = pixels.reshape(height, width * 4)

    def chunk(kind, data):
        return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))

    return (b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", struct.pack(">IIBBBBB", width, height, 8, 6, 0, 0, 0)) +
            chunk(b"IDAT", zlib.compress(rows.tobytes())) + chunk(b"IEND", b""))


class Page:
    """One page. `free` holds the largest free rectangles (x, y, width, height), which may overlap."""

    def __init__(self, lowest=False):
        self.lowest = lowest    # keep the page short instead of filling it tightly
        self.free = [(0, 0, LIMIT, LIMIT)]
        self.height = 0
        self.placed = []    # (x, y, picture's cache file)

    def take(self, path, width, height):
        spot = self.place(width + GAP, height + GAP)
        if spot:
            self.placed.append((*spot, path))
        return spot

    def place(self, width, height):
        """The free corner that fits most tightly, or None."""
        fits = [(0 if self.lowest else min(w - width, h - height), y, x)
                for x, y, w, h in self.free if w >= width and h >= height]
        if not fits:
            return None
        _, top, left = min(fits)
        right, bottom = left + width, top + height
        kept, cut = [], []
        for x, y, w, h in self.free:
            if x >= right or x + w <= left or y >= bottom or y + h <= top:
                kept.append((x, y, w, h))
                continue
            cut += [(x, y, left - x, h)] if x < left else []
            cut += [(right, y, x + w - right, h)] if x + w > right else []
            cut += [(x, y, w, top - y)] if y < top else []
            cut += [(x, bottom, w, y + h - bottom)] if y + h > bottom else []
        for one in sorted(set(cut), key=lambda r: -r[2] * r[3]):
            x, y, w, h = one
            if not any(a <= x and b <= y and a + c >= x + w and b + d >= y + h for a, b, c, d in kept):
                kept.append(one)
        self.free = kept
        self.height = max(self.height, bottom)
        return left, top


def fill(order, shapes):
    """As many pages as these pictures need, each on the first that has room for it."""
    pages = [Page()]
    for path in order:
        height, width, _ = shapes[path][4].shape
        if max(width, height) + GAP > LIMIT:
            raise SystemExit(f"a picture of {width} x {height} pixels does not fit a page of {LIMIT}")
        if not any(page.take(path, width, height) for page in pages):
            pages.append(Page())
            pages[-1].take(path, width, height)
    return pages


def pack(files, densities, page_names, together):
    """files: {name: cache file}; densities: {name: its pixels a unit, in parts of the page's};
    together: the names that are placed first, to share a page.
    Gives for each page its pixels and its description; equal pictures share a place."""
    page_count = len(page_names)
    shapes = {path: pictures.load(path) for path in set(files.values())}
    order = sorted(shapes, key=lambda path: (-shapes[path][4].shape[0], -shapes[path][4].shape[1], path.name))
    first = {files[name] for name in together}
    pages = fill(sorted(order, key=lambda path: path not in first), shapes)
    if len(pages) > page_count:    # strictly by size they lie tighter
        pages = fill(order, shapes)
    short = Page(lowest=True)    # the last page is seldom full
    if all(short.take(path, shapes[path][4].shape[1], shapes[path][4].shape[0]) for _, _, path in pages[-1].placed):
        pages[-1] = min(pages[-1], short, key=lambda page: page.height)
    where = {path: (number, x + GAP // 2, y + GAP // 2) for number, page in enumerate(pages) for x, y, path in page.placed}
    if len(pages) > page_count:
        raise SystemExit(f"{len(pages)} pages are needed, the program loads {', '.join(page_names)}: raise the number"
                         " in tools/content/packs.py and where src/ loads them")
    lines = [[] for _ in range(page_count)]
    for name in sorted(files):
        number, x, y = where[files[name]]
        lines[number].append(region(name, x, y, shapes[files[name]], densities[name]))
    sheets = [draw(page, shapes) for page in pages]
    sheets += [numpy.zeros((4, 4, 4), numpy.uint8)] * (page_count - len(pages))
    return [(sheet, "<atlas>\n" + "".join(text) + "</atlas>\n") for sheet, text in zip(sheets, lines)]


def region(name, x, y, shape, density):
    left, top, full_width, full_height, pixels = shape
    height, width, _ = pixels.shape
    text = f'<region name={quoteattr(name)} x="{x}" y="{y}" w="{width}" h="{height}"'
    if (width, height) != (full_width, full_height):
        text += f' ox="{left}" oy="{top}" fw="{full_width}" fh="{full_height}"'
    return text + (f' density="{density:.6g}"' if density != 1 else "") + "/>\n"


def draw(page, shapes):
    right = max((x + shapes[path][4].shape[1] + GAP for x, _, path in page.placed), default=4)
    sheet = numpy.zeros((max(page.height, 4), right, 4), numpy.uint8)
    edge = GAP // 2
    for x, y, path in page.placed:
        pixels = numpy.pad(shapes[path][4], ((edge, edge), (edge, edge), (0, 0)), mode="edge")
        sheet[y:y + pixels.shape[0], x:x + pixels.shape[1]] = pixels
    return sheet
