"""The icons of groups and teams: each a motif in a box from -36 to 36, on a disc of its own colour."""
from kit import *

EDGE = pen(2.6, round_ends=True)
PINK, TEAL, ORANGE = "#F0609A", "#19A8A0", BALLS["orange"]


def shape(d, colour):
    return path(d, fill=fade(lighter(colour, 0.35), colour, darker(colour, 0.15)), **EDGE)


def eye(x, y, radius=6):
    return circle(x, y, radius, fill=WHITE, stroke=INK, stroke_width=2) + circle(x + 1, y, radius * 0.5, fill=INK)


def heart(colour=RED):
    return shape("M0 29C-46 -2 -20 -42 0 -15C20 -42 46 -2 0 29Z", colour) + stroke("M-19 -8Q-18 -17 -11 -16", "#FFFFFFB0", 3.5)


def tile(colour):
    petals = "".join(group(shape("M0 -5Q-10 -14 0 -23Q10 -14 0 -5Z", colour), turn=turn) for turn in range(0, 360, 90))
    corners = "".join(circle(x, y, 4, fill=colour) for x in (-17, 17) for y in (-17, 17))
    return group(rect(-27, -27, 54, 54, 6, fill=CREAM, **EDGE), petals, corners, circle(0, 0, 4, fill=INK), turn=8)


def marked_ball(colour, mark):
    return ball(0, 0, 32, colour, WHITE, 0.62) + mark


def go_kart():
    wheels = "".join(circle(x, 16, 10, fill="#3A4148", **EDGE) + circle(x, 16, 4, fill=GOLD) for x in (-19, 20))
    driver = sphere(-5, -14, 13, WHITE, 2.6) + rect(-4, -19, 13, 9, 4, fill=NIGHT)
    return driver + shape("M-33 14V-8H-24L-20 -1H10L33 6V14Z", RED) + wheels


def playing_card():
    return group(rect(-22, -30, 44, 60, 6, fill=WHITE, **EDGE), group(heart(), scale=0.55), turn=-12)


def wall():
    rows = ((-24, (-29, 0)), (-8, (-29, -14, 15)), (8, (-29, 0)))
    return "".join(shape(f"M{left} {top}H{right}v16H{left}Z", "#D9603A")
                   for top, joints in rows for left, right in zip(joints, (*joints[1:], 29)))


def bird(colour, crest):
    return (shape(crest, darker(colour, 0.15)) + shape("M-20 8L-36 -4L-32 16Z", darker(colour, 0.2)) +
            circle(-2, 4, 24, fill=fade(lighter(colour, 0.35), colour), **EDGE) +
            shape("M-16 4Q-2 0 0 12Q-12 22 -16 4Z", darker(colour, 0.2)) + shape("M18 -6L35 1L19 8Z", ORANGE) + eye(8, -6))


def leaves():
    leaf = shape("M0 30C-20 8 -14 -18 0 -32C14 -18 20 8 0 30Z", PALM) + stroke("M0 28V-16", darker(PALM, 0.4), 2)
    return "".join(group(leaf, turn=turn, about=(0, 30), scale=0.92) for turn in (-30, 30, 0))


def bones():
    bone = shape("M-20 -5C-26 -18 -42 -6 -32 0C-42 6 -26 18 -20 5H20C26 18 42 6 32 0C42 -6 26 -18 20 -5Z", CREAM)
    return group(bone, turn=42) + group(bone, turn=-42)


def fish():
    return (shape("M-14 0L-35 -17Q-29 0 -35 17Z", RED) + shape("M-4 -16Q4 -32 16 -16Z", RED) +
            shape("M-22 0C-10 -26 24 -24 34 0C24 24 -10 26 -22 0Z", ORANGE) + stroke("M0 -17Q-7 0 0 17", WHITE, 5) + eye(18, -4))


def ice_cream():
    return (shape("M-16 -2L0 36L16 -2Z", "#E8B060") + stroke("M-9 4L6 18M9 4L-6 18", WOOD_DEEP, 1.6) +
            shape("M-19 -2C-28 -34 28 -34 19 -2Q12 6 7 -1Q0 8 -7 -1Q-12 6 -19 -2Z", PINK) + sphere(0, -28, 7, RED, 2))


def sunshade():
    return group(stroke("M0 -10V33", INK, 8), stroke("M0 -10V33", CREAM, 3.5),
                 shape("M-34 0C-30 -38 30 -38 34 0Q23 -7 12 0Q0 -7 -12 0Q-23 -7 -34 0Z", RED),
                 shape("M-12 0Q-12 -22 0 -28Q12 -22 12 0Q0 -7 -12 0Z", CREAM), turn=-14)


def surfboard():
    board = "M0 -39C19 -20 17 16 9 36H-9C-17 16 -19 -20 0 -39Z"
    return group(shape(board, GOLD), inside(path(board), rect(-4, -40, 8, 80, fill=RED)), stroke(board), turn=36)


def football():
    def patch(x, y, turn):
        return polygon([(x + 11 * math.sin(math.radians(turn + i * 72)), y - 11 * math.cos(math.radians(turn + i * 72)))
                        for i in range(5)], fill=INK)
    around = "".join(group(stroke("M0 -10V-22", width=2), patch(0, -31, 180), turn=i * 72) for i in range(5))
    return sphere(0, 0, 32, "#F4F6FA", 2.6) + inside(circle(0, 0, 31), patch(0, 0, 0), around)


