"""The balls."""
from kit import *

for name, colour in BALLS.items():
    dark = name in ("green", "orange", "purple")
    draw(f"s{name}ball", 48, 48, ball(24, 24, 24, colour, darker(colour, .15) if dark else lighter(colour, .8)))
    draw(f"ex{name}ball", 150, 150, ball(75, 75, 75, colour, darker(colour, .2), .74, ring=lighter(colour,.85)))
draw("contfreeball", 40, 40, star(20, 20, 20, line=2))
