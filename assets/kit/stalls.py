"""The stalls along the promenade: what the screens of the app with many rooms are built from.

Each feature has one colour of its own over the same night blue, brass and awning.
"""
import math

from .paint import *
from .pieces import *

CREAM, CREAM_SHADE = "#FFF6DF", "#F3DFB0"
WOOD, WOOD_LIGHT, WOOD_DEEP = "#C98143", "#F3BE7C", "#7A4312"
STORE, VIP, REWARDS, MISSIONS, TOURNEYS, PEOPLE = RED, "#8A4FC0", "#F2A51E", "#2F9A48", "#F58220", "#2F7FD6"


def awning(x, y, width, height, colour, stripe=64):
    """A striped cloth with a scalloped hem under a brass rod; its shade falls a little below the box."""
    count = max(3, round(width / stripe)) | 1
    stripe = width / count
    hem = y + height - stripe * 0.38
    text = rect(x, hem, width, stripe * 0.8, fill=fade("#0A103070", "#0A103000"))
    for i in range(count):
        left, cloth = x + i * stripe, CREAM if i % 2 else colour
        folds = fade(darker(cloth, 0.22), (0.55, cloth), darker(cloth, 0.12), start=(0, y), end=(0, y + height), user=True)
        text += path(f"M{left:.1f} {y}h{stripe + 0.4:.1f}V{hem:.1f}c0 {stripe / 2:.1f} {-stripe - 0.4:.1f} "
                     f"{stripe / 2:.1f} {-stripe - 0.4:.1f} 0Z", fill=folds)
    return text + rect(x, y, width, min(10, height * 0.16), fill=BRASS)


def boards(x, y, width, height, colour=NIGHT, board=64):
    """A wall of upright painted boards, lit from above."""
    text = rect(x, y, width, height, fill=fade(lighter(colour, 0.14), (0.45, colour), darker(colour, 0.3)))
    for i in range(math.ceil(width / board)):
        left = x + i * board
        text += rect(left, y, board, height, fill="#FFFFFF08" if i % 2 else "#00000010")
        text += rect(left + board - 2, y, 2, height, fill="#00000030")
    return text


