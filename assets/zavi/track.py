"""Where the karts race: the coast that drifts by, the road, flags and lines."""
from kit import *


def repeated(width, *shapes):
    """Shapes that run over the left or right edge come in again at the other, so that strips join without a seam."""
    return "".join(shape + group(shape, at=(-width, 0)) + group(shape, at=(width, 0)) for shape in shapes)


draw("ceu_kart", 64, 420, rect(0, 0, 64, 272, fill=fade("#2C9BEA", "#8BD3FC", "#E9F8FF")),
     rect(0, 270, 64, 150, fill=fade("#FFEFC0", "#F6D58A")), density=0.5)

dice = random.Random(6)
waves = ""
for _ in range(60):
    y = dice.random() ** 1.4 * 112 + 3
    waves += rect(dice.uniform(0, 512), y, 10 + y * dice.uniform(0.2, 0.5), 1.5 + y / 50, 1.2,
                  fill=clear(WHITE, dice.uniform(0.25, 0.65)))
draw("mar_kart", 512, 120, rect(0, 0, 512, 120, fill=fade("#2BA6D8", "#39B7DE", "#7FDDE6")), repeated(512, waves),
     density=0.5)

island = "M8 150C60 112 120 104 170 92C230 70 300 66 360 84C430 92 520 116 592 150Z"
draw(
    "ilha_bg", 600, 150, ellipse(300, 148, 294, 8, fill="#FFFFFFA0"), path(island, fill=fade("#FFF0C4", "#F3CE84")),
    path("M70 138C120 108 200 80 300 82C400 86 470 112 530 140Q300 120 70 138Z", fill=fade("#A9DCA0", "#6DBB78")),
    *(palm(x, y, h, lean, seed, pale=0.25)
      for x, y, h, lean, seed in ((190, 112, 54, -0.25, 1), (236, 102, 60, 0.18, 2), (330, 100, 62, -0.16, 3),
                                  (392, 108, 56, 0.28, 4), (288, 96, 46, 0.05, 5))), tent(452, 126, 44, 36, "#EE8A7E"),
    tent(142, 128, 36, 28, "#86BDE8"), density=0.5)


def rock(points, seed):
    """A boulder with a lit and a shaded side."""
    dice = random.Random(seed)
    high, low = min(y for _, y in points), max(y for _, y in points)
    shape = smooth(points, tension=0.55)
    text = path(shape, fill=fade("#E9D3B0", "#C9A77A", "#977248", start=(0, high), end=(0, low), user=True))
    text += inside(
        path(shape), polygon([(x * 0.62 + 62, y * 0.75 + 26) for x, y in points], fill="#8A643C40"),
        *(circle(dice.uniform(20, 130), dice.uniform(high + 10, low), dice.uniform(1.5, 4), fill="#7A54304A")
          for _ in range(12)))
    return text


shapes = {
    "a": [(8, 88), (16, 52), (44, 40), (62, 12), (92, 8), (112, 36), (138, 54), (143, 88)], "b": [(6, 88), (22, 60),
                                                                                                  (50, 56), (74, 36),
                                                                                                  (106, 30), (130, 52),
                                                                                                  (144, 88)],
    "c": [(10, 88), (12, 40), (34, 10), (58, 14), (70, 44), (98, 48), (124, 62), (142, 88)]
}
for name, points in shapes.items():
    draw(f"stone_{name}", 150, 90, ellipse(76, 86, 72, 5, fill="#9A611850"),
         inside(rect(0, 0, 150, 88), rock(points, ord(name))))
for name, points, plants in (("a", [(6, 118), (18, 72), (52, 58), (88, 62), (120, 82), (134, 118)],
                              ((44, 62, 30), (84, 64, 22))), ("b", [(8, 118), (12, 88), (40, 70), (76, 52), (112, 66),
                                                                    (132, 118)], ((74, 58, 34), (110, 70, 20)))):
    draw(f"top_{name}", 140, 120, ellipse(70, 116, 66, 4, fill="#9A611850"), *(tuft(x, y + 4, s) for x, y, s in plants),
         inside(rect(0, 0, 140, 118), rock(points,
                                           ord(name) + 9)), *(tuft(x + 14, y + 9, s * 0.6) for x, y, s in plants))

# Above the other things, where only tall screens have room.
draw("kart_clouds", 420, 90, group(cloud(110, 84, 190, 12), cloud(320, 62, 150, 3), opacity=0.9), density=0.4)

# --- the beach before the road ------------------------------------------------------------------------------------------
draw("ground_gradient", 64, 420,
     rect(0, 0, 64, 420, fill=fade("#E8BC70", (0.3, "#FBDD9C"), (0.75, "#FFEDBC"), "#FBDF9F")), density=0.5)

# Sand, wet sand, foam and water, which gets deeper towards the foot.
shore = rect(0, 0, 256, 130, fill=fade("#FBDF9F", (0.3, "#F3CE84")))
for top, rise, colour in ((34, 9, "#E2B368"), (40, 9, "#FFFFFF"), (49, 11, "#9BEBEA"), (60, 9, "#FFFFFF90"),
                          (64, 10, fade("#66D2E2", "#2BA6D8", SEA))):
    shore += path(f"M0 {top}q64 {-rise} 128 0t128 0V130H0Z", fill=colour)
draw("kart_shore", 256, 130, shore, density=0.5)


