"""The signs on the buttons of the settings panel, the bingo rooms' daubers among them."""
from kit import *

EDGE = pen(4, round_ends=True)
SKIN = "#F7C59B"


def lit(colour):
    return fade(lighter(colour, 0.35), colour, darker(colour, 0.15))


def cord(d, colour, width):
    """A thick line with an outline."""
    ends = {"fill": "none", "stroke_linecap": "round", "stroke_linejoin": "round"}
    return path(d, stroke=INK, stroke_width=width + 7, **ends) + path(d, stroke=colour, stroke_width=width, **ends)


def icon(name, *body):
    draw(f"menu-ic-{name}", 90, 90, *body)


def person(shirt, hair_behind="", hair=""):
    return (hair_behind + path("M14 84Q14 58 45 58Q76 58 76 84Z", fill=lit(shirt), **EDGE) +
            circle(45, 37, 22, fill=lit(SKIN), **EDGE) + hair + circle(37, 39, 2.8, fill=INK) + circle(53, 39, 2.8, fill=INK) +
            path("M38 47Q45 54 52 47", fill="none", **{**EDGE, "stroke_width": 3}))


fringe = "M22 37Q20 11 45 11Q70 11 68 37Q58 33 52 24Q40 34 22 37Z"
icon("profile", circle(45, 45, 41, fill=lit(SKY)),
     inside(circle(45, 45, 40), group(person(RED, hair=path(fringe, fill=WOOD_DEEP, **EDGE)), at=(2.2, 8), scale=0.95)),
     circle(45, 45, 41, fill="none", **EDGE))
icon("vmasc", person(PEOPLE, hair=path("M23 33Q22 10 45 10Q68 10 67 33Q60 24 45 24Q30 24 23 33Z", fill="#4A2C17", **EDGE)))
icon("vfem", person("#EC3F9E", path("M16 66Q12 8 45 8Q78 8 74 66Z", fill=lit("#E08A2B"), **EDGE),
                    path(fringe, fill=lit("#E08A2B"), **EDGE)))
icon("vnone", cord("M45 17A28 28 0 1 0 45.1 17M26 26L64 64", "#F0523A", 9))
icon("music1", cord("M34 66V24L72 14V58M34 33L72 23", PEOPLE, 7), ellipse(24, 68, 14, 11, fill=lit(PEOPLE), **EDGE),
     ellipse(62, 60, 14, 11, fill=lit(PEOPLE), **EDGE))
icon("fx2", path("M9 34H24L44 16V76L24 58H9Z", fill=lit(PEOPLE), **EDGE), cord("M57 33Q65 46 57 59M69 22Q85 46 69 70", WHITE, 5))
icon("zuv", path("M26 12H64Q84 12 84 32V44Q84 64 64 64H42L20 82L24 64Q6 62 6 44V32Q6 12 26 12Z", fill=fade(WHITE, SKY_PALE), **EDGE),
     *(circle(x, 38, 6, fill="#C4217E") for x in (27, 45, 63)))
icon("live", circle(22, 20, 13, fill=lit(GOLD), **EDGE), circle(68, 20, 13, fill=lit(GOLD), **EDGE),
     cord("M26 74L20 82M64 74L70 82", GOLD, 3), circle(45, 48, 33, fill=lit(RED), **EDGE), circle(45, 48, 24, fill=WHITE),
     path("M45 32V48L56 55", fill="none", **{**EDGE, "stroke_width": 5}))
icon("vip", path("M14 72L7 26L29 43L45 14L61 43L83 26L76 72Z", fill=lit(GOLD), **EDGE),
     rect(13, 66, 64, 13, 5, fill=lit(GOLD_SHADE), **EDGE), gem(1, 45, 51, 12))
icon("help2", circle(45, 45, 28, fill="none", stroke=INK, stroke_width=27), circle(45, 45, 28, fill="none", stroke=WHITE, stroke_width=19),
     circle(45, 45, 28, fill="none", stroke=RED, stroke_width=19, stroke_dasharray="22 22", stroke_dashoffset=-11))
icon("how", sphere(45, 45, 40, PEOPLE, 4), gloss(45, 45, 40), glyph("help", 45, 46, 46))
draw("menu-zavi", 80, 80, sun_rays(40, 40, 39), sun_body(40, 40, 28), group(sun_face("beam"), at=(20, 28), scale=0.56))


def stamp(colour, sign_=""):
    return circle(40, 40, 33, fill=lit(colour), **EDGE) + sign_


petals = "".join(group(circle(0, -20, 15, fill=lit("#EC3F9E"), **EDGE), at=(40, 41), turn=i * 72 + 0.1) for i in range(5))
DAUBERS = {
    "daubflor": petals + circle(40, 41, 12, fill=lit(GOLD), **EDGE),
    "daubestrela": star(40, 42, 37, line=4),
    "daubcoracao": path("M40 72C-8 40 16 -4 40 24C64 -4 88 40 40 72Z", fill=lit(RED), **EDGE),
    "daubvelto": ball(40, 40, 34, PEOPLE, WHITE) + star(40, 41, 17, RED),
    "daubfolha": path("M12 68Q4 14 70 9Q76 72 12 68ZM12 68L50 30", fill=lit(PALM), **EDGE),
    "daubnuvem": path("M22 62A15 15 0 0 1 19 32A19 19 0 0 1 56 29A16 16 0 0 1 59 62Z", fill=lit(SKY), **EDGE),
    "daubtolv1": stamp(RED), "daubtolv2": stamp(PEOPLE, circle(40, 40, 15, fill=WHITE)),
    "daubtolv3": stamp(PALM, twinkle(40, 40, 24, thin=0.25)),
    "marc2": stamp(TOURNEYS, glyph("close", 40, 40, 36, edge=None)), "marc3": stamp(VIP, glyph("check", 40, 40, 36, edge=None)),
    "marc4": stamp(SEA, star(40, 41, 22, WHITE)), "marc5": gem(3, 40, 40, 36),
}
for name, body in DAUBERS.items():
    draw(f"menu-ic-{name}", 80, 80, body)
