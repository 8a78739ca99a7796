"""The doorkeeper of the fair: a toucan who waves a newcomer in, or waits with him."""
from kit import *

EDGE_INK = pen(4, round_ends=True)
PLUMES = fade("#3D5AA8", "#223066", start=(0, 0), end=(1, 1))


def wing(x, y, turn):
    """Hangs down from its shoulder at (x, y)."""
    shape = "M0 -8C34 -6 44 50 34 112Q22 126 14 106Q4 132 -8 106Q-22 122 -26 96C-34 50 -28 -4 0 -8Z"
    return group(path(shape, fill=fade("#4C6CC0", "#223066"), **EDGE_INK),
                 path("M14 106V70M-8 106V66", fill="none", stroke="#8FB0F0", stroke_width=3, stroke_linecap="round"),
                 at=(x, y), turn=turn)


def beak(open_):
    upper = "M0 -32C50 -62 132 -44 146 30C112 2 56 6 2 10Z"
    lower = "M2 8C50 4 100 2 128 20C96 40 44 44 0 34Z"
    return (polygon([(2, 4), (80, 2), (70, 30), (0, 30)], fill="#8E1B1B") +
            group(path(lower, fill=fade("#F58220", "#D9541A"), **EDGE_INK), turn=open_, about=(0, 14)) +
            path(upper, fill=fade("#FFE36A", GOLD, "#F58220", start=(0, 0), end=(1, 0.4))) +
            inside(path(upper), circle(150, 14, 44, fill=RED), rect(-4, -60, 16, 80, fill=PALM)) +
            path(upper, fill="none", **EDGE_INK) +
            path("M26 -30Q62 -42 94 -28", fill="none", stroke="#FFFFFFB0", stroke_width=6, stroke_linecap="round"))


def eye(sleepy):
    lid = path("M-17 -1A17 17 0 0 1 17 -1Z", fill="#58B8E8", **EDGE_INK) if sleepy else ""
    return (circle(0, 0, 24, fill="#8FDBF7") + circle(0, 0, 17, fill=WHITE, **EDGE_INK) + circle(3, 2, 9.5, fill=INK) +
            circle(0, -2, 3.4, fill=WHITE) + lid)


def hat():
    return (path("M-34 0L-30 -32Q0 -40 30 -32L34 0Z", fill=fade(SAND, SAND_SHADE), **EDGE_INK) +
            path("M-33 -4L-32 -16Q0 -21 32 -16L33 -4Z", fill=RED) + rect(-56, -5, 112, 13, 6.5, fill=SAND, **EDGE_INK))


def toucan(waving):
    body = "M160 72C214 72 226 130 222 176C246 240 236 344 164 344C92 344 82 250 98 180C88 120 106 72 160 72Z"
    bib = "M168 92C214 92 226 150 216 190C226 240 204 272 172 272C132 272 122 228 130 186C112 140 128 92 168 92Z"
    feet = "".join(rect(x + k * 13, 336, 14, 32, 7, fill="#F58220", **EDGE_INK) for x in (116, 176) for k in range(3))
    tail = path("M112 290L48 330Q46 352 70 346Q76 364 96 352L140 326Z", fill=fade(RED, "#223066", start=(0, 1), end=(0.7, 0)),
                **EDGE_INK)
    tie = (path("M174 214L146 198V232ZM174 214L202 198V232Z", fill=RED, **EDGE_INK) +
           circle(174, 214, 8, fill=lighter(RED, 0.2), **EDGE_INK))
    return (tail + (wing(108, 212, 138) if waving else "") + path(body, fill=PLUMES) +
            inside(path(body), path(bib, fill=fade(WHITE, "#FFE9A0"))) + path(body, fill="none", **EDGE_INK) + feet + tie +
            ("" if waving else wing(112, 206, -8)) + circle(150, 168, 13, fill="#FF8A7060") +
            group(beak(9 if waving else 0), at=(190, 138), turn=-6 if waving else 10) +
            group(eye(not waving), at=(156, 128)) + group(hat(), at=(148, 74), turn=-12))


draw("tucano3", 340, 380, toucan(True), density=0.8)
draw("tucano4", 340, 380, toucan(False), density=0.8)
