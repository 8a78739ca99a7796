"""The morning at the beach on which the room stands."""
from kit import *

# --- the sky behind everything, shown at twice its size ---------------------------------------------------------------
rays = "".join(polygon([(70, -30), (70 + 700 * math.cos(a), -30 + 700 * math.sin(a)),
                        (70 + 700 * math.cos(a + 0.09), -30 + 700 * math.sin(a + 0.09))], fill="#FFFFFF12")
               for a in (0.12 + i * 0.19 for i in range(8)))
draw("skyroom", 384, 425,
     rect(0, 0, 384, 425, fill=fade("#1E8FE3", (0.35, "#4DB4F7"), (0.62, "#8BD3FC"), (0.85, "#CDEEFF"), "#E9F8FF")),
     rect(0, 0, 384, 425, fill=glow("#FFFBE0B0", (0.5, "#FFF6C830"), "#FFF6C800", centre=(70, -30), radius=330, user=True)),
     rays,
     cloud(330, 130, 150, 4, shade="#9FD8F8"), cloud(30, 178, 130, 9, shade="#A9DCF8"),
     cloud(196, 262, 150, 6, shade="#B5E2FA"), cloud(372, 318, 170, 3, shade="#C4E9FB"),
     cloud(10, 322, 150, 12, shade="#C4E9FB"))

# --- beach, sea and palms ---------------------------------------------------------------------------------------------
W, H, HORIZON = 768, 432, 92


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


def far_shore():
    far = "#9CD3E6"
    hills = path(f"M470 {HORIZON}C500 {HORIZON - 26} 540 {HORIZON - 30} 590 {HORIZON - 22}S700 {HORIZON - 52} 768 {HORIZON - 30}V{HORIZON + 4}H470Z",
                 fill=fade("#8CCBC4", "#B9E2D6"))
    hills += path(f"M-4 {HORIZON - 22}C60 {HORIZON - 44} 120 {HORIZON - 30} 170 {HORIZON - 16}S250 {HORIZON - 6} 270 {HORIZON}V{HORIZON + 4}H-4Z",
                  fill=fade("#8CCBC4", "#B9E2D6"))
    fair = wheel(566, HORIZON - 46, 34, "#EAF7FB", ["#F5A59C", "#FBD98C", "#9FD9A6", "#A9C6F0"])
    fair += tent(516, HORIZON + 1, 34, 26, "#F0998F") + tent(618, HORIZON + 1, 40, 30, "#EFA59C")
    fair += tent(652, HORIZON + 1, 28, 20, "#F7CF86") + tent(486, HORIZON + 1, 24, 17, "#93C7EA")
    return hills + fair


def sail(x, y, size, colour):
    return (polygon([(x, y - size), (x, y - size * 0.12), (x + size * 0.55, y - size * 0.12)], fill=WHITE) +
            polygon([(x - size * 0.06, y - size * 0.85), (x - size * 0.06, y - size * 0.12), (x - size * 0.4, y - size * 0.12)],
                    fill=colour) + path(f"M{x - size * 0.45} {y - size * 0.06}h{size}l{-size * 0.16} {size * 0.16}h{-size * 0.66}Z",
                                        fill="#FFFFFF"))


def sea():
    dice = random.Random(7)
    text = rect(0, HORIZON, W, H - HORIZON,
                fill=fade("#2BA6D8", (0.10, "#37B6DD"), (0.22, "#66D2E2"), (0.60, "#2FB0D8"), (1, "#1183CD")))
    for _ in range(70):
        y = HORIZON + 3 + dice.random() ** 1.6 * 56
        length = 6 + (y - HORIZON) * dice.uniform(0.2, 0.7)
        text += rect(dice.uniform(-10, W), y, length, 1.2 + (y - HORIZON) / 50, 1, fill=clear(WHITE, dice.uniform(0.25, 0.7)))
    return text


UPPER = [(-40, 160), (60, 148), (170, 154), (290, 142), (410, 147), (530, 139), (650, 146), (810, 136)]
LOWER = [(810, 392), (690, 404), (560, 396), (430, 410), (300, 400), (170, 411), (60, 400), (-40, 408)]


def shore(grow, colour):
    moved = [(x, y - grow * 0.7) for x, y in UPPER] + [(x, y + grow) for x, y in LOWER]
    return path(smooth(moved), fill=colour)


def beach():
    dice = random.Random(11)
    sand = path(smooth(UPPER + LOWER), fill=fade("#FFF3CC", (0.35, "#FFE9AE"), "#F3CE84"))
    ripples = ""
    for _ in range(46):
        x, y = dice.uniform(0, W), dice.uniform(165, 392)
        w = dice.uniform(16, 60)
        ripples += path(f"M{x:.0f} {y:.0f}q{w / 2:.0f} {-w * 0.12:.1f} {w:.0f} 0", fill="none", stroke="#E2B56A55",
                        stroke_width=1.8, stroke_linecap="round")
    for _ in range(110):
        ripples += circle(dice.uniform(0, W), dice.uniform(158, 398), dice.uniform(0.6, 1.5), fill="#D9A95E70")
    return (shore(20, "#FFFFFF30") + shore(13, "#9BEBEA90") + shore(7, "#FFFFFFE0") + shore(2, "#E9C487") + sand +
            inside(path(smooth(UPPER + LOWER)), ripples))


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


draw("bgboardgame", W, H,
     far_shore(), sea(), sail(330, HORIZON + 8, 26, "#F3A097"), sail(236, HORIZON + 4, 16, "#F8D58E"),
     beach(),
     shadow(96, 196, 90, 14, 0.22), shadow(700, 186, 80, 13, 0.22),
     palm(-6, 206, 200, 0.26, 3), palm(52, 188, 128, -0.30, 8),
     palm(784, 200, 205, -0.24, 5), palm(724, 180, 118, 0.30, 12),
     parasol(626, 190, 46), beach_ball(566, 176, 13), starfish(150, 186, 10, "#F08A4B", 12), starfish(24, 330, 12, "#E86A5C", -20),
     starfish(744, 372, 11, "#F08A4B", 30))
