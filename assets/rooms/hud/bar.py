"""The bar over the lobby and the rooms: its counters, the level bar at the bottom, the banner's icon."""
from kit import *

draw("hudtop-base", 32, 76, rect(-4, 0, 40, 76, fill=fade(NIGHT_LIGHT, (0.35, NIGHT), NIGHT_DEEP)),
     rect(-4, 68, 40, 6, fill=BRASS), rect(-4, 74, 40, 2, fill=INK))
draw("hudtop-line", 3, 68, rect(0, 8, 1.5, 52, fill="#0A103090"), rect(1.5, 8, 1.5, 52, fill="#FFFFFF30"))

for name, width, icon in (("hudtop-greens", 200, notes(0, 4, 66, 52)), ("hudtop-chips", 230, chip(30, 30, 28))):
    draw(name, width, 60, rect(20, 5, width - 22, 50, 24, fill=BRASS, stroke=INK, stroke_width=LINE),
         groove(25, 10, width - 32, 40, "#111C44", 19), icon)

draw("hudkm-base", 32, 42, rect(-4, 0, 40, 42, fill=fade(NIGHT, NIGHT_DEEP)), rect(-4, 0, 40, 1.5, fill=INK),
     rect(-4, 1.5, 40, 3.5, fill=BRASS))
draw("hudkm-flag", 40, 34, chequers(7, 3, 4, 3, 7), rect(7, 3, 28, 21, fill="none", stroke=INK, stroke_width=1.5),
     rect(3, 1, 4.5, 32, 2, fill=BRASS, stroke=INK, stroke_width=1))

draw("pop_info_tag", 100, 100, circle(50, 50, 47, fill=BRASS, stroke=INK, stroke_width=LINE),
     circle(50, 50, 39, fill=fade(lighter(CALM_BLUE, 0.3), darker(CALM_BLUE, 0.15))), glyph("info", 50, 50, 52))
