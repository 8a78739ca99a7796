"""The host of the fair: a round friendly sun."""
import math

from .paint import *
from .pieces import *


def ray(x, y, inner, outer, angle, width, colour, line):
    a = math.radians(angle)
    along, across = (math.cos(a), math.sin(a)), (-math.sin(a), math.cos(a))
    at = lambda r, w: (x + along[0] * r + across[0] * w, y + along[1] * r + across[1] * w)  # noqa: E731
    tip = at(outer, 0)
    (ax, ay), (bx, by) = at(inner, -width), at(inner, width)
    (cx, cy), (dx, dy) = at((inner + outer) / 2, -width * 0.78), at((inner + outer) / 2, width * 0.78)
    d = f"M{ax:.1f} {ay:.1f}Q{cx:.1f} {cy:.1f} {tip[0]:.1f} {tip[1]:.1f}Q{dx:.1f} {dy:.1f} {bx:.1f} {by:.1f}Z"
    return path(d, fill=colour, stroke=INK if line else colour, stroke_width=line or 1, stroke_linejoin="round")


def sun_rays(x, y, radius):
    """Sixteen rays, long and short, so that an eighth of a turn closes."""
    k = radius / 85
    warm = glow("#FFD24A", (0.70, "#FFC52E"), (0.85, "#FF9F1E"), "#F77B16", centre=(x, y), radius=84 * k, user=True)
    return "".join(
        ray(x, y, 54 * k, (82 if i % 2 == 0 else 76) * k, i * 22.5, 11.5 * k, warm, 3 * k) for i in range(16))


def sun_body(x, y, radius):
    k = radius / 65
    body = glow("#FFF3A6", (0.35, "#FFDD55"), (0.75, "#FFC52E"), (0.93, "#F79A1E"), "#EE7F14", centre=(0.47, 0.45),
                radius=0.56, focus=(0.36, 0.28))
    return group(
        circle(0, 0, 61, fill=body, stroke=INK, stroke_width=LINE),
        circle(0, 0, 58, fill="none", stroke=fade("#FFFFFFB0", (0.35, "#FFFFFF20"), "#FFFFFF00"), stroke_width=3),
        ellipse(-23, -39, 17, 8, fill=fade("#FFFFFFD8", "#FFFFFF38"), transform="rotate(-32 -23 -39)"), at=(x, y),
        scale=k)


def _cheeks():
    blush = glow("#F2603AA0", "#F2603A00")
    return circle(9, 30, 9, fill=blush) + circle(63, 30, 9, fill=blush)


def _eye(x, y, look):
    return (ellipse(x, y, 9.5, 11.5, fill=fade("#FFFFFF", "#E4F1FB"), stroke=INK, stroke_width=2.4) +
            ellipse(x + look, y + 1, 5.4, 7.2, fill=fade("#15345F", INK)) +
            circle(x + look - 1.8, y - 2, 2.2, fill=WHITE))


def _brows(lift=0):
    return path(f"M13 {6 - lift}Q21 {0.8 - lift} 29 {5 - lift}M43 {5 - lift}Q51 {0.8 - lift} 59 {6 - lift}",
                fill="none", stroke="#9A4B0C", stroke_width=3.2, stroke_linecap="round")


def sun_face(mood="look"):
    """The face in a box of 72 x 48: it looks to the left, blinks or beams."""
    arc = {"fill": "none", "stroke": INK, "stroke_linecap": "round"}
    smile = path("M24 35Q36 46 48 35", stroke_width=3.2, **arc)
    if mood == "look":
        return _cheeks() + _eye(22, 20, -3) + _eye(50, 20, -3) + _brows() + smile
    if mood == "blink":
        return _cheeks() + _brows(-2) + path("M13 21Q22 28 31 21M41 21Q50 28 59 21", stroke_width=3.4, **arc) + smile
    mouth = "M19 30Q36 36 53 30Q52 47 36 47Q20 47 19 30Z"
    return (_cheeks() + _brows(1) + path("M13 22Q22 9 31 22M41 22Q50 9 59 22", stroke_width=3.8, **arc) +
            path(mouth, fill="#8E1B1B", stroke=INK, stroke_width=2.6, stroke_linejoin="round") +
            inside(path(mouth), ellipse(36, 48, 10, 6, fill="#F2705E"),
                   path("M18 29Q36 36 54 29V34Q36 40 18 34Z", fill=WHITE)))
