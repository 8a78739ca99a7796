"""The labels of the store button: each hangs from the bar in the colour of its offer."""
from kit import *

WIDTH, HEIGHT = 186, 92


def label(name, colour, *scene, field=True):
    """Amounts stand in the dark field, price and time below it."""
    face = rect(6, -20, WIDTH - 12, HEIGHT + 13, 15)
    draw(name, WIDTH, HEIGHT, rect(1.5, -20, WIDTH - 3, HEIGHT + 18.5, 20, fill=BRASS, stroke=INK, stroke_width=LINE),
         inside(face, rect(0, 0, WIDTH, HEIGHT, fill=fade(lighter(colour, 0.2), (0.45, colour), darker(colour, 0.25))),
                groove(11, 7, WIDTH - 22, 38, "#111C44", 14) if field else rays(38, 44, 110, 16, strength=0.35), *scene))


def prize_wheel(x, y, r):
    colours = (RED, CREAM, CALM_BLUE, GOLD) * 2
    at = lambda i: (x + r * 1.2 * math.cos(i * math.tau / 8), y + r * 1.2 * math.sin(i * math.tau / 8))  # noqa: E731
    return (circle(x, y, r, fill=BRASS, stroke=INK, stroke_width=2.4) +
            inside(circle(x, y, r - 4), *(polygon([(x, y), at(i), at(i + 1)], fill=c) for i, c in enumerate(colours))) +
            circle(x, y, 5, fill=BRASS, stroke=INK, stroke_width=1.6) +
            polygon([(x - 6, y - r - 4), (x + 6, y - r - 4), (x, y - r + 10)], fill=WHITE, stroke=INK, stroke_width=2,
                    stroke_linejoin="round"))


def clover(x, y, size):
    leaf = "M0 0C-16 -8 -17 -25 -7 -26C-3 -26 -1 -24 0 -21C1 -24 3 -26 7 -26C17 -25 16 -8 0 0Z"
    edge = pen(2.2)
    return group(path("M0 0Q2 20 12 31", fill="none", stroke=INK, stroke_width=5, stroke_linecap="round"),
                 *(group(path(leaf, fill=fade("#B6F06A", PALM), **edge), turn=45 + 90 * i) for i in range(4)),
                 at=(x, y), scale=size / 54)


def fish(x, y, size):
    """The savings fish, with a slot in its back."""
    edge = pen(2.2)
    return group(path("M-16 0L-32 -13Q-27 0 -32 13Z", fill="#F58220", **edge), chip(1, -17, 7),
                 ellipse(2, 0, 23, 16, fill=fade("#FFD27A", "#F58220"), **edge),
                 path("M-4 1Q-12 4 -9 10Q-2 9 1 4Z", fill="#E3632B"), circle(14, -3, 4, fill=WHITE), circle(15, -3, 2.2, fill=INK),
                 path("M16 7Q20 8 22 5", fill="none", stroke_linecap="round", **edge), at=(x, y), scale=size / 60)


draw("hudtop-btnbuy1", WIDTH, 76, plate(7, 4, WIDTH - 14, 62, ACCEPT))
label("hudtop_label_buydaily", "#D9661A")
label("hudtop_label_spindaily", "#D9661A", prize_wheel(39, 46, 28), field=False)
label("hudtop_label_lucky_buy", ACCEPT)
label("hudtop_label_lucky", ACCEPT, clover(39, 42, 56), field=False)
label("hudtop_label_2x1", RED)
label("hudtop_label_bonus_A", CALM_BLUE)
label("hudtop_label_vip", VIP)
label("hudtop_label_zivovo", "#177FA3", fish(46, 27, 58))
draw("hudtop_label_bonus_B", WIDTH, HEIGHT, twinkle(14, 8, 8), twinkle(174, 43, 6))
draw("store-pricedown", 150, 16, path("M4 10Q75 4 146 6", fill="none", stroke=WHITE, stroke_width=5, stroke_linecap="round"))
