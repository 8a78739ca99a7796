"""Power-up icons: one weight, one light; shown at 0.7 on the board and at full size in the box."""
from kit import *


def card(x, y, width, height, turn=0, marks=(), columns=5, rows=3, mark=RED):
    """A small bingo card with some squares marked."""
    text = rect(-width / 2, -height / 2, width, height, 6, fill=fade("#FFFFFF", "#DCE5EE"), stroke=INK,
                stroke_width=LINE)
    text += path(
        f"M{-width / 2 + 1.5} {-height / 2 + 9}V{-height / 2 + 6}Q{-width / 2 + 1.5} {-height / 2 + 1.5} {-width / 2 + 6} {-height / 2 + 1.5}"
        f"H{width / 2 - 6}Q{width / 2 - 1.5} {-height / 2 + 1.5} {width / 2 - 1.5} {-height / 2 + 6}V{-height / 2 + 9}Z",
        fill=GOLD)
    across, up = (width - 8) / columns, (height - 16) / rows
    for column in range(columns):
        for row in range(rows):
            text += rect(-width / 2 + 4.8 + column * across, -height / 2 + 12 + row * up, across - 1.7, up - 1.7, 1.6,
                         fill=mark if (column, row) in marks else "#B9C7D6")
    return group(text, at=(x, y), turn=turn)


def bold(text, size, x, y, colour, **how):
    """Lettering that reads at a third of its size."""
    around = {"stroke": INK, "stroke_width": size * 0.22, "stroke_linejoin": "round"}
    return letters(text, size, x, y, face="round", fill=INK, **around, **how) + letters(
        text, size, x, y, face="round", fill=colour, **how)


yellow = fade("#FFF6B8", GOLD, "#F08A1C")
plus = "M-6 -17h12v11h11v12h-11v11h-12v-11h-11v-12h11Z"

# a pot full of banknotes
pot = "M18 46H72C78 60 72 84 45 84S12 60 18 46Z"
draw(
    "icashim", 90, 90,
    *(group(note(38, 24), at=(x, y), turn=t)
      for x, y, t in ((29, 30, -68), (61, 30, 66), (45, 23, -94), (37, 32, -80), (54, 32, 78))),
    path(pot, fill=glow("#6B7C92", (0.5, "#3A4758"), "#1E2733", focus=(0.3, 0.2), centre=(0.42, 0.4), radius=0.75),
         stroke=INK, stroke_width=LINE),
    rect(12, 39, 66, 11, 5.5, fill=fade("#8E9DB0", "#3A4758"), stroke=INK, stroke_width=LINE),
    ellipse(29, 60, 5, 9, fill="#FFFFFF60", transform="rotate(14 29 60)"), star(47, 66, 12))

# the colours of the coming balls
ring = [(45 + 29 * math.cos(a), 45 + 29 * math.sin(a), c)
        for a, c in ((math.radians(i * 60 - 90), c) for i, c in enumerate(BALLS.values()))]
draw(
    "ishowcolor", 90, 90,
    *(circle(x, y, 13.5, fill=INK) +
      circle(x, y, 9.2, fill="#FFFFFF", stroke=c if c != BALLS["black"] else "#5B6673", stroke_width=5)
      for x, y, c in ring), bold("?", 34, 45, 57, yellow))

draw("ispecialball", 90, 90, ball(45, 45, 40, GOLD, NIGHT, 0.76, line=LINE), star(45, 46, 23))
draw(
    "iextraball", 90, 90, ball(40, 42, 36, BALLS["blue"], "#EAF3FF", 0.62, line=LINE),
    letters("7", 34, 39, 54, face="round", fill=INK),
    group(path(plus, fill=INK, stroke=INK, stroke_width=7, stroke_linejoin="round"),
          path(plus, fill=fade("#8CF06A", PALM, PALM_SHADE)), at=(68, 67)))
