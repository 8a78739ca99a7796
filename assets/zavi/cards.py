"""The bingo cards: their header, and what may lie on a square."""
from kit import *

for stake, colour in STAKES.items():
    shape = "M0 16V10A10 10 0 0 1 10 0H314A10 10 0 0 1 324 10V16Z"
    draw(f"cartela{stake}", 324, 16, path(shape, fill=INK),
         path("M2 16V11A9 9 0 0 1 11 2H313A9 9 0 0 1 322 11V16Z", fill=fade(lighter(colour, 0.40), (0.5, colour), darker(colour, 0.18))),
         rect(12, 4, 300, 3, 1.5, fill="#FFFFFF70"))

# a hole punched through the square: paper with a torn edge and the dark behind it
dice = random.Random(5)
rim = [(30 + 24 * math.cos(a) * r, 26 + 15.5 * math.sin(a) * r) for a, r in
       ((i * math.tau / 26, dice.uniform(0.90, 1.10)) for i in range(26))]
hole = [(30 + 20 * math.cos(a) * r, 26.500 + 12.5 * math.sin(a) * r) for a, r in
        ((i * math.tau / 26, dice.uniform(0.90, 1.10)) for i in range(26))]
curls = ""
for i in range(0, 26, 3):
    (x, y), (u, v) = rim[i], rim[(i + 2) % 26]
    mx, my = (x + u) / 2, (y + v) / 2
    curls += polygon([(x, y), (u, v), (30 + (mx - 30) * 1.28, 25 + (my - 26) * 1.34)], fill="#FFFFFF", stroke="#C3CDD8", stroke_width=0.8,
                     stroke_linejoin="round")
draw("cartelafurada", 60, 46,
     rect(0, 6, 60, 40, fill="#EAEEEF"), ellipse(30, 29, 28, 17, fill=glow("#9FB0C455", (0.8, "#9FB0C455"), "#9FB0C400")), curls,
     polygon(rim, fill="#FFFFFF", stroke="#C3CDD8", stroke_width=1), polygon(hole, fill=fade("#070D22", "#22387A")),
     inside(polygon(hole), ellipse(30, 15, 22, 7, fill="#00000070")))


def feather(x, y, size, colour=PALM):
    """A feather whose quill points down; (x, y) is its middle."""
    d = "M0 -46C22 -34 26 -4 10 26L4 32L0 46L-4 32L-10 26C-26 0 -20 -32 0 -46Z"
    text = path(d, fill=fade(lighter(colour, 0.45), colour, darker(colour, 0.25), start=(0, 0), end=(1, 0.4)), stroke=INK, stroke_width=5,
                stroke_linejoin="round")
    for i in range(7):
        up = -30 + i * 8.5
        text += path(f"M0 {up + 8}L14 {up - 3}M0 {up + 8}L-14 {up - 3}", fill="none", stroke=clear(darker(colour, 0.4), 0.6), stroke_width=2)
    text += path("M19 -8L8 -2L17 3Z", fill=INK)
    text += path("M0 -36V50", fill="none", stroke="#EAFBD9", stroke_width=3.2, stroke_linecap="round")
    return group(text, at=(x, y), scale=size / 100)


draw("cartelamarcador", 44, 52, feather(22, 25, 50))


def bomb(x, y, r, fuse=True):
    """A round bomb with a burning fuse at its upper right."""
    text = sphere(x, y, r, "#3A4454", max(1.6, r * 0.13)) + gloss(x, y, r)
    if fuse:
        nx, ny = x + r * 0.62, y - r * 0.72
        text += group(rect(-r * 0.26, -r * 0.2, r * 0.52, r * 0.34, r * 0.08, fill="#5C687A", stroke=INK, stroke_width=max(1.2, r * 0.1)),
                      at=(nx, ny), turn=42)
        text += path(f"M{nx + r * 0.1:.1f} {ny - r * 0.12:.1f}q{r * 0.16:.1f} {-r * 0.42:.1f} {r * 0.50:.1f} {-r * 0.30:.1f}", fill="none",
                     stroke="#D9A868", stroke_width=r * 0.15, stroke_linecap="round")
        sx, sy = nx + r * 0.62, ny - r * 0.42
        text += circle(sx, sy, r * 0.42, fill=glow("#FFE36A", (0.4, "#FF9A1E90"), "#FF9A1E00")) + star(sx, sy, r * 0.34, "#FFE36A", points=6, inner=0.45)
    return text


draw("icardbomb", 40, 38, bomb(16, 23, 14))
draw("whitecircle", 210, 210, circle(105, 105, 104, fill=WHITE))
