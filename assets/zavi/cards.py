"""The bingo cards: their header, and what may lie on a square."""
from kit import *

for stake, colour in STAKES.items():
    shape = "M0 16V10A10 10 0 0 1 10 0H314A10 10 0 0 1 324 10V16Z"
    draw(f"cartela{stake}", 324, 16, path(shape, fill=INK),
         path("M2 16V11A9 9 0 0 1 11 2H313A9 9 0 0 1 322 11V16Z", fill=fade(lighter(colour, 0.40), (0.5, colour), darker(colour, 0.18))),
         rect(12, 4, 300, 3, 1.5, fill="#FFFFFF70"))
