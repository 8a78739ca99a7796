"""The lucky board: a ring of cards round a window, from which the sun in a lucky hat looks on."""
from kit import *
from kit.host import sun_body, sun_face, sun_rays
from rooms.store._luck import clover
from rooms.store._packs import EDGE

LUCK = "#1F7A3A"

draw("lspin-bg", 1022, 1366, stall(1022, 1366, PALM, roof=0, light=(511, 800)),
     group(*(clover(x, y, r, line=0) for x, y, r in ((70, 240, 56), (950, 250, 64), (110, 1320, 50), (900, 1316, 58), (500, 1346, 36))),
           opacity=0.45), awning(0, 60, 1022, 90, LUCK, 80), rect(0, 0, 1022, 60, fill=NIGHT_DEEP), density=0.5)
draw("lspin-sign", 700, 130, sign(44, 5, 612, 120, LUCK, stars=False), clover(46, 62, 42), clover(654, 62, 42))
draw("lspin-board", 1004, 1040, panel(0, 0, 1004, 1040, "#14492A", radius=34), density=0.5)
for name, height, face in (("lspin-card1", 190, CREAM_SHADE), ("lspin-card2", 196, "#FFFBD0")):
    lit = height > 190
    draw(name, 180, height, rect(1.5, 1.5, 177, height - 3, 20, fill=fade(WHITE, "#FFE36A", GOLD) if lit else WOOD_DEEP, **EDGE),
         rect(9, 9, 162, 170, 14, fill=glow(WHITE, "#FFE36A", radius=0.8) if lit else fade(CREAM, face)),
         rect(14, 132, 152, 44, 11, fill=ACCEPT if lit else darker(LUCK, 0.15)))
draw("lspin-window", 560, 560, rect(1.5, 1.5, 557, 557, 30, fill=BRASS, **EDGE),
     inside(rect(22, 22, 516, 516, 14), rect(0, 0, 560, 560, fill=fade("#2C7FD0", SKY)), rays(280, 280, 400),
            *(circle(280, 520, 330 - 18 * i, fill="none", stroke=colour, stroke_width=19, opacity=0.55)
              for i, colour in enumerate((RED, "#F58220", GOLD, PALM, PEOPLE, VIP))),
            ellipse(130, 560, 260, 90, fill=darker(PALM, 0.1)), ellipse(450, 570, 260, 90, fill=PALM)),
     rect(22, 22, 516, 516, 14, fill="none", stroke=WOOD_DEEP, stroke_width=5), density=0.5)

# The sun, 420 across with its hat; its faces and pupils lie on it.
HAT = (path("M-62 0L-74 -92Q0 -108 74 -92L62 0Z", fill=fade(lighter(LUCK, 0.3), LUCK, end=(1, 0)), **EDGE) +
       path("M-63 -8L-67 -36H67L63 -8Z", fill=INK) + rect(-18, -40, 36, 36, 5, fill="none", stroke=GOLD, stroke_width=7) +
       rect(-104, -10, 208, 24, 12, fill=fade(lighter(LUCK, 0.25), LUCK), **EDGE) + clover(52, -62, 24, lighter(PALM, 0.2), 2))
draw("ls-sun", 440, 440, sun_rays(220, 240, 190), sun_body(220, 240, 135), group(HAT, at=(208, 140), turn=-8))
WHITES = "".join(ellipse(x, 20, 9.5, 11.5, fill=WHITE, stroke=INK, stroke_width=2.4) for x in (22, 50))
draw("ls-a2-base", 180, 120, group(sun_face("look"), WHITES, scale=2.5))
draw("ls-beam", 180, 120, group(sun_face("beam"), scale=2.5))
draw("ls-eyes", 100, 36, *(ellipse(x, 18, 12, 16, fill=fade("#15345F", INK)) + circle(x - 4, 12, 4.5, fill=WHITE) for x in (15, 85)))
draw("ls-anima3-chip", 80, 80, chip(40, 40, 40))
draw("ls-anima4-cashin", 100, 70, notes(0, 0, 100, 70, 1))
draw("ls-anima6_0000", 500, 500, circle(250, 250, 250, fill=glow(WHITE, (0.4, "#FFE36AC0"), "#FFE36A00")), density=0.5)
draw("ls-offer", 360, 200, rect(30, 110, 300, 90, 18, fill=NIGHT, **EDGE), sheet(0, 0, 360, 132))
