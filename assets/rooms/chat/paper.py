"""The paper behind a conversation. It repeats in both directions, so it is a file of its own."""
from kit import *

TONE = "#F3E3BC"
draw("zuvfeedbgpattern", 128, 128, rect(0, 0, 128, 128, fill="#FBF0D4"), twinkle(32, 32, 13, TONE, 0.25),
     circle(96, 96, 9, fill="none", stroke=TONE, stroke_width=4), circle(96, 30, 3, fill=TONE),
     circle(30, 98, 3, fill=TONE), alone=True)