draw("ilinha2x", 90, 90, card(43, 36, 76, 52, -5, {(c, r)
                                                   for c in range(5) for r in (0, 2)}), bold("x2", 40, 58, 80, yellow))
draw("isquare", 90, 90, card(45, 45, 80, 64, 0, {(c, r)
                                                 for c in (1, 2, 3) for r in range(3)}, mark="#F08A1C"),
     rect(20.5, 22.5, 48.5, 50.5, 5, fill="none", stroke=RED, stroke_width=4.5))
draw("ifreeballs", 90, 90, ball(31, 35, 27, BALLS["orange"], "#FFF1E0", 0.58, line=LINE),
     ball(58, 45, 27, BALLS["green"], "#E9F8E5", 0.58, line=LINE), star(44, 65, 23, line=LINE))
draw(
    "ibomb", 90, 90, bomb(40, 52, 33),
    group(path("M-13 -13L13 13M13 -13L-13 13", fill="none", stroke=INK, stroke_width=15, stroke_linecap="round"),
          path("M-13 -13L13 13M13 -13L-13 13", fill="none", stroke="#FF5A3C", stroke_width=8.5, stroke_linecap="round"),
          at=(39, 54)))
draw("imarker", 90, 90, group(feather(0, 0, 88), at=(45, 45), turn=24))

# a small kart with its flag
flag = chequers(50, 8, 4, 3, 7)
draw(
    "ibonus", 90, 90,
    group(rect(48, 6, 3.6, 46, fill="#E4EAF0", stroke=INK, stroke_width=1.6),
          rect(50, 8, 28, 21, fill="none", stroke=INK, stroke_width=5), flag, turn=10, about=(50, 50)),
    path("M6 62Q8 50 22 50L34 49Q40 40 52 44L60 52L80 56Q87 58 86 68H8Q5 68 6 62Z",
         fill=fade("#FF7A4C", RED, RED_SHADE), stroke=INK, stroke_width=LINE, stroke_linejoin="round"),
    circle(37, 35, 12.5, fill=glow("#FFF0A0", GOLD, GOLD_SHADE, focus=(0.3, 0.2)), stroke=INK, stroke_width=LINE),
    path("M37 33H49.500Q49 41 43 43H37Z", fill="#8FD9F5", stroke=INK, stroke_width=2.2, stroke_linejoin="round"),
    *(circle(x, 69, 13, fill="#3A4454", stroke=INK, stroke_width=LINE) + circle(x, 69, 5.5, fill="#DCE5EE")
      for x in (22, 70)))

torn = [(45 + 21 * math.cos(i * math.tau / 14) * (1 if i % 2 else 0.76),
         49 + 19 * math.sin(i * math.tau / 14) * (1 if i % 2 else 0.76)) for i in range(14)]
draw("icartmarked", 90, 90, card(45, 45, 78, 64, -4),
     polygon(torn, fill=WHITE, stroke=INK, stroke_width=3, stroke_linejoin="round"),
     ellipse(45, 49, 12, 10.5, fill=fade("#0A1330", NIGHT), stroke="#9FB0C4", stroke_width=1.5))

grey = fade("#C4CFDA", "#8C9AAA")
draw("inopower", 90, 90, circle(45, 45, 37, fill="none", stroke=INK, stroke_width=16),
     path("M20 20L70 70", stroke=INK, stroke_width=16), circle(45, 45, 37, fill="none", stroke=grey, stroke_width=9.5),
     path("M20 20L70 70", stroke="#A5B2C0", stroke_width=9.5))
cross = "M24 24L66 66M66 24L24 66"
draw("boardbasex", 90, 90, path(cross, fill="none", stroke=INK, stroke_width=21, stroke_linecap="round"),
     path(cross, fill="none", stroke="#8C9AAA", stroke_width=14, stroke_linecap="round"),
     path(cross, fill="none", stroke="#C4CFDA", stroke_width=6, stroke_linecap="round"))
