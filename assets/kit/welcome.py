"""What the loading pictures of both programs are made of: `from kit.welcome import *`."""
from . import *

# class: width, height in units; pixels
CUTS = {
    "M1X1": (768, 1024, 768, 1024), "M1X2": (768, 1024, 1536, 2048), "M1X3": (768, 1024, 2048, 2732),
    "M2X1": (768, 1152, 320, 480), "M2X2": (768, 1152, 640, 960), "M3X1": (768, 1363, 640, 1136),
    "M3X2": (768, 1366, 750, 1334), "M3X3": (768, 1365, 1080, 1920)
}


def sky(height, sun_y):
    beams = ""
    for i in range(24):
        a = i * math.tau / 24
        b = a + math.tau / 48
        beams += polygon([(384, sun_y), (384 + 1500 * math.cos(a), sun_y + 1500 * math.sin(a)),
                          (384 + 1500 * math.cos(b), sun_y + 1500 * math.sin(b))], fill="#FFFFFF26")
    return (rect(0, 0, 768, height, fill=fade("#1787E0", (0.3, "#43B0F7"), (0.55, "#9ADBFE"), (0.7, "#DFF5FF"))) +
            beams + circle(384, sun_y, 620, fill=glow("#FFFFFF", (0.30, "#FFFFFFD0"), (0.6, "#FFFFFF48"), "#FFFFFF00")))


def word(y, size):
    """BINGO on an arc, letters in the colours of the balls, on one dark shape with a golden rim."""
    letters_, gap = (("B", 115, RED), ("I", 62, "#F58220"), ("N", 125, PALM), ("G", 120, "#2F7FD6"), ("O", 125,
                                                                                                      "#8A4FC0")), -4
    total = sum(width for _, width, _ in letters_) + gap * 4
    layers, x = [""] * 5, -total / 2
    for character, width, colour in letters_:
        middle = x + width / 2
        shape = letter_shape(character, width, 150)
        rims = [
            group(path(shape, fill=tone, stroke=tone, stroke_width=wide, stroke_linejoin="round"), at=(0, down))
            for tone, wide, down in ((INK, 52, 11), ("#A8611A", 46, 8), (GOLD, 46, 2), (NIGHT_DEEP, 34, 2))
        ]
        for i, part in enumerate((*rims, big_letter(character, width, 150, colour))):
            layers[i] += group(group(part, at=(-width / 2, -75)), at=(middle, (middle / total) ** 2 * 74),
                               turn=middle / total * 22)
        x += width + gap
    return group(*layers, at=(384, y), scale=size)


def ground(height, horizon):
    sea = rect(
        0, horizon, 768, height - horizon, fill=fade("#2BA6D8", (0.25, "#4CC7E0"), "#8BE3E6", start=(0, horizon),
                                                     end=(0, horizon + 130), user=True))
    dice = random.Random(3)
    for _ in range(60):
        y = horizon + 4 + dice.random() ** 1.5 * 70
        sea += rect(dice.uniform(-10, 768), y, 8 + (y - horizon) * dice.uniform(0.2, 0.8), 1.4 + (y - horizon) / 45, 1,
                    fill=clear(WHITE, dice.uniform(0.3, 0.75)))
    line = [(-60, horizon + 96), (90, horizon + 78), (250, horizon + 92), (420, horizon + 80), (600, horizon + 94),
            (830, horizon + 74)]
    down = lambda move: smooth([(x, y + move) for x, y in line], closed=False) + f"V{height + 60}H-60Z"  # noqa: E731
    return (
        sea + path(down(-16), fill="#FFFFFF50") + path(down(-8), fill="#FFFFFFE0") + path(down(-1), fill="#E9C487") +
        path(down(5), fill=fade("#FFF3CC", "#FFE6A6", "#EDBE6C", start=(0, horizon + 80), end=(0, height), user=True)))


def shore_fair(horizon):
    text = path(
        f"M430 {horizon}C480 {horizon - 30} 560 {horizon - 40} 640 {horizon - 30}S740 {horizon - 62} 790 {horizon - 40}V{horizon + 4}H430Z",
        fill=fade("#86C9BE", "#B9E2D6"))
    text += path(
        f"M-10 {horizon - 40}C60 {horizon - 60} 140 {horizon - 40} 200 {horizon - 20}S300 {horizon - 8} 330 {horizon}V{horizon + 4}H-10Z",
        fill=fade("#86C9BE", "#B9E2D6"))
    text += wheel(640, horizon - 88, 66, "#EAF7FB", ["#F0857A", "#F9C95E", "#7CCB86", "#86ADEB"])
    for x, w, h, c in ((548, 62, 48, "#EE8A7E"), (726, 62, 46, "#F7C768"), (500, 40, 30, "#86BDE8")):
        text += tent(x, horizon + 2, w, h, c)
    return text
