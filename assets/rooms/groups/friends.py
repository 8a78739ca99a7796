"""Gifts, invitations, and choosing among friends."""
from kit import *

EDGE = pen()


def head(x, y, size, colour):
    """Somebody, as a sign: a head over shoulders."""
    return group(path("M-20 24Q-20 4 0 4T20 24Z", fill=colour), circle(0, -10, 11, fill=colour), at=(x, y), scale=size / 48)


def balloon(colour):
    return path("M-20 -16H20Q25 -16 25 -11V8Q25 13 20 13H-4L-16 23V13H-20Q-25 13 -25 8V-11Q-25 -16 -20 -16Z", fill=colour)


bow = "".join(group(path("M0 0C8 -32 44 -28 32 -6Q24 2 0 0Z", fill=fade(lighter(GOLD, 0.4), GOLD_SHADE), **EDGE), at=(65, 40),
                    scale=(side, 1)) for side in (-1, 1))
draw("gift", 130, 130, group(
    rect(22, 58, 86, 62, 6, fill=fade(darker(RED, 0.3), (0.2, RED), RED_SHADE), **EDGE), bow,
    rect(14, 38, 102, 26, 6, fill=fade(lighter(RED, 0.3), RED), **EDGE), rect(55, 38, 20, 82, fill=BRASS, **EDGE),
    turn=-8, about=(65, 70)))

cart = (rect(22, 150, 136, 66, 10, fill=CREAM, **EDGE) +
        inside(rect(24, 152, 132, 62, 8), *(rect(x, 150, 17, 66, fill=PEOPLE) for x in range(31, 150, 34))) +
        rect(12, 140, 156, 16, 7, fill=BRASS, **EDGE) +
        "".join(circle(x, 218, 19, fill=RED, **EDGE) + circle(x, 218, 7, fill=GOLD, **EDGE) for x in (50, 130)))
cone = path("M140 100L152 142L164 100Z", fill="#E8B060", **EDGE) + sphere(152, 92, 16, "#F58CB4")
draw("sorveteiro", 180, 240, sun_rays(76, 80, 76), sun_body(76, 80, 56), group(sun_face("beam"), at=(42, 54), scale=0.95), cone, cart)

draw("big_chip", 200, 200, rays(100, 100, 100, 12, GOLD, 0.9), chip(100, 100, 80))
draw("area", 60, 60, path("M6 56V20Q6 6 20 6H56", fill="none", stroke=GOLD_SHADE, stroke_width=5, stroke_linecap="round"),
     star(27, 27, 12))

draw("verify-empty", 40, 40, rect(2, 2, 36, 36, 9, fill=WHITE, stroke=NIGHT_LIGHT, stroke_width=3))
draw("verify-full", 40, 40, rect(2, 2, 36, 36, 9, fill=ACCEPT, stroke=darker(ACCEPT), stroke_width=3),
     glyph("check", 20, 20, 28, edge=None))
draw("cancelP", 36, 36, sphere(18, 18, 17.5, RED, 2), glyph("close", 18, 18, 22, edge=None))
draw("icon_unblock", 36, 36, sphere(18, 18, 17.5, ACCEPT, 2), glyph("back", 18, 18, 22, edge=None))
draw("search", 32, 32, glyph("search", 16, 16, 28, NIGHT_LIGHT, edge=None))
draw("edit_sk", 50, 50, group(path("M-6 -20H6V12L0 23L-6 12Z", fill=GOLD, **EDGE), rect(-6, -22, 12, 9, 3, fill=RED, **EDGE),
                              path("M-6 12H6", **EDGE), at=(25, 25), turn=42))

draw("friend_card_off", 215, 80, sheet(0, 0, 215, 80, 14, CREAM_SHADE))
draw("friend_card_on", 215, 80, rect(2, 2, 211, 75, 13, fill=clear(PALM, 0.16), stroke=ACCEPT, stroke_width=4),
     circle(64, 58, 14, fill=ACCEPT), glyph("check", 64, 58, 20, edge=None))

APPS = (
    (PEOPLE, balloon(WHITE)),
    (RED, rect(-25, -17, 50, 34, 5, fill=WHITE) + path("M-22 -13L0 4L22 -13", fill="none", stroke=RED, stroke_width=4)),
    (GOLD_SHADE, path("M-25 2L25 -20L16 21L2 11L-5 21L-9 7Z", fill=WHITE)),
    (SEA, balloon(WHITE) + "".join(circle(x, -1, 4, fill=SEA) for x in (-12, 0, 12))),
    (VIP, path("M14 -16L-14 0L14 16", fill="none", stroke=WHITE, stroke_width=5) +
     "".join(circle(x, y, 9, fill=WHITE) for x, y in ((14, -16), (-14, 0), (14, 16)))),
)
draw("invite_apps1", 640, 110, *(rect(22 + 124 * i, 5, 100, 100, 26, fill=fade(lighter(colour, 0.2), darker(colour, 0.1))) +
                                 group(mark, at=(72 + 124 * i, 55), scale=1.3) for i, (colour, mark) in enumerate(APPS)))

for name, height in (("zuv_popup_small", 310), ("zuv_popup", 506), ("zuv_popup_big", 700)):
    draw(name, 520, height, notice(520, height, PEOPLE), density=0.6)
draw("invite_crowd", 768, 250, rect(0, 0, 768, 250, fill=fade(PEOPLE, NIGHT_LIGHT)),
     *(head(x, y, 84, "#FFFFFF1C") for y, left in ((50, 40), (190, 100)) for x in range(left, 768, 124)), density=0.5)
