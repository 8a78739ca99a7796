"""The bingo cards: their header, and what may lie on a square."""
from kit import *

for stake, colour in STAKES.items():
    shape = "M0 16V10A10 10 0 0 1 10 0H314A10 10 0 0 1 324 10V16Z"
    draw(
        f"cartela{stake}", 324, 16, path(shape, fill=INK),
        path("M2 16V11A9 9 0 0 1 11 2H313A9 9 0 0 1 322 11V16Z", fill=fade(lighter(colour, 0.40), (0.5, colour),
                                                                           darker(colour, 0.18))),
        rect(12, 4, 300, 3, 1.5, fill="#FFFFFF70"))

draw("cartelacorpo", 324, 139, path("M0 0H324V131A8 8 0 0 1 316 139H8A8 8 0 0 1 0 131Z", fill=INK))

# the squares: one soft shape in every colour; the white ones are tinted. The last row ends with the card, so each leaves
# two units free below: there the card's own ink closes it
for name, colour in (("base", PAPER), ("regular", NIGHT), ("full", RED_SHADE), ("missing", WHITE), ("special", SAND),
                     ("bonus", "#6F0405"), ("animation", WHITE)):
    top, low = ("#FFFFFF", "#D3DCE6") if colour == PAPER else (lighter(colour, 0.14), darker(colour, 0.12))
    if colour == WHITE:
        top, low = WHITE, "#E4E4E4"
    draw(f"square{name}", 60, 41, rect(0, 0, 60, 39, 6, fill=darker(colour, 0.22) if colour != WHITE else "#C8C8C8"),
         rect(0, 0, 60, 36.5, 6, fill=fade(top, (0.3, colour), (0.75, colour), low)))

# a hole punched through the square: paper with a torn edge and the dark behind it
dice = random.Random(5)
rim = [(30 + 24 * math.cos(a) * r, 26 + 15.5 * math.sin(a) * r)
       for a, r in ((i * math.tau / 26, dice.uniform(0.90, 1.10)) for i in range(26))]
hole = [(30 + 20 * math.cos(a) * r, 26.500 + 12.5 * math.sin(a) * r)
        for a, r in ((i * math.tau / 26, dice.uniform(0.90, 1.10)) for i in range(26))]
curls = ""
for i in range(0, 26, 3):
    (x, y), (u, v) = rim[i], rim[(i + 2) % 26]
    mx, my = (x + u) / 2, (y + v) / 2
    curls += polygon([(x, y), (u, v), (30 + (mx - 30) * 1.28, 25 + (my - 26) * 1.34)], fill="#FFFFFF", stroke="#C3CDD8",
                     stroke_width=0.8, stroke_linejoin="round")
draw("cartelafurada", 60, 46, rect(0, 6, 60, 39, 6, fill="#EAEEEF"),
     ellipse(30, 29, 28, 17, fill=glow("#9FB0C455", (0.8, "#9FB0C455"), "#9FB0C400")), curls,
     polygon(rim, fill="#FFFFFF", stroke="#C3CDD8", stroke_width=1), polygon(hole, fill=fade("#070D22", "#22387A")),
     inside(polygon(hole), ellipse(30, 15, 22, 7, fill="#00000070")))

draw("cartelamarcador", 44, 52, feather(22, 25, 50))

draw("icardbomb", 40, 38, group(bomb(16, 23, 14), scale=0.9, at=(2, 2)))
draw("whitecircle", 210, 210, circle(105, 105, 104, fill=WHITE), density=0.5)
