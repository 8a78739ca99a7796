"""What the store sells: heaps of chips and of notes in six sizes, in a box of 256 with their foot at 228."""
from kit import *

CHIPS = (RED, "#2F7FD6", "#F58220", PALM, "#8A4FC0")
EDGE = pen()


def stacks(*places, radius=34):
    """Each is (x, y, how many, which colour)."""
    return "".join(stack(x, y, count, radius, CHIPS[colour]) for x, y, count, colour in places)


def bundles(*places, width=130):
    return "".join(notes(x - width / 2, y - width * 0.76, width, width * 0.76, count) for x, y, count in places)


def loose(*places, radius=24):
    return "".join(chip(x, y, radius, CHIPS[i % 5]) for i, (x, y) in enumerate(places))


def bucket(x, y, width, filling):
    """A beach bucket; (x, y) is the middle of its foot."""
    w, h = width / 2, width * 0.72
    body = f"M{x - w} {y - h}H{x + w}L{x + w * 0.76} {y - 6}Q{x} {y + 10} {x - w * 0.76} {y - 6}Z"
    return (filling + path(body, fill=fade(lighter(SEA, 0.35), SEA, darker(SEA, 0.3), end=(1, 0)), **EDGE) +
            rect(x - w - 6, y - h - 6, width + 12, 20, 9, fill=fade(WHITE, SAND_SHADE), **EDGE) +
            star(x, y - h * 0.42, width * 0.19, line=2))


def sack(x, y, size, filling=""):
    k = size / 100
    cloth = "M-22 -78C-60 -56 -62 0 -30 0H30C62 0 60 -56 22 -78L32 -96Q0 -86 -32 -96Z"
    return filling + group(path(cloth, fill=fade(SAND, "#E0B36A", "#B98440", end=(1, 1)), stroke=INK,
                                stroke_width=LINE / k, stroke_linejoin="round"),
                           rect(-26, -82, 52, 9, 4, fill=RED, stroke=INK, stroke_width=2 / k),
                           star(0, -36, 21, PALM, line=2 / k), at=(x, y), scale=k)


def case(x, y, width):
    """An open case full of notes; (x, y) is the middle of its foot."""
    w = width / 2
    return (rect(x - w + 8, y - width * 0.92, width - 16, width * 0.56, 14, fill=fade("#8A451B", "#4A220D"), **EDGE) +
            rect(x - w + 20, y - width * 0.86, width - 40, width * 0.5, 8, fill=fade(RED, darker(RED, 0.4))) +
            bundles((x - w * 0.42, y - width * 0.4, 4), (x + w * 0.42, y - width * 0.42, 4), (x - w * 0.44, y - width * 0.22, 4),
                    (x + w * 0.44, y - width * 0.22, 4), (x, y - width * 0.3, 4), width=width * 0.5) +
            rect(x - w, y - width * 0.34, width, width * 0.34, 12, fill=fade("#D98A45", "#8A451B"), **EDGE) +
            "".join(rect(x + side * w * 0.62 - 9, y - width * 0.34, 18, width * 0.34, fill=BRASS, **EDGE) for side in (-1, 1)) +
            star(x, y - width * 0.17, 20, line=2))


def glints(*places):
    return "".join(twinkle(x, y, radius) for x, y, radius in places)


COINS = (
    stacks((116, 216, 4, 0), radius=44) + chip(170, 190, 34, CHIPS[1]),
    stacks((92, 206, 7, 1), (164, 218, 4, 0), radius=42),
    stacks((128, 192, 9, 2), (68, 214, 6, 1), (188, 214, 5, 3), (130, 226, 3, 0), radius=38),
    bucket(128, 222, 150, loose((84, 104), (172, 104), (108, 80), (150, 78), (128, 104), radius=28)) +
    stacks((46, 226, 3, 0), (212, 226, 4, 4), radius=28),
    chest(36, 46, 184) + stacks((34, 228, 3, 0), (224, 228, 3, 1), radius=26) + glints((60, 70, 14)),
    stacks((34, 200, 10, 4), (222, 200, 11, 3), radius=28) + chest(28, 22, 200) +
    stacks((40, 230, 4, 0), (216, 230, 5, 2), radius=30) + loose((100, 214), (152, 218), radius=21) +
    glints((52, 44, 18), (206, 36, 13)),
)
CASH = (
    bundles((128, 218, 2), width=160),
    bundles((112, 190, 4), (146, 224, 3), width=156),
    bundles((128, 166, 5), (76, 222, 5), (180, 226, 5), width=138),
    sack(128, 218, 150, bundles((128, 112, 2), width=96)) + bundles((62, 230, 4), (196, 232, 4), width=104),
    case(128, 226, 190) + glints((56, 66, 14)),
    sack(52, 190, 90) + sack(204, 190, 90) + case(128, 208, 200) + bundles((58, 236, 5), (198, 238, 5), width=106) +
    glints((48, 40, 18), (210, 34, 13)),
)


def _both(size):
    """Notes behind on the left, chips in front on the right."""
    k = (0.86, 0.82, 0.74, 0.72, 0.72, 0.74)[size]
    lean = 128 * (1 - k) + (12 if size < 2 else 0)
    return "".join(group(heap, at=(128 * (1 - k) + side * lean, 228 * (1 - k) - lift), scale=k)
                   for heap, side, lift in ((CASH[size], -1, 14 + size * 7), (COINS[size], 1, 0)))


COMBOS = tuple(_both(size) for size in range(6))
