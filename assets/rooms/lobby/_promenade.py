"""The promenade of the fair, and what stands on it: for the lobby and for the pictures on the way to and from it."""
from kit import *

CARS = ["#F0857A", "#F9C95E", "#7CCB86", "#86ADEB"]


def host(x, y, radius, mood="beam"):
    """The sun without its rays."""
    k = radius / 60
    return sun_body(x, y, radius) + group(sun_face(mood), at=(x - 36 * k, y - 32 * k), scale=k)


def bingo_card(x, y, width, turn, colour, marked, seed):
    """A card of the room with its middle at (x, y); `marked` says for each of its three rows whether it is won."""
    dice, text = random.Random(seed), ""
    for column in range(5):
        for row, number in enumerate(sorted(dice.sample(range(column * 18 + 1, column * 18 + 19), 3))):
            left, top = 7 + column * 38, 24 + row * 32
            text += rect(left, top, 35, 29, 4, fill=fade(RED, RED_SHADE) if marked[row] else PAPER)
            text += letters(str(number), 21, left + 17.5, top + 22, face="round", fill=SAND if marked[row] else "#3B2A1C")
    body = rect(0, 0, 201, 124, 10, fill=INK) + rect(5, 5, 191, 15, 6, fill=fade(lighter(colour, 0.35), colour))
    return group(group(body, text, at=(-100, -62)), at=(x, y), turn=turn, scale=width / 201)


def sky(height, light):
    x, y = light
    return (rect(0, 0, 768, height, fill=fade("#1787E0", (0.35, "#43B0F7"), (0.72, "#9ADBFE"), "#E4F7FF")) +
            rays(x, y, 900, 24, strength=0.24) +
            circle(x, y, 420, fill=glow("#FFFFFFE0", (0.5, "#FFFFFF50"), "#FFFFFF00")))


def bay(horizon, depth):
    """The sea, with the far end of the fair on its shores."""
    dice, land = random.Random(3), fade("#86C9BE", "#B9E2D6")
    text = path(f"M520 {horizon}C580 {horizon - 30} 680 {horizon - 50} 790 {horizon - 34}V{horizon + 4}H520Z", fill=land)
    text += path(f"M-10 {horizon - 36}C80 {horizon - 52} 180 {horizon - 24} 260 {horizon}V{horizon + 4}H-10Z", fill=land)
    text += wheel(690, horizon - 92, 70, "#F4FBFE", CARS) + tent(92, horizon + 2, 62, 48, "#EE8A7E")
    text += tent(40, horizon + 2, 44, 34, "#F7C768")
    text += rect(0, horizon, 768, depth, fill=fade("#2BA6D8", (0.4, "#4CC7E0"), "#8BE3E6"))
    for _ in range(70):
        down = 4 + dice.random() ** 1.4 * (depth - 8)
        text += rect(dice.uniform(-10, 768), horizon + down, 8 + down * dice.uniform(0.1, 0.5), 1.4 + down / 60, 1,
                     fill=clear(WHITE, dice.uniform(0.3, 0.75)))
    return text + sail(66, horizon + 44, 44, "#F3806F")


def railing(foot, height=64):
    """White, with a ball on each post."""
    paint, top = fade(WHITE, "#D5E6F2", start=(0, 0), end=(1, 0)), foot - height
    text = "".join(rect(0, top + down, 768, thick, fill=fade(WHITE, "#BFD6E8")) for down, thick in ((8, 9), (height * 0.55, 6)))
    for x in range(24, 768, 80):
        text += rect(x - 6, top, 12, height, 3, fill=paint) + circle(x, top - 2, 9, fill=paint)
    return text


def deck(top, height):
    """Planks that grow as they come nearer."""
    text, y, row = "", top, 14
    while y < top + height:
        text += planks(-(y * 97 % 400) - 1, y, 1200, row, row, row * 22)
        y, row = y + row, min(40, row + 4)
    return text + rect(0, top, 768, 46, fill=fade("#5A2A1060", "#5A2A1000"))


def promenade(height, horizon, light):
    foot = horizon + 130
    return (sky(horizon + 2, light) + cloud(84, horizon - 250, 230, 4) + cloud(700, horizon - 222, 210, 9) +
            cloud(150, horizon - 40, 260, 7) + bay(horizon, 132) + palm(-6, foot, 310, 0.07, 6) +
            palm(784, foot, 350, -0.07, 5) + railing(foot) + deck(foot, height - foot))
