"""The drawing kit: colours, light, and the pieces that all pictures share.

A picture is SVG text put together from these functions; `draw` hands it to the content build. Units are those of the
768 x 1024 screen, colours are "#RRGGBB" or "#RRGGBBAA". Light comes from the upper left. See README.md.
"""
import colorsys
import math
import random  # noqa: F401  (drawings use it, always with a seed of their own)
import re
from zlib import crc32

import lettering

INK = "#19232A"
NIGHT, NIGHT_LIGHT, NIGHT_DEEP = "#203672", "#3558B0", "#142250"
SKY, SKY_PALE, SEA = "#6EC6F0", "#DDF3FF", "#1E9BC4"
SAND, SAND_SHADE = "#FFEEAC", "#F6D58A"
PAPER = "#EAEEEF"
GOLD, GOLD_SHADE = "#FFC52E", "#E6A031"
RED, RED_SHADE = "#D8322B", "#B51415"
PALM, PALM_SHADE = "#3DAA4B", "#2A7D38"
OFF = "#93A3B8"    # what is switched off
WHITE = "#FFFFFF"
BALLS = {"green": PALM, "orange": "#F58220", "blue": "#2F7FD6", "yellow": "#F7C325", "purple": "#8A4FC0",
         "black": "#3A4148"}
STAKES = {1: "#FFCC41", 2: "#E3732B", 3: "#E32B3F", 5: "#8A4FC0", 10: "#2F7FD6"}
LINE = 3           # outline of what a player touches or follows
RIM = 6            # thickness of a button below its face

DRAWN = []         # what the file now being read has drawn; the content build takes it from here
_DEFINITIONS = {}


# --- pictures -------------------------------------------------------------------------------------------------------

def draw(name, width, height, *body, **extra):
    """Adds the picture `name`. A frame of a sequence ends in its number: draw(f"spark{i:04}", ...)."""
    DRAWN.append((name, width, height, svg(width, height, *body), extra))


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
            f'viewBox="0 0 {number(width)} {number(height)}"><defs>{needed}</defs>{text}</svg>')


# --- elements -------------------------------------------------------------------------------------------------------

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


# --- colour and light -----------------------------------------------------------------------------------------------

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
    reach = 0.09 if s > 0.15 else 0
    h = (h + max(-reach, min(reach, turn)) * part) % 1
    l += (towards - l) * part
    return "#" + "".join(f"{round(value * 255):02X}" for value in colorsys.hls_to_rgb(h, l, min(1, s * (1 + 0.25 * part))))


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
    return _define(el("linearGradient", _stops(stops), id="ID", x1=start[0], y1=start[1], x2=end[0], y2=end[1],
                      gradientUnits="userSpaceOnUse" if user else None))


def glow(*stops, centre=(0.5, 0.5), radius=0.5, focus=None, user=False):
    """A round paint, from its centre outwards."""
    focus = focus or centre
    return _define(el("radialGradient", _stops(stops), id="ID", cx=centre[0], cy=centre[1], r=radius, fx=focus[0],
                      fy=focus[1], gradientUnits="userSpaceOnUse" if user else None))


def blur(radius):
    """For filter=: a soft edge. Costly on large shapes; prefer `glow`."""
    return _define(el("filter", el("feGaussianBlur", stdDeviation=radius), id="ID", x="-50%", y="-50%", width="200%",
                      height="200%"))


def inside(shape, *children, **attributes):
    """Children cut off at the shape's outline."""
    return group(*children, clip_path=_define(el("clipPath", shape, id="ID")), **attributes)


# --- letters --------------------------------------------------------------------------------------------------------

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


# --- pieces ---------------------------------------------------------------------------------------------------------

def shadow(x, y, rx, ry, strength=0.35):
    """A soft shadow on the ground."""
    return ellipse(x, y, rx, ry, fill=glow(clear("#0A1030", strength), (0.55, clear("#0A1030", strength * 0.6)),
                                           clear("#0A1030", 0)))


