"""What the pictures of the VIP club share."""
from kit import *

JEWELS = ("amethyst", "topaz", "emerald", "opal")
# Behind light words: the plain player's colour, then one for each gem.
TONES = ("#5B6684", "#8338B8", "#1F66C8", "#17833F", "#12868C")
DUSK = "#1B1046"


def seal(x, y, radius, metal=GOLD, ground=VIP):
    """A medal with a scalloped edge and the club's three letters."""
    scallops = [(x + radius * (0.9 if i % 2 else 0.99) * math.cos(i * math.tau / 32) * 0.98,
                 y + radius * (0.9 if i % 2 else 0.99) * math.sin(i * math.tau / 32) * 0.98) for i in range(32)]
    return (path(smooth(scallops), fill=fade(lighter(metal, 0.5), metal, darker(metal, 0.3)), stroke=INK, stroke_width=LINE) +
            circle(x, y, radius * 0.72, fill=fade(darker(ground, 0.3), ground), stroke=darker(metal, 0.4), stroke_width=2) +
            star(x, y - radius * 0.44, radius * 0.2, metal) +
            title("VIP", radius * 0.72, x, y + radius * 0.36, colours=(lighter(metal, 0.7), lighter(metal, 0.2))))


def padlock(width, height, jewel):
    """A golden padlock that fills its box, with a jewel drawn around (0, 0) on its body."""
    shackle = f"M{width * 0.28} {height * 0.45}V{height * 0.29}a{width * 0.22} {width * 0.22} 0 0 1 {width * 0.44} 0V{height * 0.45}"
    return (path(shackle, fill="none", stroke=INK, stroke_width=width * 0.17) +
            path(shackle, fill="none", stroke=fade(WHITE, "#A9B8D6"), stroke_width=width * 0.11) +
            plate(3, height * 0.36, width - 6, height * 0.63, GOLD_SHADE, shine=0) +
            group(jewel, at=(width / 2, height * 0.655)))


def star_row(count, x, y, radius, step):
    return "".join(star(x + (i - (count - 1) / 2) * step, y, radius, line=2) for i in range(count))