def sun(mood):
    return sun_rays(0, 0, 42) + sun_body(0, 0, 30) + group(sun_face(mood), at=(-19, -13), scale=0.53)


def glasses(lens, frame):
    pair = "".join(group(shape(lens, frame), group(path(lens, fill=NIGHT_DEEP), scale=0.68), stroke("M-6 1L0 -5", "#FFFFFFB0"),
                         at=(x, 0)) for x in (-18, 18))
    return group(stroke("M-8 -5Q0 -11 8 -5", INK, 5), pair, turn=-8)


def palm_tree():
    fronds = "".join(group(shape("M0 0Q14 -18 31 2Q16 -3 0 0Z", PALM), at=(2, -12), turn=turn, scale=(side, 1))
                     for side, turn in ((1, 26), (-1, -26), (1, -34), (-1, 34)))
    return shape("M-24 32Q0 16 24 32Z", SAND_SHADE) + shape("M-8 28Q-8 4 -1 -12H6Q2 6 5 28Z", WOOD) + fronds


def tuba():
    coil = "M8 -6V14C8 32 -22 32 -22 14V2C-22 -8 -8 -8 -8 2V14"
    return (stroke(coil, INK, 13) + stroke(coil, GOLD, 8) + shape("M2 4Q2 -14 -12 -25H30Q15 -14 14 4Z", GOLD) +
            ellipse(9, -25, 21, 6, fill=WOOD_DEEP, **EDGE))


def turtle():
    feet = "".join(ellipse(x, 16, 7, 9, fill="#9CD86A", **EDGE) for x in (-19, 8))
    return (feet + circle(24, -1, 12, fill="#9CD86A", **EDGE) + circle(27, -4, 2.6, fill=INK) +
            shape("M-33 12C-33 -30 19 -30 19 12Z", PALM_SHADE) + stroke("M-18 11L-15 -4H1L4 11M-15 -4L-22 -11M1 -4L8 -11", SAND, 2.2))


ICONS = {
    "gavatar-01heart": (heart(), "#FFD0DC"),
    "gavatar-02azulejob": (tile(PEOPLE), NIGHT_LIGHT),
    "gavatar-03azulejoy": (tile(GOLD_SHADE), ORANGE),
    "gavatar-04blackball": (marked_ball(BALLS["black"], letters("90", 24, 0, 9, face="round", fill=INK)), GOLD),
    "gavatar-05kart": (go_kart(), SKY),
    "gavatar-06freeball": (marked_ball(PALM, star(0, 1, 17, ORANGE)), SAND),
    "gavatar-07hearts": (playing_card(), PALM_SHADE),
    "gavatar-08star": (star(0, 2, 36, WHITE, line=2.6), RED),
    "gavatar-09bolt": (shape("M10 -35L-21 6H-3L-10 35L21 -8H3Z", GOLD), VIP),
    "gavatar-10wall": (wall(), SKY_PALE),
    "gavatar-11cara": (sun_body(0, 0, 35) + group(sun_face("beam"), at=(-24, -15), scale=0.66), TEAL),
    "gavatar-12birdblue": (bird(PEOPLE, "M-8 -18Q-12 -34 4 -19Z"), SAND),
    "gavatar-13birdred": (bird(RED, "M-10 -16L-16 -33L-3 -24L0 -35L8 -17Z"), SKY),
    "gavatar-14birdyell": (bird(GOLD, "M-4 -18Q6 -36 8 -17Z"), PALM),
    "gavatar-15leaves": (leaves(), "#FFE0B0"),
    "gavatar-16corval": (crab(0, 6, 86), "#BFF0E4"),
    "teambones02": (bones(), "#3A4454"),
    "teamdiamond02": (gem(4, 0, 2, 35, "#6FD6FF"), VIP),
    "teamfish01": (fish(), SEA),
    "teamfood01": (ice_cream(), TEAL),
    "teamguardasol01": (sunshade(), SAND_SHADE),
    "teamprancha": (surfboard(), PEOPLE),
    "teamsoccerball": (football(), PALM),
    "teamstar03": (star(0, 2, 36, line=2.6), NIGHT),
    "teamsun01": (sun("look"), SKY_PALE),
    "teamsunglasses01": (glasses("M-16 -11H16Q17 13 0 13Q-17 13 -16 -11Z", RED), GOLD),
    "teamsunglasses04": (glasses("M-16 0A16 16 0 1 0 16 0A16 16 0 1 0 -16 0Z", WHITE), PINK),
    "teamtree01": (palm_tree(), ORANGE),
    "teamtuba01": (tuba(), RED),
    "teamturtle03": (turtle(), "#D8C4F4"),
}
for name, (motif, ground) in ICONS.items():
    draw(name, 100, 100, circle(50, 50, 48, fill=fade(lighter(ground, 0.25), ground, darker(ground, 0.1)), stroke=INK, stroke_width=LINE),
         circle(50, 50, 45, fill="none", stroke="#FFFFFF70", stroke_width=2.5), group(motif, at=(50, 50)))