def sphere(x, y, radius, colour, line=LINE):
    """A glossy ball without a sign; `line` is part of the radius."""
    r = radius - line / 2
    body = glow(lighter(colour, 0.42), (0.30, lighter(colour, 0.14)), (0.62, colour), (0.88, darker(colour, 0.34)),
                darker(colour, 0.5), centre=(0.46, 0.44), radius=0.60, focus=(0.34, 0.24))
    bounce = glow((0.80, clear(WHITE, 0)), (0.93, clear(lighter(colour, 0.5), 0.75)), clear(lighter(colour, 0.5), 0.1),
                  centre=(0.40, 0.38), radius=0.64)
    return (circle(x, y, r, fill=body) + circle(x, y, r - line / 2, fill=bounce) +
            circle(x, y, r, fill="none", stroke=INK, stroke_width=line))


def gloss(x, y, radius):
    """The window light on a ball, over everything else on it."""
    left, top = x - radius * 0.36, y - radius * 0.62
    return (ellipse(left, top, radius * 0.30, radius * 0.15, fill=fade("#FFFFFFF0", "#FFFFFF50"),
                    transform=f"rotate(-32 {left:.2f} {top:.2f})") +
            circle(x + radius * 0.04, y - radius * 0.80, radius * 0.05, fill="#FFFFFFC0"))


def ball(x, y, radius, colour, disc=None, disc_size=0.68, ring=None, line=None):
    """A bingo ball; `disc` is the colour of the flat field for its number, `ring` that of a band round it."""
    line = line or max(1.2, min(LINE, radius * 0.075))
    inner = radius * disc_size
    field = ""
    if ring:
        field += circle(x, y, inner + radius * 0.06, fill=fade(ring, mix(ring, darker(colour, 0.3), 0.35)))
    if disc:
        field += (circle(x, y, inner, fill=fade(darker(disc, 0.16), (0.25, disc), (0.8, disc), lighter(disc, 0.15))))
    return sphere(x, y, radius, colour, line) + field + gloss(x, y, radius)


LOOKS = ("up", "down", "off")


def plate(x, y, width, height, colour, look="up", radius=None, line=LINE, rim=RIM):
    """A button without its sign: a thick plate that fills the given box in each of its three looks."""
    if look == "off":
        colour = OFF
    radius = min(radius or height * 0.28, height / 2 - line)
    sink = rim - 2 if look == "down" else 0
    half = line / 2
    left, top, wide = x + half, y + half + sink, width - line
    tall = height - line - rim                     # the face
    depth = rim - sink
    face = rect(left, top, wide, tall, radius)
    colours = {"up": (lighter(colour, 0.24), (0.45, lighter(colour, 0.05)), (0.62, colour), lighter(colour, 0.07)),
               "down": (darker(colour, 0.22), (0.5, darker(colour, 0.10)), colour),
               "off": (lighter(colour, 0.25), colour)}[look]
    edge = max(1.5, line * 0.7)
    inset = half + edge / 2
    light = rect(left + inset, top + inset, wide - 2 * inset, tall - 2 * inset, max(radius - inset, 1), fill="none",
                 stroke=fade("#FFFFFFC0", (0.4, "#FFFFFF30"), "#FFFFFF18") if look != "down" else
                 fade("#00000050", (0.4, "#00000010"), "#FFFFFF30"), stroke_width=edge)
    return (rect(left, top, wide, tall + depth, radius, fill=darker(colour, 0.42), stroke=INK, stroke_width=line) +
            face.replace("/>", f' fill="{fade(*colours)}"/>') + light +
            (rect(left + radius * 0.6, top + tall * 0.10, wide - radius * 1.2, tall * 0.26, tall * 0.13,
                  fill=fade("#FFFFFF70", "#FFFFFF08")) if look == "up" else "") +
            rect(left, top, wide, tall + depth, radius, fill="none", stroke=INK, stroke_width=line))


def groove(x, y, width, height, colour=NIGHT_DEEP, radius=None, line=2):
    """A sunken field for numbers: flat and dark, with a light lower lip."""
    radius = min(radius or height * 0.3, height / 2)
    return (rect(x, y, width, height, radius, fill=fade("#00000090", "#FFFFFF60")) +
            rect(x + line / 2, y + line, width - line, height - line * 1.8, radius - line / 2, fill=colour) +
            inside(rect(x + line / 2, y + line, width - line, height - line * 1.8, radius - line / 2),
                   rect(x, y, width, min(height * 0.3, 10), fill=fade("#00000066", "#00000000"))))


