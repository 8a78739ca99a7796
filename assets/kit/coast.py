"""The coast on which everything happens: clouds, palms, the beach."""
import math
import random

from .paint import *
from .pieces import *


def cloud(x, y, width, seed=1, light="#FFFFFF", shade="#BFE4F8"):
    """A heap of cloud standing on (x, y), its middle; soft and pale."""
    dice = random.Random(seed)
    heap, count = [], 7
    for i in range(count):
        t = (i + 0.5) / count * 2 - 1
        r = width * (0.10 + 0.13 * (1 - t * t)) * dice.uniform(0.85, 1.25)
        heap.append((x + t * width * 0.40, y - r * dice.uniform(0.55, 0.8), r))
    for _ in range(3):
        t = dice.uniform(-0.4, 0.4)
        heap.append((x + t * width * 0.5, y - width * dice.uniform(0.16, 0.26), width * dice.uniform(0.09, 0.14)))
    high = min(cy - r for _, cy, r in heap)
    body = fade((0, light), (0.55, light), shade, start=(0, high), end=(0, y), user=True)
    whole = "".join(circle(cx, cy, r, fill=body) for cx, cy, r in heap)
    whole += "".join(circle(cx - r * 0.10, cy - r * 0.12, r * 0.80, fill=clear(light, 0.55)) for cx, cy, r in heap[:count])
    return inside(rect(x - width, high - 2, 2 * width, y - high + 2), whole)


def frond(x, y, length, angle, droop, colour, leaflets=11):
    """One palm leaf from its root at (x, y); `angle` in degrees, 0 to the right, 90 up."""
    a = math.radians(angle)
    points = []
    for i in range(leaflets + 1):
        t = i / leaflets
        points.append((x + math.cos(a) * length * t, y - math.sin(a) * length * t + droop * length * t * t))
    text = ""
    for i in range(1, leaflets + 1):
        (x0, y0), (x1, y1) = points[i - 1], points[i]
        along = math.atan2(y1 - y0, x1 - x0)
        t = i / leaflets
        size = length * 0.34 * math.sin(math.pi * min(1, 0.16 + t * 0.80)) ** 0.8
        for side in (-1, 1):
            turn = along + side * (1.05 - 0.55 * t)
            tip = (x1 + math.cos(turn) * size, y1 + math.sin(turn) * size + size * 0.16)
            light = colour if (math.sin(turn) < 0.2) else darker(colour, 0.16)
            wide = length / leaflets * 1.05
            back = (x1 - math.cos(along) * wide, y1 - math.sin(along) * wide)
            middle = ((x1 + tip[0]) / 2 + math.cos(along) * wide * 0.5, (y1 + tip[1]) / 2 + math.sin(along) * wide * 0.5)
            text += path(f"M{back[0]:.1f} {back[1]:.1f}Q{(back[0] + tip[0]) / 2:.1f} {(back[1] + tip[1]) / 2 - size * 0.05:.1f} "
                         f"{tip[0]:.1f} {tip[1]:.1f}Q{middle[0]:.1f} {middle[1]:.1f} {x1:.1f} {y1:.1f}Z", fill=light)
    rib = "M" + "L".join(f"{px:.1f} {py:.1f}" for px, py in points)
    return text + path(rib, fill="none", stroke=lighter(colour, 0.35), stroke_width=max(0.8, length * 0.018),
                       stroke_linecap="round")


def palm(x, y, height, lean=0.25, seed=1, colour=PALM, pale=0.0):
    """A palm standing on (x, y), leaning to the right by `lean` of its height; `pale` (0 to 1) puts it in the distance."""
    dice = random.Random(seed)
    tint = lambda c: mix(c, "#BFE6F7", pale)  # noqa: E731
    top = (x + lean * height, y - height)
    bend = (x + lean * height * 0.15, y - height * 0.55)
    wide = height * 0.055
    side = [((1 - t) ** 2 * x + 2 * t * (1 - t) * bend[0] + t * t * top[0],
             (1 - t) ** 2 * y + 2 * t * (1 - t) * bend[1] + t * t * top[1], wide * (1.25 - 0.65 * t))
            for t in (i / 12 for i in range(13))]
    trunk = polygon([(px - w, py) for px, py, w in side] + [(px + w, py) for px, py, w in reversed(side)],
                    fill=fade(tint("#D9A868"), tint("#B47B42"), tint("#7E4F2A"), start=(0, 0), end=(1, 0.1)))
    for px, py, w in side[1:-1]:
        trunk += path(f"M{px - w:.1f} {py:.1f}q{w:.1f} {w * 0.7:.1f} {2 * w:.1f} 0", fill="none",
                      stroke=clear(tint("#6B4022"), 0.55), stroke_width=max(0.6, height * 0.008))
    leaves = ""
    back = [(168, 0.62), (12, 0.62), (130, 0.30), (50, 0.30), (95, 0.12)]
    front = [(-160, 0.30), (200, 0.55), (-20, 0.55), (150, 0.55), (30, 0.55), (-12, 0.35)]
    for i, (angle, droop) in enumerate(back + front):
        shade = darker(colour, 0.24) if i < len(back) else colour
        leaves += frond(*top, height * dice.uniform(0.48, 0.58), angle + dice.uniform(-6, 6), droop, tint(shade))
    nuts = "".join(circle(top[0] + dx * height, top[1] + 0.03 * height, height * 0.032,
                          fill=glow(tint("#C08A50"), tint("#6B4022"), focus=(0.35, 0.3))) for dx in (-0.035, 0.03, 0.0))
    return trunk + leaves + nuts


