"""What shows while the app loads: the gate of the fair, the sun and the balls that move over it, and the strip."""
from kit.welcome import *


def gate(height):
    """The sun rises behind the sign at 0.27 of the height; the caption stands on the board at 0.665."""
    horizon, sun_y, name_y, board_y = height * 0.56, height * 0.27 - 60, height * 0.27 + 150, height * 0.665
    walk = horizon + 150
    posts = "".join(
        rect(x, name_y, 26, walk + 70 - name_y, 5, fill=fade(WOOD_LIGHT, WOOD, WOOD_DEEP, end=(1, 0))) for x in (116, 626))
    return (sky(height, sun_y) + cloud(90, sun_y - 70, 240, 4) + cloud(690, sun_y - 20, 220, 9) +
            cloud(720, horizon - 130, 230, 5) + cloud(40, horizon - 150, 240, 7) + shore_fair(horizon) +
            ground(height, horizon) + palm(-14, walk + 10, 362, 0.08, 6) + palm(782, walk, 350, -0.14, 5) +
            planks(0, walk, 768, height - walk) + rect(0, walk, 768, 30, fill=fade("#5A2A1050", "#5A2A1000")) +
            shadow(384, walk + 70, 340, 22, 0.3, WOOD_DEEP) + posts + bunting(-20, 400, 6, 34) + bunting(368, 788, 6, 34) +
            sign(92, board_y - 68, 584, 136, NIGHT))


for name, (width, height, across, up) in CUTS.items():
    k = across / width
    draw(f"lobby_bg_{name.lower()}", width, height, gate(height), pixels=(across, up))
    stripes = "".join(
        polygon([(x + 24, 0), (x + 56, 0), (x + 32, 56), (x, 56)], fill=clear(NIGHT_LIGHT, 0.55)) for x in (-64, 0, 64))
    draw(f"lobby_bar_{name.lower()}", 128, 56,
         inside(rect(0, 0, 128, 56), rect(0, 0, 128, 56, fill=fade(NIGHT, NIGHT_DEEP)), stripes),
         pixels=(round(128 * k), round(56 * k)))


def piece(name, width, height, *body):
    """What moves in front: one picture for all screens, half as fine again as the design."""
    draw(f"loaderMovie_{name}", width, height, *body, pixels=(width * 3 // 2, height * 3 // 2))


piece("rays", 340, 340, group(sun_rays(0, 0, 85), at=(170, 170), scale=2))
piece("sun", 260, 260, sun_body(130, 130, 130), group(sun_face("beam"), at=(130 - 36 * 2.1, 130 - 24 * 2.1 - 26), scale=2.1))
piece("name", 700, 310, group(word(196, 1.04), at=(-34, 0)), ribbon(170, 14, 360, 98, RED),
      title("VARLO", 62, 350, 76, (WHITE, CREAM, CREAM_SHADE)))
for i, (colour, value) in enumerate((("green", 7), ("orange", 21), ("purple", 66), ("blue", 33))):
    piece(f"ball{i}", 92, 92, numbered(46, 46, 45, colour, value))
