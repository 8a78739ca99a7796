"""The small signs of the login and of the account box."""
from kit import *

PEN = pen(2.4, round_ends=True)


def envelope():
    return rect(-18, -13, 36, 26, 4, fill=WHITE, **PEN) + path("M-16 -10L0 3L16 -10", fill="none", **{**PEN, "stroke": RED})


def phone():
    return rect(-11.5, -19.5, 23, 39, 5, fill=WHITE, **PEN) + rect(-7.5, -14, 15, 23, 1.5, fill=SKY) + circle(0, 14, 2, fill=INK)


def friends():
    """The social network has no mark of its own here: two people."""
    person = lambda x, y, tone: (path(f"M{x - 13} {y + 22}a13 15 0 0 1 26 0Z", fill=tone, **PEN) +  # noqa: E731
                                 circle(x, y, 8.5, fill=tone, **PEN))
    return person(9, -11, SKY_PALE) + person(-8, -4, WHITE)


draw("icon-mail_sk", 40, 30, group(envelope(), at=(20, 15)))
draw("icon-phone_sk", 26, 42, group(phone(), at=(13, 21)))
draw("btn-fb1f_sk", 50, 60, group(friends(), at=(25, 31)))
for name, colour, sign_ in (("fb", PEOPLE, friends()), ("mail", "#F58220", envelope()), ("phone", PALM, phone())):
    draw(f"svo-{name}seal", 50, 50, circle(25, 25, 23.5, fill=fade(lighter(colour, 0.2), darker(colour, 0.15)), **PEN),
         group(sign_, at=(25, 25), scale=0.74))
draw("chip-incentive_sk", 64, 64, chip(32, 32, 31))

draw("iconeatencao", 120, 110,
     path("M60 14L108 97H12Z", fill=INK, stroke=INK, stroke_width=23, stroke_linejoin="round"),
     path("M60 14L108 97H12Z", fill=GOLD, stroke=GOLD, stroke_width=16, stroke_linejoin="round"),
     path("M60 36V68M60 87V87.1", stroke=INK, stroke_width=12, stroke_linecap="round"))
draw("svo-confirmed", 220, 220, rays(110, 110, 110, 16, GOLD, 0.8), sphere(110, 110, 74, PALM), glyph("check", 110, 110, 84),
     density=0.7)
draw("check-green_sk", 40, 36, glyph("check", 20, 18, 34, PALM))

for i in range(12):
    draw(f"Loading{i + 1:04}", 48, 48, *(
        circle(24 + 18 * math.sin(math.tau * (i - k) / 12), 24 - 18 * math.cos(math.tau * (i - k) / 12), 4.8 - k * 0.32,
               fill=clear(PEOPLE, 1 - k / 10)) for k in range(9)))