def planks(x, y, width, height, row=40, length=256):
    """The boardwalk, or the counter of a stall."""
    rows = math.ceil(height / row)
    laid = (rect(x + left + 1, y + i * row + 1.5, length - 2, row - 3, 3, fill=fade(WOOD_LIGHT, "#D99A58"))
            for i in range(rows) for left in range(-(i * length // 3 % length), int(width), length))
    return inside(rect(x, y, width, height), rect(x, y, width, height, fill="#8A4A1C"), *laid)


def rays(x, y, radius, count=24, colour=WHITE, strength=0.16):
    """A burst of light that fades outwards: behind whatever is the prize."""
    light = glow(clear(colour, strength), (0.6, clear(colour, strength * 0.6)), clear(colour, 0), centre=(x, y),
                 radius=radius, user=True)
    at = lambda turn: (x + radius * math.cos(turn * math.tau / count), y + radius * math.sin(turn * math.tau / count))  # noqa: E731
    return "".join(polygon([(x, y), at(i), at(i + 0.5)], fill=light) for i in range(count))


def lamp(x, y, radius=5):
    return circle(x, y, radius * 3, fill=glow("#FFE36A90", "#FFE36A00")) + circle(x, y, radius, fill="#FFF6C8")


def _hanging(left, right, y, sag, count):
    """The cord of a garland, and the places on it."""
    places = [(left + (right - left) * t, y + 4 * sag * t * (1 - t)) for t in ((i + 0.5) / count for i in range(count))]
    return path(f"M{left} {y}Q{(left + right) / 2} {y + 2 * sag} {right} {y}", fill="none", stroke="#19232A90",
                stroke_width=2), places


def lamps(left, right, y, sag=18, count=8):
    """A string of lights."""
    cord, places = _hanging(left, right, y, sag, count)
    return cord + "".join(lamp(px, py + 5) for px, py in places)


def bunting(left, right, y, sag=24, count=9, colours=(RED, GOLD, PEOPLE, CREAM, PALM)):
    cord, places = _hanging(left, right, y, sag, count)
    half = (right - left) / count * 0.38
    for i, (px, py) in enumerate(places):
        colour, slope = colours[i % len(colours)], 4 * sag * (1 - 2 * (i + 0.5) / count) / (right - left)
        cord += polygon([(px - half, py - half * slope), (px + half, py + half * slope), (px, py + half * 2.2)],
                        fill=fade(lighter(colour, 0.15), darker(colour, 0.1)))
    return cord


def sign(x, y, width, height, colour, stars=True):
    """A painted sign in a brass frame, flat where its light words stand. Its stars reach out by 0.3 of its height."""
    radius, frame = height * 0.28, max(5, height * 0.09)
    text = (rect(x + 1.5, y + 1.5, width - 3, height - 3, radius, fill=BRASS, stroke=INK, stroke_width=LINE) +
            rect(x + frame, y + frame, width - 2 * frame, height - 2 * frame, radius - frame * 0.7,
                 fill=fade(colour, darker(colour, 0.12), darker(colour, 0.3))))
    if stars:
        text += "".join(star(px, y + height / 2, height * 0.3, line=LINE, turn=turn) for px, turn in ((x, -12), (x + width, 12)))
    return text


def ribbon(x, y, width, height, colour):
    """A banner for a few light words, with folded tails, all inside the box."""
    tail, band = height * 0.7, height * 0.8
    edge = {"stroke": INK, "stroke_width": LINE, "stroke_linejoin": "round"}
    text = ""
    for end, way in ((x + 2, 1), (x + width - 2, -1)):
        text += polygon([(end, y + height * 0.24), (end + way * tail * 1.3, y + height * 0.24),
                         (end + way * tail * 1.3, y + height - 2), (end, y + height - 2),
                         (end + way * tail * 0.35, y + height * 0.61)], fill=darker(colour, 0.35), **edge)
    return text + rect(x + tail * 0.75, y + 2, width - tail * 1.5, band - 2, 5,
                       fill=fade(lighter(colour, 0.15), (0.2, colour), darker(colour, 0.18)), **edge)


def stall(width, height, colour, roof=120, light=None):
    """The whole page of a feature: its wall under its awning. `light` is the place of what matters most on it."""
    x, y = light or (width / 2, height * 0.4)
    return (boards(0, 0, width, height, mix(NIGHT, colour, 0.16)) +
            rect(0, 0, width, height, fill=glow(clear(lighter(colour, 0.3), 0.5), clear(colour, 0), centre=(x, y),
                                                radius=width * 0.62, user=True)) +
            (lamps(0, width / 2, roof + 6) + lamps(width / 2, width, roof + 6) + awning(0, 0, width, roof, colour, 80)
             if roof else ""))


def poster(x, y, width, height, colour, *scene, light=0.25):
    """A card of a feature: its colour in a brass frame, with a burst behind its subject, which stands at `light` of
    its width. The `scene` is cut off at the frame. Light words can stand anywhere on its darker side."""
    face = rect(x + 9, y + 9, width - 18, height - 18, 20)
    ground = glow(lighter(colour, 0.12), (0.45, darker(colour, 0.25)), mix(darker(colour, 0.45), NIGHT_DEEP, 0.55),
                  centre=(x + width * light, y + height / 2), radius=max(width, height) * 0.8, user=True)
    return (rect(x + 1.5, y + 1.5, width - 3, height - 3, 27, fill=BRASS, stroke=INK, stroke_width=LINE) +
            rect(x + 7.5, y + 7.5, width - 15, height - 15, 21, fill=WOOD_DEEP) +
            inside(face, rect(x, y, width, height, fill=ground), rays(x + width * light, y + height / 2, width * 0.5), *scene))


def notice(width, height, colour=RED, roof=48):
    """A popup's box: cream for dark text, in a brass frame, under a small awning that ends 10 below `roof`."""
    face = rect(13, 13, width - 26, height - 36, 25)
    return (rect(4, 13, width - 8, height - 14, 34, fill="#0A103050") +
            rect(1.5, 1.5, width - 3, height - 12, 34, fill=BRASS, stroke=INK, stroke_width=LINE) +
            rect(11, 11, width - 22, height - 31, 27, fill="#A8611A") +
            inside(face, rect(0, 0, width, height, fill=fade(WHITE, (0.15, CREAM), (0.8, CREAM), "#F9E3B4")),
                   awning(13, 4, width - 26, roof, colour, 46)))


def sheet(x, y, width, height, radius=16, colour=CREAM):
    """A light row or field for dark text."""
    return (rect(x, y + 3, width, height - 3, radius, fill=darker(colour, 0.3)) +
            rect(x, y, width, height - 3, radius, fill=fade(lighter(colour, 0.5), (0.2, colour), colour)))


# The signs on buttons, as strokes in a box from -10 to 10.
GLYPHS = {
    "close": "M-6 -6L6 6M6 -6L-6 6", "check": "M-7 0L-2 6L7 -6", "plus": "M-7 0H7M0 -7V7", "minus": "M-7 0H7",
    "left": "M3 -7L-4 0L3 7", "right": "M-3 -7L4 0L-3 7", "up": "M-7 3L0 -4L7 3", "down": "M-7 -3L0 4L7 -3",
    "back": "M-1 -7L-8 0L-1 7M-7 0H8", "menu": "M-7 -6H7M-7 0H7M-7 6H7", "search": "M3 3L8 8M4 -2A6 6 0 1 0 -8 -2A6 6 0 1 0 4 -2",
    "help": "M-4.5 -4C-4.5 -10 5 -10 5 -4.5C5 -1 0 -1.5 0 2.5M0 8V8.1", "info": "M0 -1V8M0 -7.5V-7.4",
}


def glyph(name, x, y, size, colour=WHITE, edge=INK):
    """One of GLYPHS, `size` across, with its middle at (x, y)."""
    ends = {"fill": "none", "stroke_linecap": "round", "stroke_linejoin": "round"}
    contour = path(GLYPHS[name], stroke=edge, stroke_width=4.2 + 100 / size, **ends) if edge else ""
    return group(contour, path(GLYPHS[name], stroke=colour, stroke_width=4.2, **ends), at=(x, y), scale=size / 20)


def knob(size, name, colour=CALM_BLUE, look="up", round_=False):
    """A square or round button with one of GLYPHS."""
    rim = max(4, size * 0.08)
    return (plate(0, 0, size, size, colour, look, radius=size / 2 if round_ else size * 0.29, rim=rim,
                  shine=0 if round_ else 0.15) +
            glyph(name, size / 2, (size - rim) / 2 + (rim - 2 if look == "down" else 0), size * 0.46))


def stack(x, y, count, radius, colour):
    """Chips seen from the side, lying on each other; (x, y) is the middle of their foot."""
    text, thick = "", radius * 0.36
    for i in range(count):
        top = y - (i + 1) * thick
        shift = math.sin(i * 2.3 + x) * radius * 0.06
        text += rect(x - radius + shift, top, 2 * radius, thick + 1, thick * 0.4,
                     fill=fade(lighter(colour, 0.15), darker(colour, 0.25)), stroke=INK, stroke_width=1.6)
        text += "".join(
            rect(x + shift + k * radius * 0.62 - radius * 0.13, top + 1, radius * 0.26, thick - 1, fill="#FFF3D0")
            for k in (-1, 0, 1))
    top = y - count * thick
    return text + group(chip(0, 0, radius, colour, depth=0), at=(x, top), scale=(1, 0.36))


def chest(x, y, size):
    """An open chest full of chips, in the square of that size at (x, y)."""
    k = size / 116
    lid = "M6 47L14 12Q16 4 26 3H90Q100 4 102 12L110 47Z"
    inner = (path(lid, fill=fade("#8A451B", "#4A220D"), stroke=INK, stroke_width=LINE, stroke_linejoin="round") +
             path("M14 42L21 14Q23 10 28 10H88Q93 10 95 14L102 42", fill="none", stroke=GOLD, stroke_width=5))
    coins = "".join(
        chip(cx, cy, r, c)
        for cx, cy, r, c in ((22, 48, 13, "#2F7FD6"), (94, 48, 13, PALM), (40, 38, 14, RED), (76, 38, 14, "#8A4FC0"),
                             (58, 32, 15, "#F58220"), (34, 52, 13, "#F58220"), (82, 52, 13, RED), (58, 50, 15,
                                                                                                   "#2F7FD6")))
    front = "M4 52H112L107 104Q106 110 100 110H16Q10 110 9 104Z"
    wood = (path(front, fill=fade("#D98A45", "#B5652B", "#8A451B")) + inside(
        path(front), *(rect(a, 50, 12, 70, fill=fade("#FFF0B0", GOLD, "#C77A14"))
                       for a in (18, 86)), rect(0, 50, 120, 8, fill=GOLD), rect(0, 78, 120, 1.8, fill="#5A2A1070")) +
            path(front, fill="none", stroke=INK, stroke_width=LINE, stroke_linejoin="round") +
            rect(48, 54, 20, 22, 5, fill=GOLD, stroke=INK, stroke_width=2.4) + circle(58, 63, 3.4, fill="#5A2A10"))
    return group(inner, group(coins, at=(0, 6)), wood, at=(x, y), scale=k)


# Amethyst, topaz, emerald, opal: the colour of each, and the corners of its gem's cut in a box from -1 to 1.
GEMS = (
    ("#A259E6", ((0, -1), (0.95, -0.3), (0.6, 0.88), (-0.6, 0.88), (-0.95, -0.3))),
    ("#2F9BF0", ((0, -1), (0.8, -0.52), (0.8, 0.52), (0, 1), (-0.8, 0.52), (-0.8, -0.52))),
    ("#22B866", ((-0.42, -0.96), (0.42, -0.96), (0.76, -0.6), (0.76, 0.6), (0.42, 0.96), (-0.42, 0.96), (-0.76, 0.6),
                 (-0.76, -0.6))),
    ("#F7C9E3", ((-0.55, -0.75), (0.55, -0.75), (1, -0.22), (0, 0.95), (-1, -0.22))),
)


def gem(level, x, y, radius, colour=None):
    """The gem of a VIP level, 1 to 4: a table and a facet for each side, lit from the upper left."""
    own, cut = GEMS[level - 1]
    colour, line = colour or own, max(1.5, min(4, radius * 0.08))
    rim = [(x + px * (radius - line), y + py * (radius - line)) for px, py in cut]
    table = [(x + (px - x) * 0.54, y - radius * 0.05 + (py - y) * 0.54) for px, py in rim]
    text = polygon(rim, fill=INK, stroke=INK, stroke_width=line * 2, stroke_linejoin="round")
    for i, corner in enumerate(rim):
        after = (i + 1) % len(rim)
        angle = math.atan2((corner[1] + rim[after][1]) / 2 - y, (corner[0] + rim[after][0]) / 2 - x)
        light = -math.cos(angle) * 0.55 - math.sin(angle) * 0.83
        shade = lighter(colour, 0.55 * light) if light > 0 else darker(colour, -0.4 * light)
        text += polygon([corner, rim[after], table[after], table[i]], fill=shade, stroke=shade, stroke_width=0.4)
    text += polygon(table, fill=fade(lighter(colour, 0.5), colour, start=(0, 0), end=(1, 1)), stroke="#FFFFFF80",
                    stroke_width=line * 0.4)
    return text + twinkle(x - radius * 0.34, y - radius * 0.42, radius * 0.3)
