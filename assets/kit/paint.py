"""Colours, light, SVG elements and letters, and handing pictures to the content build.

A picture is SVG text put together from these functions; `draw` hands it to the content build. Units are those of the
768 x 1024 screen, colours are "#RRGGBB" or "#RRGGBBAA". Light comes from the upper left. See ../README.md.
"""
import colorsys
import math
import random  # noqa: F401  (drawings use it, always with a seed of their own)
import re
from zlib import crc32

import lettering
from screens import SCREENS

INK = "#19232A"
NIGHT, NIGHT_LIGHT, NIGHT_DEEP = "#203672", "#3558B0", "#142250"
SKY, SKY_PALE, SEA = "#6EC6F0", "#DDF3FF", "#1E9BC4"
SAND, SAND_SHADE = "#FFEEAC", "#F6D58A"
PAPER = "#EAEEEF"
GOLD, GOLD_SHADE = "#FFC52E", "#E6A031"
RED, RED_SHADE = "#D8322B", "#B51415"
PALM, PALM_SHADE = "#3DAA4B", "#2A7D38"
ACCEPT, PLAY_RED, CALM_BLUE = "#278539", "#CF2D0E", "#1F6FC4"  # buttons: dark enough for light words
OFF = "#93A3B8"  # what is switched off
WHITE = "#FFFFFF"
BALLS = {
    "green": PALM, "orange": "#F58220", "blue": "#2F7FD6", "yellow": "#F7C325", "purple": "#8A4FC0", "black": "#3A4148"
}
STAKES = {1: "#FFCC41", 2: "#E3732B", 3: "#E32B3F", 5: "#8A4FC0", 10: "#2F7FD6"}
LINE = 3  # outline of what a player touches or follows
RIM = 6  # thickness of a button below its face

DRAWN = []  # what the file now being read has drawn; the content build takes it from here
_DEFINITIONS = {}

# --- pictures ---------------------------------------------------------------------------------------------------------


def draw(name, width, height, *body, **extra):
    """Adds the picture `name`. A frame of a sequence ends in its number: draw(f"spark{i:04}", ...)."""
    DRAWN.append((name, width, height, svg(width, height, *body), extra))


def draw_for_screens(folder, name, width, height, *body):
    """Adds a picture that the static host serves and that is shown about as wide as the screen. Each kind of screen has
    its own copy, as wide as that screen has pixels, in a folder such as m1x2/."""
    for screen in SCREENS.values():
        pixels = round(768 * screen.scale), round(768 * screen.scale * height / width)
        draw(f"{folder}/{screen.folder}/{name}", width, height, *body, pixels=pixels)


def svg(width, height, *body):
    text = "".join(body)
    needed, seen = "", set()
    waiting = re.findall(r"#(k[0-9a-f]{8})", text)
    while waiting:
        name = waiting.pop()
        if name not in seen:
            seen.add(name)
            needed += _DEFINITIONS[name]
            waiting += re.findall(r"url\(#(k[0-9a-f]{8})", _DEFINITIONS[name])
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{number(width)}" height="{number(height)}" '
            f'viewBox="0 0 {number(width)} {number(height)}" preserveAspectRatio="none"><defs>{needed}</defs>{text}</svg>')


# --- what moves -------------------------------------------------------------------------------------------------------


def particle(name, width, height, *body, **settings):
    """A particle system: its picture, and its settings, as ../README.md says. Drawn at twice its size."""
    draw(name, width, height, *body, pixels=(width * 2, height * 2), settings=settings)


def movie(name, frames):
    """A packed movie. Each frame lists its sprites, hindmost first: (picture, alpha, a, b, c, d, x, y)."""
    DRAWN.append((name, 0, 0, "", {"frames": frames}))


# --- elements ---------------------------------------------------------------------------------------------------------


def number(value):
    return f"{value:.2f}".rstrip("0").rstrip(".") if isinstance(value, float) else str(value)


