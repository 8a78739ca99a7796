"""What only VIP players see in the room."""
from rooms.vip._club import *

for level, tone in enumerate(TONES[1:], 1):
    draw(f"tarja_jack_vip{level}", 100, 26, rect(1, 1, 98, 24, 12, fill=fade(tone, darker(tone, 0.25)), stroke=GOLD, stroke_width=2),
         star_row(level, 29, 13.5, 9, 11))
