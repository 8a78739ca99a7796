"""The ten faces that a player can choose, and that of a guest. Each keeps inside the disc to which most screens
cut it, and has a ground of its own, so that they stay apart when they are small."""
from kit import *

SIZE = 165
PEN = pen(3, round_ends=True)
STROKE = {**PEN, "fill": "none"}
FAIR, ROSY, TAN, BROWN, DEEP = "#FFD9B8", "#FBC6A4", "#E5A872", "#B87748", "#8A5433"
SHOULDERS = "M-62 90C-60 58 -36 50 0 50C36 50 60 58 62 90Z"


def lit(colour):
    return fade(lighter(colour, 0.22), colour, darker(colour, 0.14), start=(0.2, 0), end=(0.8, 1))


def shape(d, colour):
    return path(d, fill=lit(colour), **PEN)


def puffs(places, radius, colour):
    """Curls: many discs under one outline."""
    return ("".join(circle(x, y, radius + 3, fill=INK) for x, y in places) +
            "".join(circle(x, y, radius, fill=colour) for x, y in places))


def arc_of(radius, first, last, count, lift=0):
    turns = (math.radians(first + (last - first) * i / (count - 1)) for i in range(count))
    return [(radius * math.sin(turn), -radius * math.cos(turn) + lift) for turn in turns]


# Everything on a head is drawn around the middle of the face, which is 80 across.
def eyes(kind):
    if kind == "happy":
        return path("M-23 4Q-16 -5 -9 4M9 4Q16 -5 23 4", **{**STROKE, "stroke_width": 3.6})
    if kind == "shades":
        return (path("M-38 -5H38", **STROKE) + path("M-32 -7H-4V4Q-5 14 -18 14T-32 4ZM32 -7H4V4Q5 14 18 14T32 4Z", fill=NIGHT, **PEN) +
                path("M-24 5L-18 -2M12 5L18 -2", stroke=SKY, stroke_width=3, stroke_linecap="round"))
    text = "".join(ellipse(x, 2, 5, 6.6, fill=INK) + circle(x - 1.6, -0.6, 2, fill=WHITE) for x in (-16, 16))
    if kind == "lashes":
        text += path("M-20 -1L-25 -4M20 -1L25 -4", **{**STROKE, "stroke_width": 2.6})
    if kind == "glasses":
        text += "".join(circle(x, 2, 12.5, fill="#FFFFFF40", stroke="#B51415", stroke_width=3) for x in (-16, 16))
        text += path("M-4 1H4", stroke="#B51415", stroke_width=3)
    return text


def mouth(laughs):
    if not laughs:
        return path("M-11 22Q0 33 11 22", **{**STROKE, "stroke_width": 3.4})
    lips = "M-13 21Q0 25 13 21Q12 35 0 35T-13 21Z"
    return (path(lips, fill="#8E1B1B") + inside(path(lips), ellipse(0, 36, 8, 6, fill="#F2705E"), rect(-14, 19, 28, 7, fill=WHITE)) +
            path(lips, **{**STROKE, "stroke_width": 2.4}))


def portrait(name, ground, skin, shirt, behind="", hair="", look="dots", laughs=False, beard="", extra=""):
    head = ("".join(circle(x, 5, 8, fill=skin, **PEN) for x in (-40, 40)) + ellipse(0, 0, 40, 43, fill=lit(skin), **PEN) +
            "".join(ellipse(x, 17, 8, 5.5, fill=clear("#F25040", 0.18 if skin in (BROWN, DEEP) else 0.36)) for x in (-26, 26)) + beard + mouth(laughs) + eyes(look) +
            path("M-4 13Q0 17 4 13", fill="none", stroke=darker(skin, 0.4), stroke_width=2.6, stroke_linecap="round"))
    body = shape(SHOULDERS, shirt) + path("M-14 36V52Q0 66 14 52V36Z", fill=darker(skin, 0.12), **PEN)
    draw(name, SIZE, SIZE, rect(0, 0, SIZE, SIZE, fill=glow(lighter(ground, 0.5), ground, centre=(0.4, 0.35), radius=0.75)),
         group(behind, body, head, hair, extra, at=(SIZE / 2, 84)))


def rings(colour=GOLD):
    return "".join(circle(x, 20, 6, fill="none", stroke=colour, stroke_width=3.4) for x in (-42, 42))


def flower(x, y, colour):
    return puffs([(x + px, y + py) for px, py in arc_of(8, 0, 288, 5)], 6, colour) + circle(x, y, 4.5, fill=GOLD)


portrait("prof_01_sk", "#5BB8F0", FAIR, RED, laughs=True,
         hair=shape("M-41 -2C-52 -34 -30 -52 -12 -52C-8 -66 14 -66 10 -55C34 -58 52 -34 41 -2C38 -14 34 -20 28 -25C12 -16 -14 -18 -28 -26"
                    "C-36 -18 -38 -12 -41 -2Z", "#E07A22"))
