"""A canvas for mock screens: finished pieces and letters, placed as the game places them."""
import sys
from pathlib import Path

HERE = Path(__file__).resolve().parent
sys.path.insert(0, str(HERE.parents[1] / "tools" / "content"))
sys.dont_write_bytecode = True

import pictures  # noqa: E402
from pictures import Rsvg, cairo  # noqa: E402

import kit  # noqa: E402
import lettering  # noqa: E402

DRAWN = {}


class Stage:

    def __init__(self, width, height, scale):
        self.surface = cairo.ImageSurface(cairo.FORMAT_RGB24, round(width * scale), round(height * scale))
        self.context = cairo.Context(self.surface)
        self.context.scale(scale, scale)
        self.scale, self.cache = scale, {}

    def size(self, name):
        picture = DRAWN.get(name)
        return (picture.width, picture.height) if picture else (0, 0)

    def picture(self, name, density):
        """The picture rendered once at the pixels that it covers."""
        key = name, density
        if key not in self.cache:
            picture = DRAWN[name]
            width, height = round(picture.width * density), round(picture.height * density)
            self.cache[key] = cairo.ImageSurface(cairo.FORMAT_ARGB32, width, height)
            area = Rsvg.Rectangle()
            area.width, area.height = width, height
            Rsvg.Handle.new_from_data(picture.svg.encode()).render_document(cairo.Context(self.cache[key]), area)
        return self.cache[key]

    def image(self, name, x, y, scale=1, alpha=1, mirrored=False, centred=False, turn=0, tall=1):
        if name not in DRAWN:
            return
        width, height = self.size(name)
        context = self.context
        context.save()
        context.translate(x, y)
        context.rotate(turn * 3.14159 / 180)
        context.scale(-scale if mirrored else scale, scale * tall)
        if centred:
            context.translate(-width / 2, -height / 2)
        density = self.scale * scale
        context.scale(1 / density, 1 / density)
        context.set_source_surface(self.picture(name, density))
        context.paint_with_alpha(alpha)
        context.restore()

    def quad(self, x, y, width, height, colour, alpha=1):
        red, green, blue = (int(colour[i:i + 2], 16) / 255 for i in (1, 3, 5))
        self.context.set_source_rgba(red, green, blue, alpha)
        self.context.rectangle(x, y, width, height)
        self.context.fill()

    def text(self, text, x, y, size, colour, face="round", align="middle", edge=None, width=None):
        """`y` is the middle of the capitals; `width` shrinks a long text like the game's fields do."""
        if width:
            size = min(size, size * width / max(lettering.outline(face, text, size)[1], 1))
        letters = kit.letters(text, size, x, y + size * 0.357, face=face, align=align, fill=colour)
        if edge:
            letters = kit.letters(text, size, x, y + size * 0.357 + 1.5, face=face, align=align, fill=edge, stroke=edge,
                                  stroke_width=size * 0.09, stroke_linejoin="round") + letters
        area = Rsvg.Rectangle()
        area.width, area.height = 768, 1024
        Rsvg.Handle.new_from_data(kit.svg(768, 1024, letters).encode()).render_document(self.context, area)


def load():
    DRAWN.update({picture.name: picture for picture in pictures.drawings(pictures.folders()) if picture.svg})
