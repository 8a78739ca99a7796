"""The stall of the daily bonus: a staircase of days by the sea, and the counter below it."""
from kit import *

WIDTH = 1024
LEFT = (WIDTH - 768) / 2  # of what every screen shows
TOP = 70      # where the upper picture begins on the page


def step(day):
    x, y = LEFT + 13 + 106 * day, 640 - 28 * day - TOP
    return (rect(x, y, 106, 720 - y, 6, fill=fade(WHITE, (0.2, CREAM), CREAM_SHADE), stroke=WOOD_DEEP, stroke_width=2) +
            rect(x - 1, y - 3, 108, 12, 5, fill=BRASS, stroke=INK, stroke_width=2) +
            rect(x + 1, 660, 104, 44, fill=fade(RED, RED_SHADE) if day < 5 else fade(VIP, darker(VIP, 0.3))))


draw("daily_bg1", WIDTH, 700,
     rect(0, 0, WIDTH, 480, fill=fade(SKY, SKY_PALE)), rays(WIDTH / 2, 180, 560, 28, strength=0.4),
     cloud(70, 280, 200, 2), cloud(800, 230, 170, 5),
     rect(0, 450, WIDTH, 130, fill=fade(lighter(SEA, 0.3), SEA)), sail(230, 448, 40, RED),
     path(f"M0 560Q300 530 {WIDTH} 570V700H0Z", fill=fade(SAND, SAND_SHADE)),
     palm(50, 660, 330, 0.15, 3), palm(990, 660, 380, -0.12, 4),
     *(rect(WIDTH / 2 + side * 130 - 2, 40, 4, 70, fill=WOOD_DEEP) for side in (-1, 1)),
     awning(0, 0, WIDTH, 76, REWARDS, 80), sign(WIDTH / 2 - 190, 96, 380, 152, RED),
     *map(step, range(7)), density=0.75)
draw("daily_bg2", WIDTH, 600, stall(WIDTH, 600, PEOPLE, roof=0, light=(WIDTH / 2, 250)),
     rect(0, 14, WIDTH, 26, fill=fade("#0A103080", "#0A103000")), planks(0, 0, WIDTH, 16, row=16), density=0.5)

draw("daily_pointer", 56, 56, path("M28 4L52 30H38V52H18V30H4Z", fill=fade(lighter(GOLD, 0.5), GOLD, GOLD_SHADE),
                                   stroke=INK, stroke_width=LINE, stroke_linejoin="round"))
draw("daily_on", 140, 230, rays(70, 130, 100, 14, GOLD, 0.9), ellipse(70, 140, 68, 90, fill=glow("#FFF6C8", "#FFE36A00")),
     twinkle(24, 90, 13), twinkle(116, 66, 10), density=0.5)
draw("daily_check1_sk", 60, 50, glyph("check", 30, 25, 54, "#6FDB4A"))

# A day's pile: today, collected, to come, locked for the second and for the third gem.
PILES = ((RED, GOLD, PEOPLE), ("#B9AE9A",) * 3, (RED, "#F58220", PEOPLE), ("#8FB4DE",) * 3, ("#8FC9A6",) * 3)
for look, (back, left, right) in enumerate(PILES, 1):
    draw(f"daily_chips{look}", 100, 106, stack(50, 88, 8, 25, back), stack(27, 101, 5, 24, left), stack(73, 102, 3, 24, right))
    draw(f"daily_cash{look}", 100, 70, group(notes(8, 2, 84, 66), opacity=1 if look in (1, 3) else 0.55))

# The bar of the hours.
for name, colour in (("daily_bar1", ACCEPT), ("daily_bar2", CALM_BLUE)):
    draw(name, 16, 48, rect(-4, 0, 24, 48, fill=fade(lighter(colour, 0.35), (0.3, colour), darker(colour, 0.2))))
draw("daily_bar3", 16, 48, rect(-4, 0, 24, 48, fill=fade("#0A1030", NIGHT_DEEP)))
draw("daily_bar4", 18, 76, rect(5, 2, 8, 72, 4, fill=BRASS, stroke=INK, stroke_width=2))
draw("daily_bg3", 708, 78, cut_out(rect(27, 15, 654, 48, 14),
                                   rect(16, 5, 676, 68, 23, fill=BRASS, stroke=INK, stroke_width=LINE)),
     rect(27, 15, 654, 48, 14, fill="none", stroke=INK, stroke_width=2))
draw("bt_daily_green1", 320, 134, plate(0, 0, 320, 134, ACCEPT, radius=30, rim=8))

for name, colour in (("welcome_message", NIGHT_DEEP), ("expiring_message", "#8E1B1B")):
    draw(name, 700, 54, rect(1.5, 1.5, 697, 51, 25, fill=colour, stroke=GOLD_SHADE, stroke_width=2.5), density=0.6)

for name, colour, subject in (("amethyst_bonus", VIP, gem(1, 92, 75, 52)),
                              ("othervip_bonus", VIP, gem(2, 62, 88, 34) + gem(3, 124, 88, 34) + gem(4, 93, 62, 42)),
                              ("expiring_bonus", "#B5452B", star(92, 78, 52, line=LINE))):
    draw(name, 740, 150, poster(0, 0, 740, 150, colour, subject, light=0.125), density=0.75)
