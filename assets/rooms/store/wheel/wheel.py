"""The wheel that comes with the deal of the day."""
import math

from kit import *
from rooms.store._packs import EDGE

# By what each sector wins, clockwise from the top: bonus, coins, cash, stars.
TONES = {"b": "#E07A12", "c": "#C92A26", "g": "#23863A", "s": "#7340B0"}
SECTORS = "bcgscbsgscgcgscg"


def sector(x, y, radius, first, last, **paint):
    at = lambda turn: f"{x + radius * math.sin(turn * math.tau / 16):.1f} {y - radius * math.cos(turn * math.tau / 16):.1f}"  # noqa: E731
    return path(f"M{x} {y}L{at(first)}A{radius} {radius} 0 0 1 {at(last)}Z", **paint)


draw("roulette-bg", 1022, 1366, stall(1022, 1366, STORE, roof=0, light=(511, 740)), rays(511, 740, 900, colour=GOLD, strength=0.22),
     awning(0, 60, 1022, 90, REWARDS, 80), rect(0, 0, 1022, 60, fill=NIGHT_DEEP), density=0.5)
draw("roulette-sign", 720, 120, sign(40, 0, 640, 120, STORE))
draw("roulette-base", 900, 900, circle(450, 458, 440, fill="#0A103060"), circle(450, 450, 440, fill=BRASS, **EDGE),
     circle(450, 450, 433, fill=fade(WOOD, WOOD_DEEP)), circle(450, 450, 406, fill=BRASS),
     *(group(lamp(450, 30, 7), turn=i * 11.25 + 5.6, about=(450, 450)) for i in range(32)), density=0.5)
draw("roulette-wheel", 800, 800,
     *(sector(400, 400, 399, i, i + 1, stroke=SAND, stroke_width=3.5,
              fill=glow(darker(TONES[kind], 0.35), (0.7, TONES[kind]), lighter(TONES[kind], 0.15), centre=(400, 400), radius=400, user=True))
       for i, kind in enumerate(SECTORS)), circle(400, 400, 397, fill="none", stroke=INK, stroke_width=5))
draw("segmento_black", 160, 400, sector(80, 400, 400, -0.5, 0.5, fill="#0A1030B8"), density=0.5)
draw("roulette-hub", 210, 210, circle(105, 105, 102, fill=BRASS, **EDGE), circle(105, 105, 90, fill=NIGHT), star(105, 108, 66, line=LINE))
draw("roulette-center", 190, 190, plate(0, 0, 190, 190, ACCEPT, radius=95, rim=10, shine=0))
draw("roulette-iconcashin", 76, 60, notes(0, 0, 76, 60, 3))
draw("roulette-iconficha", 62, 62, chip(31, 31, 31, "#2F7FD6"))
draw("roulette-iconbonus", 62, 62, circle(31, 31, 28, fill=CREAM, **EDGE), glyph("plus", 31, 31, 32, PALM, None))
draw("roulette-iconglimlets", 66, 66, star(33, 35, 32, line=LINE))
draw("icone_starvip_big", 110, 110, star(55, 58, 54, line=LINE))
draw("roulette-label", 240, 44, sheet(0, 0, 240, 44, 12, WHITE))
draw("roulette-sidelabel", 124, 60, sheet(0, 0, 124, 60, 12, WHITE))

# A pointer points down; the gem of a VIP level lights when the player has it.
DROP = "M0 46L-26 6A31 31 0 1 1 26 6Z"
for level, turn in ((1, 180), (2, -90), (3, 90)):
    for name, paint, colour in (("pinactive", BRASS, None), ("pin", fade(lighter(OFF), darker(OFF)), OFF)):
        x, y = 11 * math.sin(math.radians(turn)), -11 * math.cos(math.radians(turn))
        draw(f"roulette-{level}{name}", 100, 100, group(path(DROP, fill=paint, **EDGE), at=(50, 50), turn=turn),
             gem(level, 50 + x, 50 + y, 22, colour))
for frame in range(15):
    light = group(rect(-70 + frame * 9, -70, 16, 140, fill="#FFFFFFB0"), turn=25) if frame else ""
    draw(f"roulette-0pin_{frame + 1:04}", 90, 120,
         group(path(DROP, fill=BRASS, **EDGE), sphere(0, -11, 19, RED, 2), inside(path(DROP), light), at=(45, 60), scale=1.22))
