"""The coast on which everything happens: clouds, palms, the beach."""
import math
import random

from .paint import *
from .pieces import *

WARM_SHADE = "#9A6118"  # shadows on sand


def cloud(x, y, width, seed=1, light="#FFFFFF", shade="#BFE3F9"):
    """A heap of cloud standing on (x, y), its middle: a lit shape and its shaded foot."""
    dice = random.Random(seed)
    heap, count = [], 6
    for i in range(count):
        t = (i + 0.5) / count * 2 - 1
        r = width * (0.075 + 0.105 * (1 - t * t) ** 0.8) * dice.uniform(0.88, 1.18)
        heap.append((x + t * (width / 2 - r), y - r, r))
    for _ in range(3):
        t = dice.uniform(-0.42, 0.42)
        heap.append((x + t * width * 0.5, y - width * dice.uniform(0.20, 0.27), width * dice.uniform(0.10, 0.15)))
    first, last = heap[0], heap[count - 1]
    whole = "".join(circle(*puff) for puff in heap)
    whole += rect(first[0], y - width * 0.12, last[0] - first[0], width * 0.12)
    high = min(cy - r for _, cy, r in heap)
    lit = fade(light, (0.6, light), mix(light, shade, 0.35), start=(0, high), end=(0, y), user=True)
    # cut to one outline: shapes painted side by side would show their edges
    return inside(whole, rect(x - width, high, width * 2, y - high, fill=shade),
                  group(whole, fill=lit, at=(-width * 0.012, -width * 0.045)))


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
            middle = ((x1 + tip[0]) / 2 + math.cos(along) * wide * 0.5,
                      (y1 + tip[1]) / 2 + math.sin(along) * wide * 0.5)
            text += path(
                f"M{back[0]:.1f} {back[1]:.1f}Q{(back[0] + tip[0]) / 2:.1f} {(back[1] + tip[1]) / 2 - size * 0.05:.1f} "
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
    nuts = "".join(
        circle(top[0] + dx * height, top[1] + 0.03 * height, height *
               0.032, fill=glow(tint("#C08A50"), tint("#6B4022"), focus=(0.35, 0.3))) for dx in (-0.035, 0.03, 0.0))
    return trunk + leaves + nuts


def wheel(x, y, r, colour, cars):
    """A big wheel far away."""
    text = path(f"M{x} {y}L{x - r * 0.5:.1f} {y + r * 1.25:.1f}M{x} {y}L{x + r * 0.5:.1f} {y + r * 1.25:.1f}",
                stroke=colour, stroke_width=r * 0.09, fill="none")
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
            polygon([(x - size * 0.06, y - size * 0.85), (x - size * 0.06, y - size * 0.12),
                     (x - size * 0.4, y - size * 0.12)], fill=colour) +
            path(f"M{x - size * 0.45} {y - size * 0.06}h{size}l{-size * 0.16} {size * 0.16}h{-size * 0.66}Z",
                 fill="#FFFFFF"))


def parasol(x, y, size):
    """A striped beach umbrella stuck into the sand at (x, y), leaning."""
    text, count = "", 8
    for i in range(count):
        a, b = -1 + 2 * i / count, -1 + 2 * (i + 1) / count
        c = RED if i % 2 == 0 else "#FFF8E6"
        rim = lambda t: (t * size, -size * 0.02 + size * 0.09 * (1 - t * t))  # noqa: E731
        (ax, ay), (bx, by) = rim(a), rim(b)
        text += path(
            f"M0 {-size * 0.62:.1f}Q{ax * 0.80:.1f} {-size * 0.56:.1f} {ax:.1f} {ay:.1f}"
            f"Q{(ax + bx) / 2:.1f} {(ay + by) / 2 + size * 0.07:.1f} {bx:.1f} {by:.1f}"
            f"Q{bx * 0.80:.1f} {-size * 0.56:.1f} 0 {-size * 0.62:.1f}Z", fill=mix(c, "#8E1018" if c == RED else "#D9B98A", 0.5 * max(0, a)))
    pole = rect(-size * 0.022, -size * 0.68, size * 0.044, size * 1.62, size * 0.02,
                fill=fade("#FFFFFF", "#C9B08A", start=(0, 0), end=(1, 0)))
    return (shadow(x + size * 0.55, y + 2, size * 0.95, size * 0.14, 0.28, WARM_SHADE) +
            group(pole + text + circle(0, -size * 0.66, size * 0.045, fill=GOLD), at=(x - size * 0.28, y - size * 0.88),
                  turn=-17))


def beach_ball(x, y, r):
    text = circle(x, y, r, fill="#FFF9EA")
    for i, c in enumerate((RED, GOLD, "#2F7FD6")):
        a = i * 2.09 + 0.5
        text += inside(
            circle(x, y, r),
            path(
                f"M{x - r * 0.2:.1f} {y - r * 0.25:.1f}L{x + 2 * r * math.cos(a):.1f} {y + 2 * r * math.sin(a):.1f}"
                f"L{x + 2 * r * math.cos(a + 1):.1f} {y + 2 * r * math.sin(a + 1):.1f}Z", fill=c))
    return (shadow(x + r * 0.4, y + r * 0.92, r * 1.3, r * 0.3, 0.3, WARM_SHADE) + text +
            circle(x, y, r, fill=glow("#FFFFFF90", (0.35, "#FFFFFF00"),
                                      (0.7, "#0A103000"), "#0A103058", focus=(0.3, 0.25))))