def panel(x, y, width, height, colour=NIGHT, radius=18, line=LINE, frame=GOLD):
    """A raised board with a frame: popups, boxes."""
    half = line / 2
    return (rect(x + half, y + half, width - line, height - line, radius, stroke=INK, stroke_width=line,
                 fill=fade(lighter(frame, 0.45), frame, darker(frame, 0.28))) +
            rect(x + half + 5, y + half + 5, width - line - 10, height - line - 10, radius - 4,
                 fill=darker(frame, 0.5)) +
            rect(x + half + 6.5, y + half + 6.5, width - line - 13, height - line - 13, radius - 5,
                 fill=fade(lighter(colour, 0.10), colour, darker(colour, 0.14))))


def star(x, y, radius, colour=GOLD, points=5, line=0, turn=0, inner=0.52):
    """A rounded star with a light and a dark side to each ray."""
    def corner(i, r):
        angle = math.radians(turn - 90 + i * 180 / points)
        return x + r * math.cos(angle), y + r * math.sin(angle)
    soft = radius * 0.16
    r = radius - soft / 2 - line
    outline = [corner(i, r if i % 2 == 0 else r * inner) for i in range(points * 2)]
    round_ = {"stroke_linejoin": "round"}
    text = polygon(outline, fill=INK, stroke=INK, stroke_width=soft + line * 2, **round_) if line else ""
    text += polygon(outline, fill=colour, stroke=fade(lighter(colour, 0.5), colour, darker(colour, 0.2)),
                    stroke_width=soft, **round_)
    for i in range(0, points * 2):
        tip, dent = (i, i + 1) if i % 2 == 0 else (i + 1, i)
        facet = [(x, y), corner(tip, r), corner(dent, r * inner)]
        middle = math.radians(turn - 90 + (i + 0.5) * 180 / points)
        light = -math.cos(middle) * 0.5 - math.sin(middle) * 0.87
        shade = lighter(colour, 0.25 + 0.3 * light) if light > 0 else darker(colour, -0.22 * light)
        text += polygon(facet, fill=shade, stroke=shade, stroke_width=0.3)
    return text


def chip(x, y, radius, colour=RED, line=None, depth=0.12):
    """The coin of the game: a casino chip with a golden star."""
    line = line or max(1.2, min(LINE, radius * 0.08))
    drop = radius * depth
    r = radius - line / 2 - drop / 2
    y -= drop / 2
    spots, edge = "", ""
    for i in range(8):
        angle = math.radians(i * 45 + 22.5)
        one, two = angle - 0.19, angle + 0.19
        ring = [(x + q * math.cos(a), y + q * math.sin(a)) for q, a in ((r, one), (r, two), (r * 0.76, two),
                                                                       (r * 0.76, one))]
        spots += polygon(ring, fill=fade(WHITE, "#FFF3D0", "#E9CF95", start=(0, y - r), end=(0, y + r), user=True))
        if math.sin(angle) > -0.3:
            edge += polygon([(ring[0][0], ring[0][1]), (ring[1][0], ring[1][1]), (ring[1][0], ring[1][1] + drop),
                             (ring[0][0], ring[0][1] + drop)], fill="#CDB07A")
    body = path(f"M{x - r:.2f} {y:.2f}a{r:.2f} {r:.2f} 0 0 1 {2 * r:.2f} 0v{drop:.2f}a{r:.2f} {r:.2f} 0 0 1 {-2 * r:.2f} 0Z",
                fill=darker(colour, 0.42), stroke=INK, stroke_width=line)
    face = circle(x, y, r, fill=fade(lighter(colour, 0.30), colour, darker(colour, 0.16)))
    ring = circle(x, y, r * 0.70, fill=fade(lighter(GOLD, 0.6), GOLD, darker(GOLD_SHADE, 0.25), start=(0.2, 0), end=(0.8, 1)))
    well = circle(x, y, r * 0.60, fill=fade(darker(colour, 0.34), colour, lighter(colour, 0.12)))
    return (body + edge + face + spots + ring + well + star(x, y, r * 0.54) +
            circle(x, y, r - line * 0.4, fill="none", stroke=fade("#FFFFFFB0", (0.5, "#FFFFFF10"), "#FFFFFF00"),
                   stroke_width=line * 0.8))


