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
     group(cloud(110, 336, 190, 12), cloud(300, 330, 230, 3), opacity=0.75, filter=blur(2.2)))

# --- beach, sea and palms ---------------------------------------------------------------------------------------------
W, H, HORIZON = 768, 432, 92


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


# the squares of the board lie in a loop round the castle
draw("bgboardgame", W, H,
     far_shore(), sea(), sail(330, HORIZON + 8, 26, "#F3A097"), sail(236, HORIZON + 4, 16, "#F8D58E"),
     beach(),
     shadow(76, 172, 80, 11, 0.20, WARM_SHADE), shadow(700, 166, 76, 11, 0.20, WARM_SHADE),
     palm(6, 186, 122, 0.20, 3), palm(52, 172, 84, -0.20, 8), tuft(4, 188, 17), tuft(54, 174, 11),
     palm(770, 182, 126, -0.20, 5), palm(722, 168, 80, 0.22, 12), tuft(768, 184, 17), tuft(722, 170, 11),
     parasol(640, 182, 44), beach_ball(584, 172, 12),
     starfish(176, 184, 9, "#F08A4B", 12), starfish(22, 300, 11, "#E86A5C", -20), starfish(744, 372, 11, "#F08A4B", 30),
     sandcastle(384, 286, 112), crab(470, 280, 44))