def el(tag, *children, **attributes):
    """One SVG element. Underscores read as hyphens (stroke_width), a last one is dropped (class_)."""
    text = ""
    for name, value in attributes.items():
        if value is None:
            continue
        name = name.rstrip("_").replace("_", "-")
        if isinstance(value, str) and re.fullmatch(r"#[0-9A-Fa-f]{8}", value):
            text += f' {name}-opacity="{number(int(value[7:], 16) / 255)}"'
            value = value[:7]
        text += f' {name}="{number(value)}"'
    return f"<{tag}{text}>{''.join(children)}</{tag}>" if children else f"<{tag}{text}/>"


def rect(x, y, width, height, radius=0, **attributes):
    return el("rect", x=x, y=y, width=width, height=height, rx=radius or None, **attributes)


def circle(x, y, radius, **attributes):
    return el("circle", cx=x, cy=y, r=radius, **attributes)


def ellipse(x, y, rx, ry, **attributes):
    return el("ellipse", cx=x, cy=y, rx=rx, ry=ry, **attributes)


def path(d, **attributes):
    return el("path", d=d, **attributes)


def pen(width=LINE, colour=INK, round_ends=False):
    """The outline of a shape, as its attributes: `path(d, fill=RED, **pen())`."""
    return {"stroke": colour, "stroke_width": width, "stroke_linejoin": "round", **({"stroke_linecap": "round"} if round_ends else {})}


def stroke(d, colour=INK, width=2.6):
    """A line by itself, with round ends."""
    return path(d, fill="none", **pen(width, colour, round_ends=True))


def group(*children, at=None, scale=None, turn=None, about=(0, 0), **attributes):
    """Children moved to `at`, turned by `turn` degrees about `about`, scaled by a number or a pair."""
    moves = ""
    if at:
        moves += f"translate({number(float(at[0]))} {number(float(at[1]))})"
    if turn:
        moves += f"rotate({number(float(turn))} {number(float(about[0]))} {number(float(about[1]))})"
    if scale:
        pair = scale if isinstance(scale, tuple) else (scale, scale)
        moves += f"scale({pair[0]:.4f} {pair[1]:.4f})"
    return el("g", *children, transform=moves or None, **attributes) if children else ""


def polygon(points, **attributes):
    return path("M" + "L".join(f"{x:.2f} {y:.2f}" for x, y in points) + "Z", **attributes)


def smooth(points, closed=True, tension=0.5):
    """Path data of a soft curve through the points."""
    count = len(points)
    at = (lambda i: points[i % count]) if closed else (lambda i: points[min(max(i, 0), count - 1)])
    d = f"M{points[0][0]:.2f} {points[0][1]:.2f}"
    for i in range(count if closed else count - 1):
        (x0, y0), (x1, y1), (x2, y2), (x3, y3) = at(i - 1), at(i), at(i + 1), at(i + 2)
        k = tension / 3
        d += (f"C{x1 + (x2 - x0) * k:.2f} {y1 + (y2 - y0) * k:.2f} {x2 - (x3 - x1) * k:.2f} {y2 - (y3 - y1) * k:.2f} "
              f"{x2:.2f} {y2:.2f}")
    return d + ("Z" if closed else "")


# --- colour and light -------------------------------------------------------------------------------------------------


def mix(one, other, part):
    """`one` with `part` (0 to 1) of the other colour."""
    pairs = zip((1, 3, 5), (1, 3, 5))
    return "#" + "".join(f"{round(int(one[a:a + 2], 16) * (1 - part) + int(other[b:b + 2], 16) * part):02X}"
                         for a, b in pairs)


def _lit(colour, part, towards, hue):
    """Moves the colour's lightness towards an end and its hue a little towards another, so that it stays rich."""
    red, green, blue = (int(colour[i:i + 2], 16) / 255 for i in (1, 3, 5))
    h, l, s = colorsys.rgb_to_hls(red, green, blue)
    turn = (hue - h + 0.5) % 1 - 0.5
    reach = 0.16 if s > 0.15 else 0
    h = (h + max(-reach, min(reach, turn)) * part) % 1
    l += (towards - l) * part
    return "#" + "".join(f"{round(value * 255):02X}"
                         for value in colorsys.hls_to_rgb(h, l, min(1, s * (1 + 0.25 * part))))


def lighter(colour, part=0.3):
    """Towards the sun: paler and warmer (blues towards cyan)."""
    red, blue = int(colour[1:3], 16), int(colour[5:7], 16)
    return _lit(colour, part, 1, 0.5 if blue > red else 0.15)


