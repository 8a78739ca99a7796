"""The bar above the cards: what each pattern pays."""
from kit import *

SHAPES = {"line": {1}, "double": {0, 2}, "full": {0, 1, 2}, "box": None}


def sign(x, y, kind, lit=False):
    """A little card whose squares show the pattern."""
    text = rect(x, y, 36, 24, 4, fill="#F4F7FA" if not lit else "#FFFFFF", stroke=INK, stroke_width=1.6)
    for column in range(5):
        for row in range(3):
            on = row in SHAPES[kind] if SHAPES[kind] is not None else 1 <= column <= 3
            text += rect(x + 3.2 + column * 6.1, y + 2.8 + row * 6.3, 5.2, 5.5, 1,
                         fill=(RED if lit else "#F08A1C") if on else "#C2CFDB")
    return text


def field(x, width, kind, lit=False):
    if lit:
        back = (rect(x + 4, 5, width - 8, 36, 9, fill=fade("#FFF6C0", GOLD, "#F08A1C")) +
                rect(x + 44, 8, width - 52, 30, 7, fill=fade("#A33C06", "#C24E08")))
    else:
        back = groove(x + 5, 6, width - 10, 34, "#12204F", 9)
    return back + sign(x + 10, 11, kind, lit)


def strip(width, left, right, colour=NIGHT):
    """A stretch of the bar; round ends where told."""
    a, b = (12 if left else 0), (12 if right else 0)

    def shape(inset):
        x0, x1 = (inset if left else -1), (width - inset if right else width + 1)
        ra, rb = max(a - inset, 0), max(b - inset, 0)
        return (
            f"M{x0 + ra} {inset}H{x1 - rb}A{rb} {rb} 0 0 1 {x1} {inset + rb}V{46 - inset - rb}A{rb} {rb} 0 0 1 {x1 - rb} {46 - inset}"
            f"H{x0 + ra}A{ra} {ra} 0 0 1 {x0} {46 - inset - ra}V{inset + ra}A{ra} {ra} 0 0 1 {x0 + ra} {inset}Z")

    return (path(shape(0), fill=INK) + path(shape(1.5), fill=BRASS) +
            path(shape(4), fill=fade(lighter(colour, 0.16), colour, darker(colour, 0.1))))


bar = strip(468, True, False)
for i, kind in enumerate(("line", "double", "full")):
    bar += field(i * 156, 156, kind)
draw("barrasuperior", 468, 46, bar)
for name, kind in (("1L", "line"), ("2L", "double"), ("bingo", "full")):
    draw(f"barrasuperior_{name}_light", 156, 46, field(0, 156, kind, lit=True))
# what a power-up adds or doubles stands on orange
BOOSTED = fade("#8F3A08", "#B85A14")
draw("barradobro", 156, 46, rect(49, 9, 99, 28, 7, fill=BOOSTED))
draw("barraquadrado", 132, 46, strip(132, True, False), field(0, 120, "box"), rect(49, 9, 63, 28, 7, fill=BOOSTED),
     field(119, 156, "line"))
draw("barravipoff", 168, 46, strip(168, False, True, "#6B34A3"), rect(0, 2, 3, 41, fill=BRASS),
     groove(48, 6, 110, 34, "#37155E", 9), notes(3, 7, 46, 33, 3))
draw("barravipon", 168, 46, strip(168, False, True, "#A259E6"), rect(0, 2, 3, 41, fill=BRASS),
     groove(48, 6, 110, 34, "#4E1C88", 9), notes(3, 7, 46, 33, 3), twinkle(42, 10, 9))
