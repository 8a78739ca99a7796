"""The bingo balls: small ones that fly and lie in the trays, large ones for the number just drawn."""
from kit import *

DARK = {"green": "#237A35", "orange": "#C24E08", "purple": "#6B34A3"}  # under white numbers
PALE = {"blue": "#B4D8FF", "yellow": "#FFE982", "black": "#D9DEE4"}  # under dark grey ones
DEEP = {
    "green": "#237A35", "orange": "#C24E08", "blue": "#1F62B4", "yellow": "#A86600", "purple": "#7138AE",
    "black": "#262C33"
}

for name, colour in BALLS.items():
    draw(f"s{name}ball", 48, 48, ball(24, 24, 23.5, colour, DARK.get(name) or PALE[name], 0.77))
    draw(f"ex{name}ball", 150, 150, ball(75, 75, 68, colour, DEEP[name], 0.74, ring=WHITE))

# the ball that the player picks
draw("sspecialball", 48, 48, ball(24, 24, 23.5, GOLD, NIGHT, 0.77))
draw("exspecialball", 150, 150, ball(75, 75, 68, GOLD, NIGHT_DEEP, 0.80))

draw("exspecialsimbol", 100, 100, rect(14, 10, 56, 40, 5, fill=fade("#FFFFFF", "#DDE4EC"), stroke=INK, stroke_width=3),
     letters("?", 36, 42, 43, face="round", fill="#E3732B"), hand(30, 28, 68))
