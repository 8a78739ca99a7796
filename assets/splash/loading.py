"""The picture shown while the game loads, for each screen class, and the stripes of its loading bar."""
from kit.welcome import *


def flying(y):
    """Balls that burst out behind the word."""
    return "".join(
        numbered(*one) for one in ((150, y - 204, 33, "yellow", 58, 10), (628, y - 210, 36, "orange", 21, -12),
                                   (42, y - 200, 24, "purple", 66, 0), (728, y - 214, 23, "green", 11, 8)))


def heap(height):
    """A heap of balls that fills the foot of the picture, higher where there is more room."""
    dice, colours = random.Random(12), list(BALLS)
    text, count, rows = "", 0, 2 if height < 1100 else 3 if height < 1300 else 4
    for row in reversed(range(rows)):
        for i in range(9 - row % 2):
            x = (i - 4 + row % 2 / 2) * 102 + 384
            y = height + 22 - row * 70 + ((x - 384) / 384) ** 2 * 34 * row + dice.uniform(-6, 6)
            text += numbered(x + dice.uniform(-6, 6), y, 62, colours[(count * 5 + row) % 6], (count * 37 + 11) % 90 + 1,
                             dice.uniform(-24, 24))
            count += 1
    return shadow(384, height + 34 - rows * 70, 540, 60, 0.28, WARM_SHADE) + text


def scene(height):
    """Word and host above; below the middle a calm strip of sand for the caption and the bar."""
    top = (height - 1024) * 0.42
    horizon, sun_y = 560 + top, 262 + top
    host = (group(sun_rays(0, 0, 85), at=(384, sun_y), scale=2.3) + sun_body(384, sun_y, 150) +
            group(sun_face("beam"), at=(384 - 36 * 2.5, sun_y - 24 * 2.5 - 26), scale=2.5))
    return (sky(height, sun_y) + cloud(96, 130 + top, 240, 4) + cloud(690, 172 + top, 220, 9) +
            cloud(712, 470 + top, 230, 5) + cloud(40, 452 + top, 240, 7) + shore_fair(horizon) +
            ground(height, horizon) + palm(-14, horizon + 190, 362, 0.08, 6) + palm(782, horizon + 180, 350, -0.14, 5) +
            tuft(2, horizon + 194, 46) + tuft(768, horizon + 184, 46) + flying(horizon - 20) + host + word(horizon - 92, 1.16) + heap(height))


for name, (width, height, across, up) in CUTS.items():
    draw(f"BgImage{name}", width, height, scene(height), pixels=(across, up))

for name, across, up in (("M1X1", 80, 30), ("M1X2", 160, 60), ("M1X3", 213, 80), ("M2X1", 38, 14), ("M2X2", 75, 28),
                         ("M3X1", 75, 28), ("M3X2", 84, 32), ("M3X3", 120, 45)):
    stripe = rect(0, 0, 80, 30, fill=fade("#FFE27A", (0.45, GOLD), "#F08A1C"))
    for move in (-80, 0, 80):
        stripe += polygon([(move + 26, 0), (move + 66, 0), (move + 40, 30), (move, 30)],
                          fill=fade("#FF7A5C", (0.45, "#E8401F"), "#B51415"))
    draw(f"Bar{name}", 80, 30, inside(rect(0, 0, 80, 30), stripe, rect(0, 2, 80, 8, fill="#FFFFFF50")),
         pixels=(across, up))
