"""The badges of VIP players, 2 to 61. Each level has a mount of its own, finer than the one before: a button, a
shield, a rosette, a starburst. What is on it, and on which colour, tells the badges of one level apart."""
from kit import *

PEN = pen(3, round_ends=True)
PINK, TEAL, ORANGE = "#F0527A", "#1FA39A", "#F58220"


def shape(d, colour):
    return path(d, fill=fade(lighter(colour, 0.3), colour, darker(colour, 0.12)), **PEN)


def line(d, colour, width=6):
    return "".join(stroke(d, tone, wide)
                   for tone, wide in ((INK, width + 5), (colour, width)))


def around(count, radius):
    return [(radius * math.sin(i * math.tau / count), -radius * math.cos(i * math.tau / count)) for i in range(count)]


def petals(count, radius, size, colour):
    return "".join(circle(x, y, size + grow, fill=tone) for grow, tone in ((3, INK), (0, colour)) for x, y in around(count, radius))


# Each fills a box from -28 to 28.
EMBLEMS = {
    "star": star(0, 1, 31, line=2),
    "heart": shape("M0 25C-40 -2 -22 -34 0 -13C22 -34 40 -2 0 25Z", RED),
    "clover": line("M0 0Q2 20 12 27", PALM, 4) + group(petals(4, 12, 11, PALM), turn=45) + path("M-9 0H9M0 -9V9", stroke=PALM_SHADE, stroke_width=2.5),
    "sun": star(0, 0, 32, ORANGE, 10, 2, inner=0.68) + circle(0, 0, 17, fill=GOLD, **PEN) + line("M-6 5Q0 11 6 5M-6 -4V-3M6 -4V-3", INK, -2),
    "moon": shape("M8 -26A26 26 0 1 0 25 10A21 21 0 0 1 8 -26Z", SAND),
    "bolt": shape("M8 -29L-19 5H-3L-9 29L19 -7H3Z", GOLD),
    "crown": shape("M-22 19L-27 -15L-12 -2L0 -23L12 -2L27 -15L22 19Z", GOLD) + circle(0, 7, 5, fill=RED),
    "anchor": line("M0 -14V24M-11 -6H11M-21 8Q-18 24 0 24T21 8M0 -14a6 6 0 1 1 0.1 0", WHITE, 5),
    "fish": shape("M12 0L28 -14V14Z", RED) + shape("M-28 0Q-6 -30 18 0Q-6 30 -28 0Z", ORANGE) + circle(-14, -3, 3, fill=INK),
    "cherries": line("M-13 6Q-8 -14 6 -25Q6 -8 14 6", PALM, 2) + sphere(-13, 12, 14, RED) + sphere(14, 13, 14, RED),
    "icecream": shape("M-15 -2L0 30L15 -2Z", SAND_SHADE) + shape("M-15 1C-28 0 -20 -12 -16 -12C-18 -32 18 -32 16 -12C20 -12 28 0 15 1Z", "#FF9CC0"),
    "flower": petals(6, 16, 10, WHITE) + circle(0, 0, 9, fill=GOLD, **PEN),
    "die": die(0, 0, 35, FROM_ABOVE),
    "chip": chip(0, 0, 28),
    "note": line("M-6 14V-18L20 -23V9", WHITE, 5) + "".join(ellipse(x, y, 10, 8, fill=WHITE, **PEN) for x, y in ((-13, 16), (13, 11))),
    "balloon": line("M0 14Q-6 22 2 29", WHITE, 0.1) + shape("M0 15C-30 2 -20 -28 0 -28S30 2 0 15L5 20H-5Z", PINK),
    "boat": shape("M2 -28V8H24Z", WHITE) + shape("M-4 -18V8H-22Z", GOLD) + shape("M-26 13H26L17 25H-17Z", RED),
    "melon": shape("M-28 -10A28 30 0 0 0 28 -10Z", PALM) + path("M-21 -9A21 22 0 0 0 21 -9Z", fill="#F2504A") +
    "".join(ellipse(x, y, 1.8, 3, fill=INK) for x, y in ((-10, -2), (0, 4), (10, -2))),
    "bell": circle(0, 21, 6, fill=GOLD_SHADE, **PEN) + shape("M-25 18Q-16 10 -16 -6C-16 -30 16 -30 16 -6Q16 10 25 18Z", GOLD),
    "horseshoe": line("M-14 -22C-30 4 -16 22 0 22S30 4 14 -22", PAPER, 10),
    "shell": shape("M-8 23L-27 -4C-22 -32 22 -32 27 -4L8 23Z", "#FFC0B0") + path("M0 20V-22M-4 20L-15 -17M4 20L15 -17", stroke="#D9705A", stroke_width=2.5),
    "flame": shape("M0 -29C4 -12 22 -8 20 10C18 32 -18 32 -20 10C-21 0 -14 -4 -13 -13L-7 -7Q-2 -16 0 -29Z", ORANGE) +
    path("M0 2C14 14 6 23 0 23S-14 14 0 2Z", fill="#FFE36A"),
    "cup": line("M-14 -16C-32 -18 -26 4 -10 2M14 -16C32 -18 26 4 10 2", GOLD, 3) +
    shape("M-16 -24H16C16 0 10 6 4 8V17H13V25H-13V17H-4V8C-10 6 -16 0 -16 -24Z", GOLD),
    "ball": ball(0, 0, 27, NIGHT_LIGHT, WHITE) + letters("7", 30, 0, 11, "round", fill=INK),
    "rainbow": line("M-19 12A19 21 0 0 1 19 12", GOLD, 15) + "".join(
        path(f"M{-r} 14A{r} {r + 4} 0 0 1 {r} 14", fill="none", stroke=tone, stroke_width=5) for r, tone in ((24, RED), (14, PEOPLE))),
    "paw": shape("M0 -1C12 -1 24 24 8 23Q0 21 -8 23C-24 24 -12 -1 0 -1Z", SAND) + "".join(
        ellipse(x, y, 6.5, 8, fill=SAND, **PEN) for x, y in ((-21, -3), (-8, -17), (8, -17), (21, -3))),
    "feather": group(feather(0, 0, 60), turn=30),
    "key": line("M-6 -6L20 20M10 10L4 17M19 19L13 25", GOLD, 5) + line("M-6 -6a9 9 0 1 1 0.1 -0.1", GOLD, 5),
    "drop": shape("M0 -28C8 -12 20 -4 20 8A20 19 0 0 1 -20 8C-20 -4 -8 -12 0 -28Z", SKY) + line("M-10 8Q-9 16 -2 18", WHITE, -1),
    **{f"gem{level}": gem(level, 0, 0, 30) for level in (2, 3, 4)},
}


