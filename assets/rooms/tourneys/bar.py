"""The tournament along the foot of the room. Both looks reach on below, behind the level bar."""
from kit import *
from kit.stalls import *

EDGE = pen(2.5)


def header(height, colour, arrow=None):
    band = rect(0, 0, 768, height, fill=fade(darker(colour, 0.05), darker(colour, 0.2), darker(colour, 0.34)))
    return band + rect(0, 0, 768, 2, fill=INK) + rect(0, 2, 768, 3, fill=BRASS) + (glyph(arrow, 742, height / 2 + 2, 22) if arrow else "")


draw("torneiorodapemenor", 768, 94, header(94, TOURNEYS), glyph("up", 742, 27, 22), groove(534, 9, 172, 36))
draw("torneiorodapeoff", 768, 94, header(94, "#6C7A8C"))
draw("torneiorodapemaior", 768, 272, boards(0, 40, 768, 232, NIGHT), rect(488, 46, 280, 226, fill="#0A103060"),
     inside(rect(488, 46, 280, 226), rays(628, 80, 190, 20, GOLD, 0.22)), rect(486, 46, 3, 226, fill=BRASS),
     groove(498, 58, 260, 44), header(46, TOURNEYS, "down"), rect(0, 46, 768, 8, fill=fade("#0A103070", "#0A103000")))
draw("torneiomeu", 116, 172, rect(1.5, 1.5, 113, 169, 12, fill=fade(NIGHT_LIGHT, darker(NIGHT_LIGHT, 0.2)), stroke=GOLD, stroke_width=3))
draw("torneiotempo", 238, 38, rect(2.5, 2.5, 233, 33, 7, fill="none", stroke=INK, stroke_width=5),
     rect(2.5, 2.5, 233, 33, 7, fill="none", stroke=GOLD, stroke_width=2))
draw("torneioinfo", 32, 32, circle(16, 16, 14, fill=CREAM, **EDGE), glyph("info", 16, 16, 16, NIGHT, None))

rise = [(15, 3), (28, 19), (20, 19), (20, 33), (10, 33), (10, 19), (2, 19)]
draw("icsetatorneio1", 30, 36, polygon(rise, fill=fade("#8BE87A", PALM), **EDGE))
draw("icsetatorneio2", 30, 36, polygon([(x, 36 - y) for x, y in rise], fill=fade("#FF7A5C", RED), **EDGE))

for place, metal in enumerate((GOLD, "#D5DEE8", "#D98A45"), 1):
    wide = {**EDGE, "stroke_width": 5}
    draw(f"ictorneiomedalha{place}_sk", 90, 100, polygon([(14, 3), (40, 3), (56, 40), (32, 44)], fill=PEOPLE, **wide),
         polygon([(76, 3), (50, 3), (34, 40), (58, 44)], fill=RED, **wide),
         circle(45, 63, 33, fill=fade(lighter(metal, 0.4), metal, darker(metal, 0.25)), **wide),
         star(45, 64, 23, darker(metal, 0.22)))

bowl = "M28 8H92V40C92 62 78 74 66 76V92H80Q86 92 86 98V112H34V98Q34 92 40 92H54V76C42 74 28 62 28 40Z"
handles = "M28 20H10C8 44 18 54 34 56M92 20H110C112 44 102 54 86 56"
draw("torneiotaca", 120, 120, *(path(handles, fill="none", stroke=tone, stroke_width=wide, stroke_linejoin="round")
                                for tone, wide in ((INK, 12), (GOLD, 6))),
     path(bowl, fill=fade("#FFF0A0", GOLD, "#F08A1C", end=(1, 0.6)), stroke=INK, stroke_width=LINE, stroke_linejoin="round"),
     star(60, 38, 19, RED), twinkle(40, 20, 9))