def note(width, height, colour=PALM):
    """One banknote, its middle at 0, 0."""
    w, h = width / 2, height / 2
    line = max(1.1, height * 0.045)
    return (rect(-w, -h, width, height, height * 0.12, stroke=INK, stroke_width=line,
                 fill=fade(lighter(colour, 0.45), lighter(colour, 0.12), colour, start=(0, 0), end=(1, 1))) +
            rect(-w + height * 0.11, -h + height * 0.11, width - height * 0.22, height * 0.78, height * 0.07, fill="none",
                 stroke=clear(darker(colour, 0.35), 0.75), stroke_width=height * 0.045) +
            ellipse(0, 0, height * 0.27, height * 0.27, fill=lighter(colour, 0.70)) + star(0, 0, height * 0.22, colour) +
            circle(-w * 0.72, 0, height * 0.07, fill=darker(colour, 0.25)) +
            circle(w * 0.72, 0, height * 0.07, fill=darker(colour, 0.25)))


def notes(x, y, width, height, count=4):
    """The cash of the game: a bundle of banknotes, tilted, held by a paper band; fills the box."""
    long, tall = width * 0.86, height * 0.60
    text = ""
    for i in range(count):
        up = (count - 1) / 2 - i
        text += group(note(long, tall), at=(0, up * height * 0.085), turn=(i % 2) * 1.6 - 0.8)
    band = width * 0.17
    top = -(count - 1) / 2 * height * 0.085
    text += path(f"M{long * 0.16:.2f} {top - tall / 2:.2f}h{band:.2f}v{tall + (count - 1) * height * 0.085:.2f}h{-band:.2f}Z",
                 fill=fade("#FFFBEA", SAND, SAND_SHADE), stroke=INK, stroke_width=max(1.0, height * 0.025))
    return group(text, at=(x + width / 2, y + height / 2), turn=-9)


def twinkle(x, y, radius, colour=WHITE, thin=0.14):
    """A four-pointed glint."""
    k = radius * thin
    return path(f"M{x} {y - radius}Q{x + k:.2f} {y - k:.2f} {x + radius} {y}Q{x + k:.2f} {y + k:.2f} {x} {y + radius}"
                f"Q{x - k:.2f} {y + k:.2f} {x - radius} {y}Q{x - k:.2f} {y - k:.2f} {x} {y - radius}Z", fill=colour)


# --- what moves -----------------------------------------------------------------------------------------------------

def particle(name, width, height, *body, **settings):
    """A particle system: its picture, and its settings as README.md lists them. Drawn at twice its size."""
    draw(name, width, height, *body, pixels=(width * 2, height * 2), settings=settings)


def movie(name, frames):
    """A packed movie. Each frame lists its sprites, hindmost first: (picture, alpha, a, b, c, d, x, y)."""
    DRAWN.append((name, 0, 0, "", {"frames": frames}))


# --- the coast ------------------------------------------------------------------------------------------------------

def cloud(x, y, width, seed=1, light="#FFFFFF", shade="#BFE4F8"):
    """A heap of cloud standing on (x, y), its middle; soft and pale."""
    dice = random.Random(seed)
    heap, count = [], 7
    for i in range(count):
        t = (i + 0.5) / count * 2 - 1
        r = width * (0.10 + 0.13 * (1 - t * t)) * dice.uniform(0.85, 1.25)
        heap.append((x + t * width * 0.40, y - r * dice.uniform(0.55, 0.8), r))
    for _ in range(3):
        t = dice.uniform(-0.4, 0.4)
        heap.append((x + t * width * 0.5, y - width * dice.uniform(0.16, 0.26), width * dice.uniform(0.09, 0.14)))
    high = min(cy - r for _, cy, r in heap)
    body = fade((0, light), (0.55, light), shade, start=(0, high), end=(0, y), user=True)
    whole = "".join(circle(cx, cy, r, fill=body) for cx, cy, r in heap)
    whole += "".join(circle(cx - r * 0.10, cy - r * 0.12, r * 0.80, fill=clear(light, 0.55)) for cx, cy, r in heap[:count])
    return inside(rect(x - width, high - 2, 2 * width, y - high + 2), whole)


