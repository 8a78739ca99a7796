"""The pictures of the letters in the inbox. Their title stands on the dark foot."""
from rooms.popups._things import *

savings = stack(-40, 44, 3, 26, RED) + stack(0, 44, 6, 26, REWARDS) + stack(40, 44, 9, 26, STORE)
for name, colour, thing in (("inboxDaily", SEA, savings), ("inboxLevel", VIP, star(0, 0, 58) + gem(1, 0, 4, 30)),
                            ("inboxLapsed", VIP, gem(1, 0, 0, 48))):
    draw_for_screens("inbox", f"{name}.jpg", 600, 260, boards(0, 0, 600, 260, mix(NIGHT, colour, 0.35)),
                     rays(300, 104, 300, 24, WHITE, 0.3), bunting(-10, 230, 0, 22, 5), bunting(370, 610, 0, 22, 5),
                     group(thing, at=(300, 104), scale=1.65), twinkle(170, 120, 16), twinkle(440, 90, 20),
                     rect(0, 170, 600, 90, fill=fade("#14225000", (0.35, "#142250C0"), NIGHT_DEEP)))