def tyres(x, y, count, first=0):
    """Painted tyres on top of each other; (x, y) is the middle of their foot."""
    text = shadow(x + 12, y - 4, 62, 12, 0.3, WARM_SHADE)
    for i in range(count):
        colour, shade = ((RED, RED_SHADE), ("#FFF4DC", "#E2C08C"))[(i + first) % 2]
        top = y - 27 * (i + 1)
        text += rect(x - 44, top, 88, 28, 13, fill=fade(lighter(colour, 0.2), (0.4, colour), shade, start=(0, 0),
                                                        end=(1, 0.5)))
        text += rect(x - 34, top + 5, 46, 5, 2.5, fill="#FFFFFF60")
    top = y - 27 * count + 5
    return text + ellipse(x, top, 36, 8, fill=shade) + ellipse(x, top + 1.5, 27, 5, fill="#39434F")


def waving_flag(x, y, turn):
    """A chequered flag whose stick is held at (x, y)."""
    cloth = "M0 -50Q16 -59 30 -51T58 -53V-19Q44 -12 30 -18T0 -16Z"
    return group(rect(-2, -52, 4, 68, 2, fill=fade("#FFFFFF", "#C9B08A", end=(1, 0))), path(cloth, fill=WHITE),
                 inside(path(cloth), chequers(0, -60, 5, 5, 11.6)), circle(0, -53, 4, fill=GOLD), at=(x, y), turn=turn)


def gull(x, y, size):
    """A round gull that looks at the road to its right; (x, y) is where it stands."""
    body = "M-46 -26Q-30 -34 -18 -46Q-8 -78 14 -78Q36 -76 35 -54Q36 -16 0 -14Q-22 -12 -46 -26Z"
    return group(
        path("M-4 -16V-2h8M10 -16V-2h8", fill="none", stroke="#F58220", stroke_width=4, stroke_linecap="round"),
        path(body, fill=fade("#FFFFFF", (0.6, "#F4F9FC"), "#C9DCEA")),
        path("M-58 -28Q-34 -44 -4 -42Q14 -38 10 -28Q-8 -16 -34 -22Z", fill=fade("#B9CBDA", "#8FA6BA")),
        path("M33 -64L54 -57L33 -52Z", fill="#F58220"), circle(21, -62, 4.4, fill=INK),
        circle(22.5, -63.5, 1.4, fill=WHITE), at=(x, y), scale=size / 100)


draw("kart_fans", 184, 236, tyres(128, 222, 4, 1), tyres(54, 226, 5), crab(54, 84, 108), gull(130, 118, 84),
     waving_flag(89, 58, 8), density=0.75)

draw("kart_parasol", 200, 262, parasol(112, 240, 88), beach_ball(150, 238, 20), starfish(36, 250, 11, "#F08A4B", 12),
     density=0.75)

draw("kart_palm", 200, 230, shadow(108, 218, 80, 10, 0.25, WARM_SHADE), palm(90, 218, 148, 0.1, 3), tuft(90, 222, 18),
     density=0.5)

# Stripes and dashes repeat after more than twice the fastest step, or the road would seem to run backwards.
kerb = ""
for i in range(10):
    colour = RED if i % 2 == 0 else "#FFF4DC"
    kerb += polygon([(i * 100, 26), (i * 100 + 100, 26), (i * 100 + 110, 8), (i * 100 + 10, 8)],
                    fill=fade(lighter(colour, 0.05), darker(colour, 0.08)))
    kerb += polygon([(i * 100, 212), (i * 100 + 100, 212), (i * 100 + 116, 186), (i * 100 + 16, 186)],
                    fill=fade(colour, darker(colour, 0.15)))
specks = "".join(
    ellipse(dice.uniform(0, 1000), dice.uniform(30, 182), dice.uniform(1, 4), 1, fill=dice.choice(("#FFFFFF24",
                                                                                                   "#00000028")))
    for _ in range(240))
lanes = "".join(
    polygon([(i * 250, 112), (i * 250 + 140, 112), (i * 250 + 146, 102), (i * 250 + 6, 102)], fill="#FFF4DCD0")
    for i in range(4))
draw("road", 1000, 220, rect(0, 0, 1000, 220, fill=fade("#E9BF74", "#C98F45")),
     rect(0, 24, 1000, 164, fill=fade("#79828F", "#5B6470", "#4A525D")), repeated(1000, specks, lanes, kerb),
     rect(0, 25, 1000, 7, fill=fade("#00000050", "#00000000")), density=0.5)

grass = []
for _ in range(46):
    grass.append(tuft(dice.uniform(0, 512), 52 + dice.uniform(-2, 12), dice.uniform(20, 38),
                  dice.choice((PALM, "#5DBB52", "#2F9247"))))
pebbles = []
for _ in range(9):
    size = dice.uniform(4, 9)
    pebbles.append(ellipse(dice.uniform(0, 512), dice.uniform(60, 74), size, size * 0.5, fill=fade("#FFF3CC", "#D9A95E")))
draw("kart_foreground", 512, 110, repeated(512, *grass),
     path("M0 44Q64 36 128 44T256 44T384 44T512 44V110H0Z", fill=fade("#D9A25A", (0.25, "#E2B06A"), "#F0C88000")),
     repeated(512, *pebbles), density=0.5)

draw("linha_chegada", 90, 210, chequers(36, 0, 3, 10, 18, 21, lean=0.17), density=0.5)

pole = rect(10, 6, 9, 214, 4, fill=fade("#FFFFFF", "#A9B6C4", start=(0, 0), end=(1, 0)), stroke=INK, stroke_width=2.4)
flag = "M18 12Q40 2 58 12T78 14V66Q60 74 46 64T18 66Z"
check = inside(path(flag), chequers(18, 2, 6, 7, 12))
draw("checkpoint", 80, 230, shadow(16, 222, 16, 6, 0.4), pole, path(flag, fill=WHITE), check,
     path(flag, fill="none", stroke=INK, stroke_width=LINE, stroke_linejoin="round"),
     circle(14.500, 8, 7, fill=GOLD, stroke=INK, stroke_width=2.4))
