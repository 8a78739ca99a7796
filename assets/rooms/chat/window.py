"""The chat's top bar, its menu and its settings."""
from kit import *

LIGHT = "#FFF9E6"
ROUND = {"stroke_linecap": "round", "stroke_linejoin": "round"}

for name, colour in ("zuv-menu", LIGHT), ("zuv-menu2", "#76685E"):
    draw(name, 12, 32, *(circle(6, y, 4, fill=colour) for y in (4, 16, 28)))

draw("icon_muted2", 34, 34, path("M3 12H9L18 5V29L9 22H3Z", fill=LIGHT, stroke=LIGHT, stroke_width=2, **ROUND),
     path("M23 13L31 21M31 13L23 21", stroke=LIGHT, stroke_width=3, **ROUND))
draw("icon_blocked2", 34, 34, circle(17, 17, 13, fill="none", stroke=LIGHT, stroke_width=4), path("M8 8L26 26", stroke=LIGHT, stroke_width=4))

EDGE = {"stroke": INK, "stroke_width": 2, **ROUND}
BOW = path("M22 13C10 14 8 2 15 3Q20 4 22 13Q24 4 29 3C36 2 34 14 22 13Z", fill=GOLD, **EDGE)
draw("top-icon-gift", 44, 46, rect(6, 20, 32, 24, 3, fill=fade(RED_SHADE, (0.3, RED), RED), **EDGE),
     rect(2, 13, 40, 10, 3, fill=lighter(RED, 0.15), **EDGE), rect(18, 13, 8, 31, fill=GOLD, **EDGE), BOW)

PENCIL = (rect(-4.5, -16, 9, 24, 2, fill=TOURNEYS, **EDGE) + path("M-4.5 8H4.5L0 17Z", fill=SAND, **EDGE) +
          rect(-4.5, -16, 9, 6, 2, fill="#F2609A", **EDGE))
draw("top-icon-edit2", 32, 32, group(group(PENCIL, turn=45), at=(16, 16)))

for name, colour, knob_x in ("zuv-toggleon", PALM, 66), ("zuv-toggleoff", OFF, 26):
    draw(name, 92, 52, rect(2, 2, 88, 48, 24, fill=fade(darker(colour, 0.25), (0.4, colour), colour), stroke=INK, stroke_width=LINE),
         circle(knob_x, 26, 19, fill=fade(WHITE, PAPER), stroke=INK, stroke_width=2))

# Its top stays behind the bar.
draw("bgbonuty", 230, 96, rect(2, -30, 226, 123, 24, fill=BRASS, stroke=INK, stroke_width=LINE), rect(9, -30, 212, 116, 18, fill=fade(CREAM_SHADE, CREAM)))
