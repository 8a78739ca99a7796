"""The kart of the race and its driver, from the side, facing right."""
import math

from .paint import *
from .pieces import *

SUIT = "#3A4A63"
SKIN = "#F6C79B"
BODY = ("M32 138C29 116 44 103 66 101L108 103C116 126 148 130 168 112C190 99 216 106 238 115C264 124 286 134 289 148"
        "C290 158 281 161 268 161L46 161C36 159 33 150 32 138Z")
WING = "M8 70L62 64Q70 64 69 72L66 80L14 86Q7 86 8 78Z"


def wheel_of(x, y, radius, angle):
    """A tyre whose spokes show how far it has turned; a third of a turn closes."""
    text = circle(x, y, radius, fill="#2C333D", stroke=INK, stroke_width=LINE)
    for i in range(12):
        a = math.radians(angle + i * 30)
        text += path(
            f"M{x + math.cos(a) * radius * 0.80:.1f} {y + math.sin(a) * radius * 0.80:.1f}L{x + math.cos(a + 0.1) * radius * 0.95:.1f} "
            f"{y + math.sin(a + 0.1) * radius * 0.95:.1f}", stroke="#5A6676", stroke_width=3, fill="none")
    text += circle(x, y, radius * 0.60, fill=fade("#F4F7FA", "#9AA8B8"), stroke=INK, stroke_width=2)
    for i in range(3):
        a = math.radians(angle + i * 120)
        text += path(f"M{x:.1f} {y:.1f}L{x + math.cos(a) * radius * 0.52:.1f} {y + math.sin(a) * radius * 0.52:.1f}",
                     stroke="#5A6676", stroke_width=radius * 0.20, stroke_linecap="round", fill="none")
    return (text + circle(x, y, radius * 0.17, fill=GOLD, stroke=INK, stroke_width=1.6) + path(
        f"M{x - radius * 0.62:.1f} {y - radius * 0.58:.1f}A{radius * 0.85:.1f} {radius * 0.85:.1f} 0 0 1 {x + radius * 0.1:.1f} {y - radius * 0.84:.1f}",
        stroke="#FFFFFF50", stroke_width=3, fill="none", stroke_linecap="round"))


def kart_paint(colour, helmet=True):
    """What is painted in the colour of the kart."""
    tone = fade(lighter(colour, 0.35), (0.4, colour), darker(colour, 0.30))
    text = path(BODY, fill=tone, stroke=INK, stroke_width=LINE, stroke_linejoin="round")
    text += path(WING, fill=tone, stroke=INK, stroke_width=LINE, stroke_linejoin="round")
    text += path("M62 107Q84 103 104 108", fill="none", stroke="#FFFFFFA0", stroke_width=4, stroke_linecap="round")
    text += path("M176 114Q206 106 242 122", fill="none", stroke="#FFFFFFA0", stroke_width=4, stroke_linecap="round")
    if helmet:
        text += path("M121 52A29 29 0 0 1 178 44L150 46Q146 62 150 74L136 78Q122 70 121 52Z", fill=tone, stroke=INK,
                     stroke_width=LINE, stroke_linejoin="round")
        text += path("M130 44Q138 30 154 29", fill="none", stroke="#FFFFFFB0", stroke_width=4, stroke_linecap="round")
    return text


def kart(angle=0, driver=True, paint="#C9D2DC"):
    """The whole kart in a box of 300 x 190; `paint` stays neutral where a colour layer lies over it."""
    text = path("M46 134L10 124M46 142L8 140", stroke=INK, stroke_width=13, stroke_linecap="round", fill="none")
    text += path("M46 134L10 124M46 142L8 140", stroke="#B9C5D2", stroke_width=7.5, stroke_linecap="round", fill="none")
    text += path("M30 104L36 80M52 104L54 78", stroke=INK, stroke_width=7, fill="none") + path(
        "M30 104L36 80M52 104L54 78", stroke="#8C9AAA", stroke_width=3, fill="none")
    text += rect(58, 152, 196, 15, 7, fill="#39434F", stroke=INK, stroke_width=LINE)
    text += path("M106 106C100 84 104 72 114 70C124 70 122 92 130 118Z", fill="#4A5666", stroke=INK, stroke_width=LINE,
                 stroke_linejoin="round")
    if driver:
        text += path("M118 122C112 96 120 78 142 78C160 78 166 96 166 120Q140 132 118 122Z",
                     fill=fade("#F6F8FB", "#BCC9D8"), stroke=INK, stroke_width=LINE)
        text += path("M144 94Q166 112 188 102", stroke=INK, stroke_width=17, fill="none", stroke_linecap="round")
        text += path("M144 94Q166 112 188 102", stroke="#E9EEF4", stroke_width=11, fill="none", stroke_linecap="round")
        text += circle(150, 50, 29, fill="#F4F7FA", stroke=INK, stroke_width=LINE)
        text += path("M150 46L178 43Q181 58 175 70L150 74Q146 62 150 46Z", fill=SKIN, stroke=INK, stroke_width=2.4,
                     stroke_linejoin="round")
        text += ellipse(167, 56, 3.4, 5.4, fill=INK) + path("M158 66Q166 70 173 65", stroke=INK, stroke_width=2.4,
                                                            fill="none", stroke_linecap="round")
    text += path("M192 118L182 96", stroke=INK, stroke_width=6, fill="none") + ellipse(
        182, 97, 5, 14, fill="#2C333D", stroke=INK, stroke_width=2.4, transform="rotate(-22 182 97)")
    if driver:
        text += circle(186, 101, 8, fill=WHITE, stroke=INK, stroke_width=2.4)
    text += kart_paint(paint, helmet=driver)
    text += kart_marks(driver)
    return text + wheel_of(68, 153, 31, angle) + wheel_of(240, 157, 27, angle)


