"""The morning at the beach on which the room stands."""
from kit import *

# --- the sky behind everything, shown at twice its size ---------------------------------------------------------------
rays = "".join(
    polygon([(70, -30), (70 + 700 * math.cos(a),
                         -30 + 700 * math.sin(a)), (70 + 700 * math.cos(a + 0.09),
                                                    -30 + 700 * math.sin(a + 0.09))], fill="#FFFFFF12")
    for a in (0.12 + i * 0.19 for i in range(8)))
draw(
    "skyroom", 384, 425,
    rect(0, 0, 384, 425, fill=fade("#1E8FE3", (0.35, "#4DB4F7"), (0.62, "#8BD3FC"), (0.85, "#CDEEFF"), "#E9F8FF")),
    rect(0, 0, 384, 425, fill=glow("#EAF9FFD0", (0.5, "#BFEBFF50"), "#BFEBFF00", centre=(70, -30), radius=330,
                                   user=True)), rays,
    group(cloud(92, 340, 164, 12), cloud(270, 334, 206, 3), opacity=0.85, filter=blur(1)), density=0.5)


# --- the sea below the beach, seen while the board is open; at twice its size ------------------------------------------
def fish(x, y, size, colour, way=1):
    body = f"M{-size} 0Q{-size * 0.2} {-size * 0.62} {size * 0.7} 0Q{-size * 0.2} {size * 0.62} {-size} 0Z"
    tail = f"M{size * 0.5} 0L{size * 1.15} {-size * 0.42}Q{size * 0.95} 0 {size * 1.15} {size * 0.42}Z"
    return group(
        path(tail, fill=darker(colour, 0.2)), path(body, fill=fade(lighter(colour, 0.25), colour, darker(colour, 0.2))),
        circle(-size * 0.58, -size * 0.08, size * 0.10, fill=WHITE),
        circle(-size * 0.60, -size * 0.08, size * 0.055, fill=INK),
        path(f"M{-size * 0.1} {-size * 0.36}Q{size * 0.06} 0 {-size * 0.1} {size * 0.36}", fill="none",
             stroke="#FFFFFF90", stroke_width=size * 0.12), at=(x, y), scale=(way, 1))


def weed(x, y, height, colour, lean):
    text = ""
    for i in range(3):
        tip = x + (i - 1) * height * 0.22 + lean
        text += path(
            f"M{x - 4 + i * 4} {y}C{x - 10 + i * 4} {y - height * 0.4:.1f} {tip + 8:.1f} {y - height * 0.5:.1f} {tip:.1f} {y - height * (0.8 + 0.2 * (i == 1)):.1f}"
            f"C{tip + 4:.1f} {y - height * 0.4:.1f} {x + 4 + i * 4} {y - height * 0.3:.1f} {x + 3 + i * 4} {y}Z",
            fill=(colour, lighter(colour, 0.15), darker(colour, 0.12))[i])
    return text


water = rect(0, 0, 384, 310, fill=fade("#1183CD", (0.5, "#0E6DB6"), "#0B4E8E"))
for i, x in enumerate((30, 110, 190, 290)):
    water += polygon([(x, 0), (x + 34, 0), (x - 20 + i * 6, 310), (x - 90 + i * 6, 310)],
                     fill=fade("#9FE0FF00", (0.22, "#9FE0FF30"), "#9FE0FF00"))  # nothing shows at the beach
dice = random.Random(4)
for _ in range(26):
    x, y, r = dice.uniform(0, 384), dice.uniform(20, 280), dice.uniform(1.2, 4)
    water += circle(x, y, r, fill="#CFF2FF30", stroke="#DFF7FF80", stroke_width=0.7)
water += path("M0 262Q60 246 130 258T270 254T384 260V310H0Z", fill=fade("#D9BE86", "#A98A55"), opacity=0.85)
water += weed(28, 266, 70, "#1F8F6A", 6) + weed(352, 266, 84, "#1F8F6A", -8) + weed(318, 264, 48, "#2BA37A", 4) + weed(
    70, 262, 40, "#2BA37A", -4)
water += fish(84, 150, 15, "#F58220") + fish(128, 176, 11, "#F7C325") + fish(300, 128, 17, "#E86A8A", -1) + fish(
    254, 190, 10, "#8FD9F5", -1)
water += starfish(214, 270, 9, "#F08A4B", 10)
draw("searoom", 384, 310, water, density=0.5)

# --- beach, sea and palms ---------------------------------------------------------------------------------------------
W, H, HORIZON = 768, 432, 92


