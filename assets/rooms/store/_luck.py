"""The sign of luck."""
from kit import *


def clover(x, y, radius, colour=PALM, line=LINE):
    k = radius / 50
    edge = {"stroke": INK, "stroke_width": line / k, "stroke_linejoin": "round"} if line else {}
    leaf = path("M0 0C-34 -18 -28 -50 -10 -48Q-2 -47 0 -39Q2 -47 10 -48C28 -50 34 -18 0 0Z",
                fill=fade(lighter(colour, 0.4), darker(colour, 0.1)), **edge)
    return group(path("M-2 0Q4 36 20 54L26 48Q10 32 4 0Z", fill=darker(colour, 0.2), **edge),
                 *(group(leaf, turn=35 + 90 * i) for i in range(4)), at=(x, y), scale=k)
