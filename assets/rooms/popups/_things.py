"""What the popups and the letters of the inbox both show. Each lies around the origin, about 100 across."""
from kit import *
from kit.stalls import *

EDGE = pen()


def bell():
    return (circle(0, 36, 10, fill=GOLD_SHADE, **EDGE) + circle(0, -40, 6, fill=GOLD_SHADE, **EDGE) +
            path("M-40 32Q-28 22 -28 -4C-28 -46 28 -46 28 -4Q28 22 40 32Z", fill=fade("#FFF0A0", GOLD, "#F08A1C"), **EDGE) +
            path("M-18 -4Q-18 -22 -6 -27", fill="none", stroke="#FFFFFFC0", stroke_width=5, stroke_linecap="round"))


def letter():
    heart = "M0 16C-22 2 -14 -14 0 -4C14 -14 22 2 0 16Z"
    return (rect(-50, -34, 100, 68, 7, fill=fade(WHITE, CREAM_SHADE), **EDGE) +
            path("M-48 32L-12 0M48 32L12 0", stroke="#C9A25A", stroke_width=2, fill="none") +
            path("M-48 -31L0 10L48 -31", fill=WHITE, **EDGE) + path(heart, fill=fade("#FF7A5C", RED), **EDGE))