VISOR = "M140 40L182 34Q186 40 183 47L142 54Q137 47 140 40Z"


def kart_marks(driver):
    """Visor and race number, over every paint."""
    visor = path(VISOR, fill=fade("#DDF6FF", "#6EC6F0", "#2F7FD6"), stroke=INK, stroke_width=2.6,
                 stroke_linejoin="round") if driver else ""
    return visor + circle(160, 142, 14.5, fill=WHITE, stroke=INK, stroke_width=2.4) + letters(
        "7", 22, 160, 150, face="round", fill=INK)


def kart_cover(colour, driver=True):
    """The colour layer that lies exactly over the kart."""
    holes = [circle(68, 153, 32.5), circle(240, 157, 28.5), circle(160, 142, 15.7)]
    if driver:
        holes.append(path(VISOR, stroke="#000", stroke_width=2.6))
    text = kart_paint(colour, helmet=driver)
    for hole in holes:
        text = cut_out(hole, text)
    return text


def cheering(beat, colour=None):
    """Upper body in 170 x 200, arms thrown up; with a colour only the clothes that bear it."""
    swing = math.sin(beat * math.tau)
    hop = -4 * abs(swing)
    tone = fade(lighter(colour or "#C9D2DC", 0.30), colour or "#C9D2DC", darker(colour or "#C9D2DC", 0.25))
    torso = "M47 212C44 150 52 122 85 120C118 122 126 150 123 212Z"  # runs on below, since he hops
    hands, sleeves, gloves = "", "", []
    for side, lift in ((-1, swing), (1, -swing)):
        sx, sy = 85 + side * 30, 136
        ex, ey = 85 + side * (56 + 4 * lift), 98 + 6 * lift
        hx, hy = 85 + side * (50 + 12 * lift), 42 + 8 * lift
        d = f"M{sx} {sy}Q{ex + side * 6:.1f} {ey + 14:.1f} {ex:.1f} {ey:.1f}L{hx:.1f} {hy + 16:.1f}"
        sleeves += path(d, stroke=INK, stroke_width=30, fill="none", stroke_linecap="round", stroke_linejoin="round")
        sleeves += path(d, stroke=colour or "#C9D2DC", stroke_width=24, fill="none", stroke_linecap="round",
                        stroke_linejoin="round")
        gloves.append(circle(hx, hy + 6, 15.5))
        hands += circle(hx, hy + 6, 14, fill=WHITE, stroke=INK, stroke_width=LINE) + path(
            f"M{hx - 5:.1f} {hy + 1:.1f}v9M{hx + 2:.1f} {hy}v9", stroke="#9AA8B8", stroke_width=2.4, fill="none")
    clothes = sleeves + path(torso, fill=tone, stroke=INK, stroke_width=LINE) + path(
        "M85 124V212", stroke="#FFFFFF90", stroke_width=4, fill="none")
    cap = path("M43 74A42 42 0 0 1 127 74L122 66Q85 54 48 66Z", fill=tone, stroke=INK, stroke_width=LINE,
               stroke_linejoin="round")
    if colour:
        for hole in (ellipse(85, 84, 41.5, 40), *gloves):
            clothes = cut_out(hole, clothes)
        return group(clothes + cap, at=(0, hop))
    head = circle(85, 80, 42, fill="#F4F7FA", stroke=INK, stroke_width=LINE) + ellipse(
        85, 86, 33, 29, fill=SKIN, stroke=INK, stroke_width=2.4)
    mouth = "M67 93Q85 99 103 93Q101 112 85 112Q69 112 67 93Z"
    head += (path("M62 82Q70 70 78 82M92 82Q100 70 108 82", stroke=INK, stroke_width=4, fill="none",
                  stroke_linecap="round") + circle(61, 94, 6, fill="#F2603A50") + circle(109, 94, 6, fill="#F2603A50") +
             path(mouth, fill="#8E1B1B", stroke=INK, stroke_width=2.4) +
             inside(path(mouth), ellipse(85, 112, 10, 6, fill="#F2705E"),
                    path("M66 92Q85 99 104 92V96Q85 104 66 97Z", fill=WHITE)))
    return group(clothes + head + cap + hands, at=(0, hop))