def frond(x, y, length, angle, droop, colour, leaflets=11):
    """One palm leaf from its root at (x, y); `angle` in degrees, 0 to the right, 90 up."""
    a = math.radians(angle)
    points = []
    for i in range(leaflets + 1):
        t = i / leaflets
        points.append((x + math.cos(a) * length * t, y - math.sin(a) * length * t + droop * length * t * t))
    text = ""
    for i in range(1, leaflets + 1):
        (x0, y0), (x1, y1) = points[i - 1], points[i]
        along = math.atan2(y1 - y0, x1 - x0)
        t = i / leaflets
        size = length * 0.34 * math.sin(math.pi * min(1, 0.16 + t * 0.80)) ** 0.8
        for side in (-1, 1):
            turn = along + side * (1.05 - 0.55 * t)
            tip = (x1 + math.cos(turn) * size, y1 + math.sin(turn) * size + size * 0.16)
            light = colour if (math.sin(turn) < 0.2) else darker(colour, 0.16)
            wide = length / leaflets * 1.05
            back = (x1 - math.cos(along) * wide, y1 - math.sin(along) * wide)
            middle = ((x1 + tip[0]) / 2 + math.cos(along) * wide * 0.5, (y1 + tip[1]) / 2 + math.sin(along) * wide * 0.5)
            text += path(f"M{back[0]:.1f} {back[1]:.1f}Q{(back[0] + tip[0]) / 2:.1f} {(back[1] + tip[1]) / 2 - size * 0.05:.1f} "
                         f"{tip[0]:.1f} {tip[1]:.1f}Q{middle[0]:.1f} {middle[1]:.1f} {x1:.1f} {y1:.1f}Z", fill=light)
    rib = "M" + "L".join(f"{px:.1f} {py:.1f}" for px, py in points)
    return text + path(rib, fill="none", stroke=lighter(colour, 0.35), stroke_width=max(0.8, length * 0.018),
                       stroke_linecap="round")


def palm(x, y, height, lean=0.25, seed=1, colour=PALM, pale=0.0):
    """A palm standing on (x, y), leaning to the right by `lean` of its height; `pale` (0 to 1) puts it in the distance."""
    dice = random.Random(seed)
    tint = lambda c: mix(c, "#BFE6F7", pale)  # noqa: E731
    top = (x + lean * height, y - height)
    bend = (x + lean * height * 0.15, y - height * 0.55)
    wide = height * 0.055
    side = [((1 - t) ** 2 * x + 2 * t * (1 - t) * bend[0] + t * t * top[0],
             (1 - t) ** 2 * y + 2 * t * (1 - t) * bend[1] + t * t * top[1], wide * (1.25 - 0.65 * t))
            for t in (i / 12 for i in range(13))]
    trunk = polygon([(px - w, py) for px, py, w in side] + [(px + w, py) for px, py, w in reversed(side)],
                    fill=fade(tint("#D9A868"), tint("#B47B42"), tint("#7E4F2A"), start=(0, 0), end=(1, 0.1)))
    for px, py, w in side[1:-1]:
        trunk += path(f"M{px - w:.1f} {py:.1f}q{w:.1f} {w * 0.7:.1f} {2 * w:.1f} 0", fill="none",
                      stroke=clear(tint("#6B4022"), 0.55), stroke_width=max(0.6, height * 0.008))
    leaves = ""
    back = [(168, 0.62), (12, 0.62), (130, 0.30), (50, 0.30), (95, 0.12)]
    front = [(-160, 0.30), (200, 0.55), (-20, 0.55), (150, 0.55), (30, 0.55), (-12, 0.35)]
    for i, (angle, droop) in enumerate(back + front):
        shade = darker(colour, 0.24) if i < len(back) else colour
        leaves += frond(*top, height * dice.uniform(0.48, 0.58), angle + dice.uniform(-6, 6), droop, tint(shade))
    nuts = "".join(circle(top[0] + dx * height, top[1] + 0.03 * height, height * 0.032,
                          fill=glow(tint("#C08A50"), tint("#6B4022"), focus=(0.35, 0.3))) for dx in (-0.035, 0.03, 0.0))
    return trunk + leaves + nuts