portrait("prof_02_sk", "#FFC94A", TAN, "#1FA39A", look="lashes", laughs=True,
         behind=shape("M-46 -20C-46 -66 46 -66 46 -20C50 10 62 40 48 62H-48C-62 40 -50 10 -46 -20Z", "#3B2A3A"),
         hair=shape("M-42 4C-52 -60 52 -66 42 4C36 -10 22 -18 10 -30C-2 -16 -28 -16 -42 4Z", "#3B2A3A"), extra=flower(-32, -34, "#F0527A"))
portrait("prof_03_sk", "#6CCB6A", BROWN, GOLD, laughs=True,
         hair=shape("M-42 -14C-42 -66 42 -66 42 -14Q0 -28 -42 -14Z", PEOPLE) + shape("M-44 -14Q0 -34 44 -14Q56 -6 40 -9Q0 -20 -40 -9Q-56 -6 -44 -14Z", NIGHT_LIGHT) +
         star(0, -39, 10))
portrait("prof_06_sk", "#B58AE6", ROSY, "#F58220", look="glasses",
         behind=circle(0, -54, 17, fill=lit("#E4E8F2"), **PEN),
         hair=shape("M-42 2C-54 -62 54 -62 42 2C38 -18 14 -18 0 -32C-14 -18 -38 -18 -42 2Z", "#E4E8F2"),
         extra="".join(circle(x, y, 4, fill=WHITE, stroke=INK, stroke_width=1.6) for x, y in arc_of(26, 120, 240, 7, 42)))
portrait("prof_07_sk", "#F58A5A", TAN, "#F4F6FA", look="shades",
         hair=shape("M-41 -6C-46 -30 -36 -40 -30 -42C-34 -70 30 -68 42 -50C36 -48 34 -46 34 -42C42 -34 44 -20 41 -6C36 -14 34 -22 30 -26"
                    "Q0 -18 -30 -26C-34 -22 -36 -14 -41 -6Z", "#2B2630"))
portrait("prof_08_sk", "#3FC7C0", FAIR, "#E8457A", look="lashes",
         behind="".join(shape(f"M{36 * s} -22C{72 * s} -32 {74 * s} 20 {58 * s} 42C{52 * s} 24 {40 * s} 16 {36 * s} -22Z", "#F7C325") for s in (-1, 1)),
         hair=shape("M-42 0C-54 -64 54 -64 42 0C36 -6 32 -14 30 -22Q20 -12 8 -16L4 -26Q-6 -12 -28 -18C-32 -12 -36 -6 -42 0Z", "#F7C325"),
         extra="".join(circle(x, -24, 7, fill=RED, **PEN) for x in (-42, 42)))
portrait("prof_13_sk", "#F4E08A", DEEP, PALM, look="happy", laughs=True,
         hair=puffs(arc_of(39, -68, 68, 8, -4) + arc_of(46, -36, 36, 4, -4), 11, "#2B2024"),
         extra=path("M0 66L-17 57V75ZM0 66L17 57V75Z", fill=RED, **PEN))
portrait("prof_23_sk", "#F590B8", DEEP, "#8A4FC0", look="lashes", laughs=True,
         behind=puffs(arc_of(46, -112, 112, 10, -8), 19, "#35222A"),
         hair=puffs(arc_of(38, -56, 56, 6, -2), 10, "#35222A") + shape("M-44 -22Q0 -62 44 -22L40 -36Q0 -70 -40 -36Z", GOLD), extra=rings())
portrait("prof_30_sk", "#4A74D0", ROSY, NIGHT,
         beard=shape("M-40 6Q-30 22 -16 17Q0 12 16 17Q30 22 40 6C46 44 20 60 0 60S-46 44 -40 6Z", "#F4F6FA"),
         hair=shape("M-38 -26C-62 -44 -36 -62 0 -62S62 -44 38 -26Z", "#F4F6FA") + shape("M-40 -30H40L43 -16Q0 -6 -43 -16Z", NIGHT) +
         star(0, -44, 11))
portrait("prof_51_sk", "#E8574C", FAIR, "#6EC6F0", look="happy",
         behind=shape("M-46 -16H46C56 14 54 38 36 44H-36C-54 38 -56 14 -46 -16Z", "#8A451B"),
         hair=shape("M-42 2L-40 -24H40L42 2Q30 -8 22 -18Q0 -6 -24 -16Q-32 -6 -42 2Z", "#8A451B") +
         ellipse(0, -29, 68, 13, fill=lit(SAND), **PEN) + shape("M-34 -32C-34 -72 34 -72 34 -32Q0 -24 -34 -32Z", SAND) +
         shape("M-34 -32L-32 -43Q0 -36 32 -43L34 -32Q0 -24 -34 -32Z", PALM))

draw("avatar_default_sk", SIZE, SIZE, rect(0, 0, SIZE, SIZE, fill=fade("#E3EBF5", "#C4D2E6")),
     group(path(SHOULDERS, fill=OFF), ellipse(0, -2, 38, 41, fill=OFF), at=(SIZE / 2, 80)), density=0.6)