def starfish(x, y, r, colour, turn):
    return ellipse(x + r * 0.15, y + r * 0.3, r, r * 0.8, fill="#B9843A50") + star(x, y, r, colour, turn=turn,
                                                                                   inner=0.46)


def tuft(x, y, size, colour=PALM):
    """Grass at the foot of something."""
    text = ellipse(x, y, size * 0.9, size * 0.16, fill="#D9A95E70")
    for i, lean in enumerate((-0.9, -0.5, -0.15, 0.2, 0.55, 0.95)):
        tall = size * (0.75, 1.0, 0.85, 1.1, 0.9, 0.7)[i]
        foot = x + (i - 2.5) * size * 0.16
        tip = (foot + lean * size * 0.6, y - tall)
        text += path(
            f"M{foot - size * 0.09:.1f} {y:.1f}Q{foot + lean * size * 0.1:.1f} {y - tall * 0.6:.1f} {tip[0]:.1f} {tip[1]:.1f}"
            f"Q{foot + lean * size * 0.25 + size * 0.06:.1f} {y - tall * 0.5:.1f} {foot + size * 0.09:.1f} {y:.1f}Z",
            fill=(colour, lighter(colour, 0.2), darker(colour, 0.15))[i % 3])
    return text


def sandcastle(x, y, size):
    """A castle with three towers; (x, y) is the middle of its foot."""
    lit, mid, low = "#FFE3A0", "#EFC274", "#C98F45"

    def tower(left, width, tall, flag=None):
        right, top = left + width, -tall
        slope = width * 0.07
        text = path(f"M{left - slope} 0L{left} {top}H{right}L{right + slope} 0Z",
                    fill=fade(lit, (0.4, mid), low, start=(0, 0), end=(1, 0)))
        merlon = width / 5
        text += rect(left - width * 0.08, top - width * 0.16, width * 1.16, width * 0.2, 2,
                     fill=fade(lit, (0.4, mid), low, start=(0, 0), end=(1, 0)))
        for i in range(3):
            text += rect(left - width * 0.08 + i * (width * 1.16 - merlon) / 2, top - width * 0.38, merlon,
                         width * 0.26, 1.5, fill=(lit, mid, "#D9A458")[i])
        text += path(
            f"M{left + width * 0.4} {top * 0.62}v{width * 0.28}h{width * 0.2}v{-width * 0.28}a{width * 0.1} {width * 0.1} 0 0 0 {-width * 0.2} 0Z",
            fill="#8E5A22")
        if flag:
            pole = left + width / 2
            text += rect(pole - 1, top - width * 1.2, 2, width * 1.05, fill="#FFFFFF")
            text += path(
                f"M{pole + 1} {top - width * 1.2}q{width * 0.3} {-width * 0.08} {width * 0.55} {width * 0.1}q{-width * 0.15} {width * 0.12} 0 {width * 0.3}"
                f"q{-width * 0.3} {-width * 0.1} {-width * 0.55} {width * 0.02}Z", fill=flag)
        return text

    body = ellipse(6, 1, 66, 9, fill="#B9843A45") + tower(-50, 26, 44, GOLD) + tower(24, 26, 44, "#2F7FD6")
    body += path("M-30 0V-30H30V0Z", fill=fade(mid, "#DDAA5C")) + rect(-32, -35, 64, 7, 2, fill=lit)
    body += tower(-17, 34, 62, RED) + path("M-9 0V-14A9 9 0 0 1 9 -14V0Z", fill="#7A4A1A")
    body += "".join(ellipse(px, 1, 9, 4, fill=mid) for px in (-60, -38, 34, 60))
    return group(body, at=(x, y), scale=size / 100)


def crab(x, y, size):
    """A small red crab that waves."""
    shell = glow("#FF9A7A", (0.5, "#EE5A3A"), "#C4341C", focus=(0.35, 0.25))
    legs = "".join(
        path(f"M{s * 16} {4 + i * 5}q{s * 12} {-4 + i * 2} {s * 18} {8 + i * 2}", fill="none", stroke="#C4341C",
             stroke_width=4, stroke_linecap="round") for s in (-1, 1) for i in range(3))
    claws = ""
    for s, up in ((-1, -17), (1, -26)):
        claws += path(f"M{s * 19} 0Q{s * 30} -2 {s * 31} {up + 8}", fill="none", stroke="#D9472B", stroke_width=5,
                      stroke_linecap="round")
        claws += circle(s * 32, up, 9.5, fill=shell) + polygon([(s * 32, up + 1), (s * 28, up - 12),
                                                                (s * 37, up - 12)], fill="#FFE7B0")
    eyes = "".join(
        path(f"M{s * 6} -10V-20", stroke="#D9472B", stroke_width=3) + circle(s * 6, -22, 5.5, fill=WHITE) +
        circle(s * 6 - 1, -21.5, 2.8, fill=INK) for s in (-1, 1))
    return group(ellipse(2, 20, 34, 5, fill="#B9843A55"), legs, claws, eyes, ellipse(0, 2, 23, 15, fill=shell),
                 path("M-7 5Q0 11 7 5", fill="none", stroke="#7A1C0C", stroke_width=2.4, stroke_linecap="round"),
                 ellipse(-8, -6, 7, 3, fill="#FFFFFF70"), at=(x, y), scale=size / 100)
