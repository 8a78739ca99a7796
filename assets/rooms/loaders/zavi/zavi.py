"""On the way into the room: the sun deals the cards. The upper 180 units are left to the room's name."""
from kit import *
from rooms.lobby._promenade import *

draw("loaderzavi", 768, 960, promenade(960, 600, (384, 500)), group(sun_rays(0, 0, 85), at=(384, 500), scale=2.3),
     host(384, 500, 150), shadow(384, 850, 360, 30, 0.5, "#4A220D"), bingo_card(186, 716, 310, -12, GOLD, (0, 1, 0), 2),
     bingo_card(582, 716, 310, 12, GOLD, (1, 0, 1), 5), numbered(384, 770, 82, "green", 7, -8),
     numbered(278, 826, 48, "orange", 21, -14), numbered(492, 826, 48, "purple", 66, 12), numbered(130, 430, 38, "yellow", 58, 10),
     numbered(646, 400, 42, "blue", 33, -12), twinkle(206, 350, 20), twinkle(580, 320, 15), density=0.5)
