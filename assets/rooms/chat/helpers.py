"""Who speaks for the house in the chat, and the pictures above an almost empty list."""
from kit import *


def sun(x, y, radius, mood="beam"):
    k = radius / 65
    return sun_body(x, y, radius) + group(sun_face(mood), at=(x - 43 * k, y - 26 * k), scale=1.2 * k)


def person(x, y, radius, colour):
    disc = circle(x, y, radius, fill=lighter(colour, 0.6))
    return disc + inside(disc, circle(x, y - radius * 0.2, radius * 0.36, fill=colour), ellipse(x, y + radius * 0.85, radius * 0.7, radius * 0.58, fill=colour))


def words(x, y, width, colour="#CDBFA9"):
    return rect(x, y, width, 10, 5, fill=colour)


HEADSET = {"fill": "none", "stroke": NIGHT, "stroke_linecap": "round"}
draw("avatar-support", 100, 100, circle(50, 50, 50, fill=fade(SKY, SKY_PALE)), sun(50, 53, 36),
     path("M15 52A35 37 0 0 1 85 52", stroke_width=6, **HEADSET), path("M84 62Q82 84 60 84", stroke_width=3.5, **HEADSET),
     *(rect(x, 43, 13, 23, 6, fill=RED, stroke=INK, stroke_width=2) for x in (8, 79)), ellipse(58, 84, 6.5, 4.5, fill=INK))

draw("avatar-corval", 130, 130, sun_rays(65, 65, 64), sun(65, 65, 42))
draw("invite-iconfb", 75, 75, rect(3, 3, 69, 69, 18, fill=WHITE), person(28, 32, 19, PEOPLE), person(48, 45, 19, NIGHT_LIGHT))

COLOURS = (PEOPLE, PALM, TOURNEYS, VIP, RED)
draw("invite-boxfb", 768, 150, rect(0, 0, 768, 150, fill=fade("#E6F5FF", "#C9E8FB")),
     group(*(person(x, y, r, COLOURS[i]) for i, (x, y, r) in enumerate(((700, 104, 34), (742, 40, 22), (634, 126, 18), (214, 120, 20)))), opacity=0.45),
     density=0.5)
draw("lista_invite", 768, 200, bunting(-10, 778, 6, 26, 15),
     *(person(x, y, r, COLOURS[i % 5]) for i, (x, y, r) in enumerate(((240, 140, 38), (528, 140, 38), (140, 110, 28), (628, 110, 28)))), density=0.5)

draw("invite-tutorialsala", 330, 200, sheet(0, 0, 330, 200, colour=SKY_PALE),
     *(person(50, 42 + 56 * i, 22, COLOURS[i]) + words(86, 37 + 56 * i, 190 - 40 * i, "#9DC3DE") for i in range(3)),
     circle(50, 98, 28, fill="none", stroke=GOLD, stroke_width=5), hand(34, 112, 76, -20))
draw("invite-tutorialsala2", 60, 150, person(30, 34, 26, PEOPLE), circle(48, 52, 11, fill=ACCEPT), glyph("plus", 48, 52, 15, edge=None),
     path("M14 94H46Q56 94 56 104V120Q56 130 46 130H26L12 142L14 130Q4 130 4 120V104Q4 94 14 94Z", fill=TOURNEYS),
     *(circle(x, 112, 3.5, fill=WHITE) for x in (18, 30, 42)))