def wheel(x, y, r, colour, cars):
    """A big wheel far away."""
    text = path(f"M{x} {y}L{x - r * 0.5:.1f} {y + r * 1.25:.1f}M{x} {y}L{x + r * 0.5:.1f} {y + r * 1.25:.1f}", stroke=colour,
                stroke_width=r * 0.09, fill="none")
    text += circle(x, y, r, fill="none", stroke=colour, stroke_width=r * 0.08)
    text += circle(x, y, r * 0.86, fill="none", stroke=colour, stroke_width=r * 0.04)
    for i in range(10):
        a = math.radians(i * 36 + 10)
        px, py = x + r * math.cos(a), y + r * math.sin(a)
        text += path(f"M{x} {y}L{px:.1f} {py:.1f}", stroke=colour, stroke_width=r * 0.04)
        text += circle(px, py + r * 0.08, r * 0.13, fill=cars[i % len(cars)])
    return text


def tent(x, y, width, height, colour, pale="#FFFFFF"):
    """A striped fair tent; (x, y) is the middle of its foot."""
    left, text = x - width / 2, ""
    for i in range(6):
        a, b = left + width * i / 6, left + width * (i + 1) / 6
        c = colour if i % 2 == 0 else pale
        text += polygon([(a, y), (b, y), (b, y - height * 0.45), (a, y - height * 0.45)], fill=darker(c, 0.08))
        text += polygon([(a, y - height * 0.45), (b, y - height * 0.45), (x, y - height)], fill=c)
    return text + polygon([(x, y - height), (x, y - height * 1.25), (x + width * 0.2, y - height * 1.15)], fill=colour)


def sail(x, y, size, colour):
    return (polygon([(x, y - size), (x, y - size * 0.12), (x + size * 0.55, y - size * 0.12)], fill=WHITE) +
            polygon([(x - size * 0.06, y - size * 0.85), (x - size * 0.06, y - size * 0.12), (x - size * 0.4, y - size * 0.12)],
                    fill=colour) + path(f"M{x - size * 0.45} {y - size * 0.06}h{size}l{-size * 0.16} {size * 0.16}h{-size * 0.66}Z",
                                        fill="#FFFFFF"))


def parasol(x, y, size):
    """A striped beach umbrella stuck into the sand at (x, y), leaning."""
    text, count = "", 8
    for i in range(count):
        a, b = -1 + 2 * i / count, -1 + 2 * (i + 1) / count
        c = RED if i % 2 == 0 else "#FFF8E6"
        rim = lambda t: (t * size, -size * 0.02 + size * 0.09 * (1 - t * t))  # noqa: E731
        (ax, ay), (bx, by) = rim(a), rim(b)
        text += path(f"M0 {-size * 0.62:.1f}Q{ax * 0.80:.1f} {-size * 0.56:.1f} {ax:.1f} {ay:.1f}"
                     f"Q{(ax + bx) / 2:.1f} {(ay + by) / 2 + size * 0.07:.1f} {bx:.1f} {by:.1f}"
                     f"Q{bx * 0.80:.1f} {-size * 0.56:.1f} 0 {-size * 0.62:.1f}Z", fill=darker(c, 0.02 + 0.20 * max(0, a)))
    pole = rect(-size * 0.022, -size * 0.68, size * 0.044, size * 1.62, size * 0.02, fill=fade("#FFFFFF", "#C9B08A", start=(0, 0), end=(1, 0)))
    return (shadow(x + size * 0.55, y + 2, size * 0.95, size * 0.14, 0.28) +
            group(pole + text + circle(0, -size * 0.66, size * 0.045, fill=GOLD), at=(x - size * 0.28, y - size * 0.88), turn=-17))


def beach_ball(x, y, r):
    text = circle(x, y, r, fill="#FFF9EA")
    for i, c in enumerate((RED, GOLD, "#2F7FD6")):
        a = i * 2.09 + 0.5
        text += inside(circle(x, y, r), path(f"M{x - r * 0.2:.1f} {y - r * 0.25:.1f}L{x + 2 * r * math.cos(a):.1f} {y + 2 * r * math.sin(a):.1f}"
                                             f"L{x + 2 * r * math.cos(a + 1):.1f} {y + 2 * r * math.sin(a + 1):.1f}Z", fill=c))
    return (shadow(x + r * 0.4, y + r * 0.92, r * 1.3, r * 0.3, 0.3) + text +
            circle(x, y, r, fill=glow("#FFFFFF90", (0.35, "#FFFFFF00"), (0.7, "#0A103000"), "#0A103058", focus=(0.3, 0.25))))


def starfish(x, y, r, colour, turn):
    return ellipse(x + r * 0.15, y + r * 0.3, r, r * 0.8, fill="#B9843A50") + star(x, y, r, colour, turn=turn, inner=0.46)
