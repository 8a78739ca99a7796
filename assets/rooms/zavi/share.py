"""What a player shows his friends: a full card, and the race."""
from kit.stalls import *
from kit.welcome import *

FRAME = rect(0, 0, 420, 300)
SKY_ = rect(0, 0, 420, 300, fill=fade("#1787E0", SKY, SKY_PALE)) + rays(210, 120, 330, 24, WHITE, 0.45)

squares = "".join(
    rect(12 + x * 52, 12 + y * 44, 48, 40, 6, fill=fade("#F0553A", RED)) +
    letters(str(3 + x * 18 + y * 5), 26, 36 + x * 52, 41 + y * 44, face="round", fill=WHITE) for x in range(5) for y in range(3))
card = rect(0, 0, 280, 152, 12, fill=INK) + squares
draw("sZaviBingo", 420, 300, inside(FRAME, SKY_, group(card, at=(62, 150), turn=-5), group(word(150, 1), at=(-9, -8), scale=0.57),
                                    numbered(34, 250, 30, "green", 7, -14), numbered(388, 236, 28, "purple", 66, 12)))

road = (rect(0, 170, 420, 40, fill=fade(SEA, "#8BE3E6")) + rect(0, 204, 420, 22, fill=SAND) +
        rect(0, 224, 420, 76, fill=fade("#6C7A8C", "#4A5566")) + chequers(330, 224, 3, 4, 19, lean=0.3))
draw("sZaviBonus", 420, 300, inside(FRAME, SKY_, cloud(340, 90, 150, 4), road, palm(24, 222, 170, 0.1, 6),
                                    shadow(200, 280, 150, 12), group(kart(paint=RED), at=(46, 96))))
