"""The bingo balls: small ones that fly and lie in the trays, large ones for the number just drawn."""
from kit import *

DARK = {"green": "#237A35", "orange": "#C24E08", "purple": "#6B34A3"}    # under white numbers
PALE = {"blue": "#DDEBFB", "yellow": "#FFF3C0", "black": "#DFE4E8"}       # under dark grey ones
DEEP = {"green": "#2B8A3C", "orange": "#D9600C", "blue": "#1F62B4", "yellow": "#C98A00", "purple": "#7138AE", "black": "#262C33"}

for name, colour in BALLS.items():
    draw(f"s{name}ball", 48, 48, ball(24, 24, 23.5, colour, DARK.get(name) or PALE[name], 0.69))
    draw(f"ex{name}ball", 150, 150, ball(75, 75, 68, colour, DEEP[name], 0.74, ring=WHITE))

# the ball that the player picks
draw("sspecialball", 48, 48, ball(24, 24, 23.5, GOLD, NIGHT, 0.72))
draw("exspecialball", 150, 150, ball(75, 75, 68, GOLD, NIGHT, 0.80))


def hand(x, y, size, turn=0):
    """A white glove that points up."""
    k = size / 100
    d = ("M38 96C28 84 14 70 14 60C14 52 23 50 29 57L36 65V18C36 9 50 9 50 18V46C51 39 63 40 63 48C64 42 75 43 75 51"
         "C76 46 86 47 86 55V72C86 84 82 90 78 96Z")
    shape = path(d, fill=fade("#FFFFFF", (0.6, "#F4F6FA"), "#C9D6EC"), stroke=INK, stroke_width=6, stroke_linejoin="round")
    folds = path("M50 46V62M63 50V64M75 54V66", fill="none", stroke=INK, stroke_width=4, stroke_linecap="round")
    cuff = rect(34, 90, 50, 14, 6, fill=fade(lighter(RED, .2), RED), stroke=INK, stroke_width=5)
    return group(group(shape + folds + cuff, scale=k), at=(x, y), turn=turn)


draw("exspecialsimbol", 100, 100,
     rect(14, 10, 56, 40, 5, fill=fade("#FFFFFF", "#DDE4EC"), stroke=INK, stroke_width=3),
     letters("?", 36, 42, 43, face="round", fill="#E3732B"),
     hand(30, 28, 68))
