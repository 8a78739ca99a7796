"""The room, as a task shows it."""
from kit import *
from rooms.lobby._promenade import bay, bingo_card, deck, host, numbered, sky

draw("card_zavi", 380, 300,
     inside(rect(0, 0, 380, 300, 14), group(sky(620, (384, 200)), bay(360, 120), deck(470, 150), scale=0.5),
            sun_rays(190, 104, 92), host(190, 104, 62), bingo_card(96, 206, 150, -9, GOLD, (0, 1, 0), 1),
            bingo_card(286, 206, 150, 9, PALM, (1, 0, 1), 2), numbered(44, 96, 28, "orange", 22, -12),
            numbered(336, 84, 26, "purple", 68, 10), title("ZAVI", 84, 190, 276)))