def button(colour):
    return circle(0, 0, 48, fill=fade(WHITE, "#C9B5E6"), **PEN) + circle(0, 0, 40, fill=fade(lighter(colour, 0.15), darker(colour, 0.2)))


def shield(colour):
    d = "M0 -51Q22 -40 45 -42C49 8 34 38 0 52C-34 38 -49 8 -45 -42Q-22 -40 0 -51Z"
    return path(d, fill=fade(WHITE, "#8FC4F0"), **PEN) + group(path(d, fill=fade(lighter(colour, 0.15), darker(colour, 0.25))), scale=0.83)


def rosette(colour):
    return (petals(14, 41, 10, "#22B866") + circle(0, 0, 42, fill=BRASS, **PEN) +
            circle(0, 0, 36, fill=fade(lighter(colour, 0.15), darker(colour, 0.25))))


def starburst(colour):
    return (star(0, 0, 55, GOLD, 12, 2.5, inner=0.8) + circle(0, 0, 37, fill=glow(lighter(colour, 0.35), darker(colour, 0.3)), **PEN) +
            twinkle(-33, -33, 13) + twinkle(37, 28, 9))


LEVELS = (
    (button, zip(list(EMBLEMS)[:29], (PEOPLE, SAND, SAND, SKY, NIGHT, VIP, RED, PEOPLE, TEAL, SAND, TEAL, PINK, PALM, NIGHT, VIP, SKY, SKY, SAND,
                                      RED, PALM, TEAL, NIGHT, VIP, ORANGE, SKY, WOOD, SAND, PINK, NIGHT))),
    (shield, zip("gem2 anchor boat fish shell star bolt moon key heart".split(),
                 (NIGHT, RED, PEOPLE, NIGHT_LIGHT, TEAL, VIP, PEOPLE, VIP, PALM, SKY))),
    (rosette, zip("gem3 clover horseshoe die chip cherries bell flower feather ball".split(),
                  (NIGHT, CREAM, RED, VIP, PEOPLE, SKY, NIGHT_LIGHT, ORANGE, CREAM, PINK))),
    (starburst, zip("gem4 crown cup flame star sun heart rainbow bolt note moon".split(),
                    (VIP, NIGHT, RED, NIGHT_DEEP, PINK, PEOPLE, CREAM, SKY, TEAL, RED, NIGHT_LIGHT))),
)
for number_, (mount, emblem, colour) in enumerate(((mount, *one) for mount, row in LEVELS for one in row), 2):
    draw(f"Avatar{number_}_sk", 110, 110, group(mount(colour), group(EMBLEMS[emblem], scale=1.0 if mount != button else 1.1), at=(55, 55)),
         density=0.8)
