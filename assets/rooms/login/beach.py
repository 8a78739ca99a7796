"""The place of the login: a quiet end of the beach, and the card that stands on it."""
from kit import *

HORIZON = 150
dice = random.Random(3)
glitter = "".join(
    rect(dice.uniform(0, 768), HORIZON + 4 + dice.random() * 70, dice.uniform(14, 44), 2, 1, fill="#FFFFFF80")
    for _ in range(40))
SHORE = [(-40, 250), (90, 236), (250, 252), (420, 238), (590, 254), (810, 232)]


def sand(lift, colour):
    return path(smooth([(x, y - lift) for x, y in SHORE], closed=False) + "V400H-40Z", fill=colour)


draw("Account_bg", 768, 400, rect(0, HORIZON, 768, 130, fill=fade("#2BA6D8", "#66D2E2")), glitter,
     sand(16, "#9BEBEA"), sand(8, WHITE), sand(0, fade("#FFF3CC", "#F3CE84")), shadow(384, 318, 370, 26, 0.3, WARM_SHADE),
     palm(18, 330, 204, 0.06, 3), palm(754, 326, 192, -0.06, 5), tuft(22, 334, 26), tuft(750, 330, 24),
     starfish(150, 366, 16, "#F08A4B", 12), crab(590, 364, 56), beach_ball(690, 362, 22), density=0.6)

draw("Account_sky", 768, 300, group(cloud(130, 230, 220, 12), cloud(650, 170, 200, 3), opacity=0.9),
     bunting(-10, 384, 8, 22, 7), bunting(384, 778, 8, 22, 7), density=0.6)

draw("svo-card", 640, 600, notice(640, 600, PEOPLE), density=0.7)