def far_shore():
    far = "#9CD3E6"
    hills = path(
        f"M470 {HORIZON}C500 {HORIZON - 26} 540 {HORIZON - 30} 590 {HORIZON - 22}S700 {HORIZON - 52} 768 {HORIZON - 30}V{HORIZON + 4}H470Z",
        fill=fade("#8CCBC4", "#B9E2D6"))
    hills += path(
        f"M-4 {HORIZON - 22}C60 {HORIZON - 44} 120 {HORIZON - 30} 170 {HORIZON - 16}S250 {HORIZON - 6} 270 {HORIZON}V{HORIZON + 4}H-4Z",
        fill=fade("#8CCBC4", "#B9E2D6"))
    fair = wheel(566, HORIZON - 46, 34, "#EAF7FB", ["#F5A59C", "#FBD98C", "#9FD9A6", "#A9C6F0"])
    fair += tent(516, HORIZON + 1, 34, 26, "#F0998F") + tent(618, HORIZON + 1, 40, 30, "#EFA59C")
    fair += tent(652, HORIZON + 1, 28, 20, "#F7CF86") + tent(486, HORIZON + 1, 24, 17, "#93C7EA")
    return hills + fair


def sea():
    dice = random.Random(7)
    text = rect(0, HORIZON, W, H - HORIZON, fill=fade("#2BA6D8", (0.10, "#37B6DD"), (0.22, "#66D2E2"),
                                                      (0.60, "#2FB0D8"), (1, "#1183CD")))
    for _ in range(70):
        y = HORIZON + 3 + dice.random() ** 1.6 * 56
        length = 6 + (y - HORIZON) * dice.uniform(0.2, 0.7)
        text += rect(dice.uniform(-10, W), y, length, 1.2 + (y - HORIZON) / 50, 1,
                     fill=clear(WHITE, dice.uniform(0.25, 0.7)))
    return text


UPPER = [(-40, 160), (60, 148), (170, 154), (290, 142), (410, 147), (530, 139), (650, 146), (810, 136)]
# It turns back to the upper shore far outside the picture. Where it turns it dips, and the surf would reach below the
# picture's lower edge.
LOWER = [(930, 400), (810, 392), (690, 404), (560, 396), (430, 410), (300, 400), (170, 411), (60, 400), (-50, 408),
         (-170, 400)]


def shore(grow, colour):
    moved = [(x, y - grow * 0.7) for x, y in UPPER] + [(x, y + grow) for x, y in LOWER]
    return path(smooth(moved), fill=colour)


def beach():
    dice = random.Random(11)
    sand = path(smooth(UPPER + LOWER), fill=fade("#FFF3CC", (0.35, "#FFE9AE"), "#F3CE84"))
    ripples = ""
    for points, tone in (([(-40, 232), (120, 206), (300, 224), (470, 250), (620, 262),
                           (810, 250)], "#FFF6DA"), ([(-40, 330), (140, 318), (320, 292), (520, 300), (690, 326),
                                                      (810, 312)], "#FFE3A0")):
        crest = smooth(points, closed=False)
        ripples += path(crest + "V420H-40Z", fill=fade(clear(tone, 0.75), (0.25, clear(tone, 0.15)),
                                                       clear(tone, 0)))  # low dunes
        ripples += group(path(crest + "V420H-40Z", fill=fade("#D79B4A38", (0.12, "#D79B4A00"))), at=(0, -10),
                         scale=(1, 1))
    for _ in range(46):
        x, y = dice.uniform(0, W), dice.uniform(165, 392)
        w = dice.uniform(16, 60)
        ripples += path(f"M{x:.0f} {y:.0f}q{w / 2:.0f} {-w * 0.12:.1f} {w:.0f} 0", fill="none", stroke="#E2B56A55",
                        stroke_width=1.8, stroke_linecap="round")
    for _ in range(110):
        ripples += circle(dice.uniform(0, W), dice.uniform(158, 398), dice.uniform(0.6, 1.5), fill="#D9A95E70")
    return (shore(20, "#FFFFFF30") + shore(13, "#9BEBEA90") + shore(7, "#FFFFFFE0") + shore(2, "#E9C487") + sand +
            inside(path(smooth(UPPER + LOWER)), ripples))


# The squares of the board lie in a loop round the castle. It stands below their upper row, and above y 260, from
# where the footer covers the beach of a tablet.
draw("bgboardgame", W, H, far_shore(), sea(), sail(330, HORIZON + 8, 26, "#F3A097"),
     sail(236, HORIZON + 4, 16, "#F8D58E"), beach(), shadow(76, 172, 80, 11, 0.20, WARM_SHADE),
     shadow(700, 166, 76, 11, 0.20, WARM_SHADE), palm(6, 186, 116, 0.20, 3), palm(52, 172, 84, -0.20, 8),
     tuft(4, 188, 17), tuft(54, 174, 11), palm(770, 182, 112, -0.20, 5), palm(722, 168, 80, 0.22, 12),
     tuft(768, 184, 17), tuft(722, 170, 11), parasol(566, 254, 31), beach_ball(228, 240, 12),
     starfish(176, 292, 10, "#F08A4B", 12), starfish(18, 272, 9, "#E86A5C", -20), starfish(748, 372, 11, "#F08A4B", 30),
     sandcastle(384, 254, 58), crab(452, 246, 38), starfish(500, 300, 9, "#E86A5C", 40), density=0.85)