def darker(colour, part=0.3):
    """Into the shade: deeper and cooler, never grey."""
    red, green, blue = (int(colour[i:i + 2], 16) for i in (1, 3, 5))
    return _lit(colour, part, 0.04, 0.68 if blue >= red or green > red else 0.94)


def clear(colour, opacity):
    return f"{colour[:7]}{round(opacity * 255):02X}"


def _define(text):
    name = f"k{crc32(text.encode()):08x}"
    _DEFINITIONS[name] = text.replace("ID", name, 1)
    return f"url(#{name})"


def _stops(stops):
    count = max(len(stops) - 1, 1)
    text = ""
    for i, stop in enumerate(stops):
        at, colour = stop if isinstance(stop, tuple) else (i / count, stop)
        text += el("stop", offset=float(at), stop_color=colour[:7],
                   stop_opacity=int(colour[7:], 16) / 255 if len(colour) == 9 else None)
    return text


def fade(*stops, start=(0, 0), end=(0, 1), user=False):
    """A paint that runs from the top to the bottom of the shape; stops are colours or (place, colour).
    With `user`, start and end are places in the picture instead of parts of the shape."""
    return _define(
        el("linearGradient", _stops(stops), id="ID", x1=start[0], y1=start[1], x2=end[0], y2=end[1],
           gradientUnits="userSpaceOnUse" if user else None))


def glow(*stops, centre=(0.5, 0.5), radius=0.5, focus=None, user=False):
    """A round paint, from its centre outwards."""
    focus = focus or centre
    return _define(
        el("radialGradient", _stops(stops), id="ID", cx=centre[0], cy=centre[1], r=radius, fx=focus[0], fy=focus[1],
           gradientUnits="userSpaceOnUse" if user else None))


def blur(radius):
    """For filter=: a soft edge. Costly on large shapes; prefer `glow`."""
    return _define(
        el("filter", el("feGaussianBlur", stdDeviation=radius), id="ID", x="-50%", y="-50%", width="200%",
           height="200%"))


def inside(shape, *children, **attributes):
    """Children cut off at the shape's outline."""
    return group(*children, clip_path=_define(el("clipPath", shape, id="ID")), **attributes)


def cut_out(shape, *children):
    """Children with a hole where the shape (white) is."""
    mask = el("mask", rect(-200, -200, 5000, 5000, fill=WHITE), shape.replace("/>", ' fill="#000"/>'), id="ID",
              maskUnits="userSpaceOnUse", x=-200, y=-200, width=5000, height=5000)
    return group(*children, mask=_define(mask))


def without_ink(*children):
    """Children less their outlines: for a colour layer that is tinted over a picture which has the same ones."""
    drawing = "".join(children)
    stencil = re.sub(r' (fill|stroke)="(?!none)([^"]*)"', lambda m: f' {m[1]}="{"#000" if m[2] == INK else WHITE}"',
                     drawing)
    return group(drawing, mask=_define(el("mask", stencil, id="ID")))


# --- letters ----------------------------------------------------------------------------------------------------------


def letters(text, size, x, y, face="display", align="middle", space=0, **attributes):
    """Text as outlines; y is its base line. Faces: see assets/fonts.tsv."""
    d, width = lettering.outline(face, text, size, space)
    left = x - {"start": 0, "middle": width / 2, "end": width}[align]
    return group(path(d, **attributes), at=(left, y))


def title(text, size, x, y, colours=(lighter(GOLD, 0.55), GOLD, GOLD_SHADE), edge=INK, width=None, **how):
    """Festive lettering: a bright face with a dark contour and depth below it."""
    width = width or size * 0.16
    around = {"stroke_linejoin": "round", "stroke_width": float(width)}
    deep = letters(text, size, x, y + size * 0.06, fill=edge, stroke=edge, **around, **how)
    face = letters(text, size, x, y, fill=fade(*colours), **how)
    shine = letters(text, size, x, y, fill=fade((0, "#FFFFFFB0"), (0.42, "#FFFFFF30"), (0.43, "#FFFFFF00")), **how)
    return deep + letters(text, size, x, y, fill=edge, stroke=edge, **around, **how) + face + shine
