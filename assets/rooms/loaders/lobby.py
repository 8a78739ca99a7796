"""On the way back to the lobby: the big wheel at the end of the boardwalk."""
from kit import *
from rooms.lobby._promenade import *


def big_wheel(x, y, r):
    steel = {"fill": "none", "stroke": WHITE, "stroke_linecap": "round"}
    text = path(f"M{x - r * 0.55} {y + r * 1.5}L{x} {y}L{x + r * 0.55} {y + r * 1.5}", **{**steel, "stroke": NIGHT_LIGHT}, stroke_width=18)
    text += circle(x, y, r, stroke_width=10, **steel) + circle(x, y, r * 0.72, stroke_width=5, **steel)
    places = [(x + r * math.sin(i * math.tau / 12), y - r * math.cos(i * math.tau / 12)) for i in range(12)]
    text += "".join(path(f"M{x} {y}L{px:.1f} {py:.1f}", stroke_width=5, **steel) for px, py in places)
    text += "".join(numbered(px, py, 42, list(BALLS)[i % 5], i * 37 % 90 + 3, i * 7 % 30 - 15) for i, (px, py) in enumerate(places))
    return text + group(sun_rays(0, 0, 85), at=(x, y), scale=1.6) + host(x, y, 104)


draw("loadergenerico", 768, 960, promenade(960, 600, (384, 420)), shadow(384, 802, 230, 20, 0.45, "#4A220D"),
     big_wheel(384, 420, 250), tent(110, 830, 200, 170, RED), tent(668, 826, 180, 150, PEOPLE), density=0.5)
