"""The kart of the race and its driver, from the side, facing right."""
import math

from .paint import *
from .pieces import *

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
    # the one without a driver is also shown mirrored
    mark = letters("7", 22, 160, 150, face="round", fill=INK) if driver else star(160, 142.5, 11)
    return visor + circle(160, 142, 14.5, fill=WHITE, stroke=INK, stroke_width=2.4) + mark


def kart_cover(colour, driver=True):
    """The colour layer that lies exactly over the kart."""
    holes = [circle(68, 153, 32.5), circle(240, 157, 28.5), circle(160, 142, 15.7)]
    if driver:
        holes.append(path(VISOR, stroke="#000", stroke_width=2.6))
    text = kart_paint(colour, helmet=driver)
    for hole in holes:
        text = cut_out(hole, text)
    return text


def cup():
    """The winner's cup, held at its stem at 0, 0."""
    gold = fade("#FFF6C0", (0.4, GOLD), "#D9861A", start=(0, 0), end=(1, 0.3))
    edge = {"stroke": INK, "stroke_width": LINE, "stroke_linejoin": "round"}
    ears = "M-19 -50C-38 -54 -34 -28 -13 -26M19 -50C38 -54 34 -28 13 -26"
    return group(
        path(ears, fill="none", stroke=INK, stroke_width=9), path(ears, fill="none", stroke=GOLD, stroke_width=4),
        path("M-21 -58H21C21 -32 14 -22 4 -18V14H-4V-18C-14 -22 -21 -32 -21 -58Z", fill=gold, **edge),
        rect(-14, 13, 28, 9, 3, fill=gold, **edge), star(0, -41, 9, WHITE))


def winner_face(shout):
    """Around 0, 0: the sun's eyes and cheeks, and a mouth that opens with the shout."""
    text = "".join(circle(side * 25, 14, 9, fill=glow("#F2603AA0", "#F2603A00")) for side in (-1, 1))
    for x in (-13, 13):
        if shout > 0.75:
            text += path(f"M{x - 8} 3Q{x} -10 {x + 8} 3", fill="none", stroke=INK, stroke_width=3.8,
                         stroke_linecap="round")
        else:
            text += (ellipse(x, -1, 8, 9.5, fill=WHITE, stroke=INK, stroke_width=2.2) +
                     ellipse(x - 1, 0, 4.6, 6, fill="#15345F") + circle(x - 2.5, -2.5, 1.9, fill=WHITE))
    low = 26 + 7 * shout
    mouth = f"M-17 12Q0 17 17 12Q15 {low:.1f} 0 {low:.1f}Q-15 {low:.1f} -17 12Z"
    return (text + path(mouth, fill="#8E1B1B", stroke=INK, stroke_width=2.4, stroke_linejoin="round") +
            inside(path(mouth), ellipse(0, low, 9, 6, fill="#F2705E"), path("M-18 11Q0 17 18 11V15Q0 21 -18 15Z", fill=WHITE)))


def cheering(beat, colour=None):
    """Upper body in 240 x 240: he ducks, jumps and thrusts the cup up; head and cup come a little late. With a colour,
    only the clothes that bear it."""
    wave = lambda late: math.sin((beat - late) * math.tau)  # noqa: E731
    jump, swing, nod = wave(0), wave(0.08), wave(0.18)
    paint = colour or "#C9D2DC"
    tone = fade(lighter(paint, 0.30), paint, darker(paint, 0.25))
    edge = {"stroke": INK, "stroke_width": LINE, "stroke_linejoin": "round"}

    # around the middle between the shoulders
    hands = [(-66 + 5 * swing, -66 - 20 * swing), (70 - 9 * nod, -52 - 30 * nod)]
    elbows = [(-74 + 18 * swing, -2 - 20 * swing), (80 - 18 * nod, 8 - 24 * nod)]
    arms = "".join(f"M{math.copysign(24, hx)} 8Q{ex:.1f} {ey:.1f} {hx:.1f} {hy:.1f}"
                   for (hx, hy), (ex, ey) in zip(hands, elbows))
    clothes = "".join(
        path(arms, stroke=tint, stroke_width=width, fill="none", stroke_linecap="round")
        for tint, width in ((INK, 27), (paint, 21)))
    clothes += path("M-38 110C-42 30 -36 -8 0 -10C36 -8 42 30 38 110Z", fill=tone, **edge)  # runs on below the picture
    clothes += path("M-8 0V110M8 0V110", stroke="#FFFFFFB0", stroke_width=5, fill="none")

    held = {"at": hands[0], "turn": -3 + 9 * nod}
    head = {"at": (0, -46 - 3 * nod), "turn": 9 * nod, "about": (0, 30)}
    helmet = cut_out(ellipse(0, 9, 35.5, 30.5), circle(0, 0, 44, fill=tone, **edge),
                     path("M-29 -24Q-20 -36 -5 -38", fill="none", stroke="#FFFFFFB0", stroke_width=4.5,
                          stroke_linecap="round"))
    if colour:
        foot = group(rect(-15.5, 11.5, 31, 12, 4), **held)
        for hole in (group(circle(0, 0, 44), **head), foot, *(circle(x, y, 15.5) for x, y in hands)):
            clothes = cut_out(hole, clothes)
        body = clothes + group(helmet, **head)
    else:
        body = clothes + group(circle(0, 0, 43, fill=INK), ellipse(0, 9, 34, 29, fill=SKIN, stroke=INK, stroke_width=3),
                               group(winner_face((swing + 1) / 2), at=(0, 2)), helmet, **head)
        body += group(cup(), **held)
        for x, y in hands:
            body += circle(x, y, 14, fill=WHITE, **edge) + path(f"M{x - 4:.1f} {y - 6:.1f}v9M{x + 3:.1f} {y - 7:.1f}v9",
                                                                stroke="#9AA8B8", stroke_width=2.4, fill="none")
    return group(group(body, at=(129, 178 - 9 * jump)), turn=4 * swing, about=(129, 240))
