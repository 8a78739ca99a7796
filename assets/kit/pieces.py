"""What all families share: balls, buttons, panels, money, stars."""
import math

import lettering

from .paint import *


def shadow(x, y, rx, ry, strength=0.35, colour="#0A1030"):
    """A soft shadow on the ground; on sand use "#8A5212"."""
    return ellipse(x, y, rx, ry, fill=glow(clear(colour, strength), (0.55, clear(colour, strength * 0.6)),
                                           clear(colour, 0)))


def sphere(x, y, radius, colour, line=LINE):
    """A glossy ball without a sign; `line` is part of the radius."""
    r = radius - line / 2
    body = glow(lighter(colour, 0.42), (0.30, lighter(colour, 0.14)), (0.62, colour), (0.88, darker(colour, 0.34)),
                darker(colour, 0.5), centre=(0.46, 0.44), radius=0.60, focus=(0.34, 0.24))
    bounce = glow((0.80, clear(WHITE, 0)), (0.93, clear(lighter(colour, 0.5), 0.75)), clear(lighter(colour, 0.5), 0.1),
                  centre=(0.40, 0.38), radius=0.64)
    return (circle(x, y, r, fill=body) + circle(x, y, r - line / 2, fill=bounce) +
            circle(x, y, r, fill="none", stroke=INK, stroke_width=line))


def gloss(x, y, radius):
    """The window light on a ball, over everything else on it."""
    left, top = x - radius * 0.36, y - radius * 0.62
    return (ellipse(left, top, radius * 0.30, radius * 0.15, fill=fade("#FFFFFFF0", "#FFFFFF50"),
                    transform=f"rotate(-32 {left:.2f} {top:.2f})") +
            circle(x + radius * 0.04, y - radius * 0.80, radius * 0.05, fill="#FFFFFFC0"))


def ball(x, y, radius, colour, disc=None, disc_size=0.68, ring=None, line=None):
    """A bingo ball; `disc` is the colour of the flat field for its number, `ring` that of a band round it."""
    line = line or max(1.2, min(LINE, radius * 0.075))
    inner = radius * disc_size
    field = ""
    if ring:
        field += circle(x, y, inner + radius * 0.06, fill=fade(ring, mix(ring, darker(colour, 0.3), 0.35)))
    if disc:
        field += (circle(x, y, inner, fill=fade(darker(disc, 0.16), (0.25, disc), (0.8, disc), lighter(disc, 0.15))))
    return sphere(x, y, radius, colour, line) + field + gloss(x, y, radius)


def numbered(x, y, r, colour, number, turn=0):
    return group(ball(0, 0, r, BALLS[colour], WHITE, 0.60),
                 letters(str(number), r * 0.76, 0, r * 0.27, face="round", fill=INK), at=(x, y), turn=turn)


BRASS = fade("#FFE9A8", (0.3, GOLD), (0.7, GOLD_SHADE), "#A8611A")  # golden frames and trims
LOOKS = ("up", "down", "off")


def plate(x, y, width, height, colour, look="up", radius=None, line=LINE, rim=RIM, shine=0.15):
    """A button without its sign: a thick plate that fills the given box in each of its three looks. `shine` is the
    part of its face that the gloss takes: less where words stand high on it."""
    if look == "off":
        colour = OFF
    radius = min(radius or height * 0.28, height / 2 - line)
    sink = rim - 2 if look == "down" else 0
    half = line / 2
    left, top, wide = x + half, y + half + sink, width - line
    tall = height - line - rim  # the face
    depth = rim - sink
    face = rect(left, top, wide, tall, radius)
    colours = {
        "up": (lighter(colour, 0.30), (0.16, lighter(colour,
                                                     0.12)), (0.34, colour), (0.74, colour), lighter(colour, 0.20)),
        "down": (darker(colour, 0.22), (0.5, darker(colour, 0.10)), colour), "off": (lighter(colour, 0.25), colour)
    }[look]
    edge = max(1.5, line * 0.7)
    inset = half + edge / 2
    light = rect(
        left + inset, top + inset, wide - 2 * inset, tall - 2 * inset, max(radius - inset, 1), fill="none",
        stroke=fade("#FFFFFFC0",
                    (0.4, "#FFFFFF30"), "#FFFFFF18") if look != "down" else fade("#00000050",
                                                                                 (0.4, "#00000010"), "#FFFFFF30"),
        stroke_width=edge)
    return (rect(left, top, wide, tall + depth, radius, fill=darker(colour, 0.42), stroke=INK, stroke_width=line) +
            face.replace("/>", f' fill="{fade(*colours)}"/>') + light +
            (rect(left + radius * 0.6, top + tall * (0.04 + shine / 5), wide - radius * 1.2, tall * shine,
                  tall * shine / 2, fill=fade("#FFFFFF90", "#FFFFFF18")) if look == "up" else "") +
            rect(left, top, wide, tall + depth, radius, fill="none", stroke=INK, stroke_width=line))


def groove(x, y, width, height, colour=NIGHT_DEEP, radius=None, line=2):
    """A sunken field for numbers: flat and dark, with a light lower lip."""
    radius = min(radius or height * 0.3, height / 2)
    return (rect(x, y, width, height, radius, fill=fade("#00000090", "#FFFFFF60")) +
            rect(x + line / 2, y + line, width - line, height - line * 1.8, radius - line / 2, fill=colour) +
            inside(rect(x + line / 2, y + line, width - line, height - line * 1.8, radius - line / 2),
                   rect(x, y, width, min(height * 0.3, 10), fill=fade("#00000066", "#00000000"))))


def panel(x, y, width, height, colour=NIGHT, radius=18, line=LINE):
    """A raised board with a golden frame: popups, boxes."""
    half = line / 2
    return (rect(x + half, y + half, width - line, height - line, radius, stroke=INK, stroke_width=line, fill=BRASS) +
            rect(x + half + 5, y + half + 5, width - line - 10, height - line - 10, radius - 4, fill="#7A4312") +
            rect(x + half + 6.5, y + half + 6.5, width - line - 13, height - line - 13, radius - 5, fill=fade(
                lighter(colour, 0.10), colour, darker(colour, 0.14))))


def star(x, y, radius, colour=GOLD, points=5, line=0, turn=0, inner=0.52):
    """A rounded star with a light and a dark side to each ray."""

    def corner(i, r):
        angle = math.radians(turn - 90 + i * 180 / points)
        return x + r * math.cos(angle), y + r * math.sin(angle)

    soft = radius * 0.16
    r = radius - soft / 2 - line
    outline = [corner(i, r if i % 2 == 0 else r * inner) for i in range(points * 2)]
    round_ = {"stroke_linejoin": "round"}
    text = polygon(outline, fill=INK, stroke=INK, stroke_width=soft + line * 2, **round_) if line else ""
    text += polygon(outline, fill=colour, stroke=fade(lighter(colour, 0.5), colour, darker(colour, 0.2)),
                    stroke_width=soft, **round_)
    for i in range(0, points * 2):
        tip, dent = (i, i + 1) if i % 2 == 0 else (i + 1, i)
        facet = [(x, y), corner(tip, r), corner(dent, r * inner)]
        middle = math.radians(turn - 90 + (i + 0.5) * 180 / points)
        light = -math.cos(middle) * 0.5 - math.sin(middle) * 0.87
        shade = lighter(colour, 0.25 + 0.3 * light) if light > 0 else darker(colour, -0.22 * light)
        text += polygon(facet, fill=shade, stroke=shade, stroke_width=0.3)
    return text


def chip(x, y, radius, colour=RED, line=None, depth=0.12):
    """The coin of the game: a casino chip with a golden star."""
    line = line or max(1.2, min(LINE, radius * 0.08))
    drop = radius * depth
    r = radius - line / 2 - drop / 2
    y -= drop / 2
    spots, edge = "", ""
    for i in range(8):
        angle = math.radians(i * 45 + 22.5)
        one, two = angle - 0.19, angle + 0.19
        ring = [(x + q * math.cos(a), y + q * math.sin(a))
                for q, a in ((r, one), (r, two), (r * 0.76, two), (r * 0.76, one))]
        spots += polygon(ring, fill=fade(WHITE, "#FFF3D0", "#E9CF95", start=(0, y - r), end=(0, y + r), user=True))
        if math.sin(angle) > -0.3:
            edge += polygon([(ring[0][0], ring[0][1]), (ring[1][0], ring[1][1]), (ring[1][0], ring[1][1] + drop),
                             (ring[0][0], ring[0][1] + drop)], fill="#CDB07A")
    body = path(
        f"M{x - r:.2f} {y:.2f}a{r:.2f} {r:.2f} 0 0 1 {2 * r:.2f} 0v{drop:.2f}a{r:.2f} {r:.2f} 0 0 1 {-2 * r:.2f} 0Z",
        fill=darker(colour, 0.42), stroke=INK, stroke_width=line)
    face = circle(x, y, r, fill=fade(lighter(colour, 0.30), colour, darker(colour, 0.16)))
    ring = circle(x, y, r * 0.70, fill=fade(lighter(GOLD, 0.6), GOLD, darker(GOLD_SHADE, 0.25), start=(0.2, 0),
                                            end=(0.8, 1)))
    well = circle(x, y, r * 0.60, fill=fade(darker(colour, 0.34), colour, lighter(colour, 0.12)))
    return (body + edge + face + spots + ring + well + star(x, y, r * 0.54) + circle(
        x, y, r - line * 0.4, fill="none", stroke=fade("#FFFFFFB0",
                                                       (0.5, "#FFFFFF10"), "#FFFFFF00"), stroke_width=line * 0.8))


def note(width, height, colour=PALM):
    """One banknote, its middle at 0, 0."""
    w, h = width / 2, height / 2
    line = max(1.1, height * 0.045)
    return (rect(-w, -h, width, height, height * 0.12, stroke=INK, stroke_width=line, fill=fade(
        lighter(colour, 0.45), lighter(colour, 0.12), colour, start=(0, 0), end=(1, 1))) +
            rect(-w + height * 0.11, -h + height * 0.11, width - height * 0.22, height * 0.78, height * 0.07,
                 fill="none", stroke=clear(darker(colour, 0.35), 0.75), stroke_width=height * 0.045) +
            ellipse(0, 0, height * 0.27, height * 0.27, fill=lighter(colour, 0.70)) +
            star(0, 0, height * 0.22, colour) + circle(-w * 0.72, 0, height * 0.07, fill=darker(colour, 0.25)) +
            circle(w * 0.72, 0, height * 0.07, fill=darker(colour, 0.25)))


def notes(x, y, width, height, count=4):
    """The cash of the game: a bundle of banknotes, tilted, held by a paper band; fills the box."""
    tilt = math.radians(9)
    step = height * 0.075
    long = width * 0.88
    whole = (height * 0.97 - long * math.sin(tilt)) / math.cos(tilt)  # of the bundle, upright
    tall = whole - (count - 1) * step
    text = ""
    for i in range(count):
        up = (count - 1) / 2 - i
        text += group(note(long, tall), at=(0, up * step), turn=(i % 2) * 1.2 - 0.6)
    band, top = width * 0.16, -(count - 1) / 2 * step
    text += path(f"M{long * 0.15:.2f} {top - tall / 2:.2f}h{band:.2f}v{whole:.2f}h{-band:.2f}Z",
                 fill=fade("#FFFBEA", SAND, SAND_SHADE), stroke=INK, stroke_width=max(1.0, height * 0.025))
    return group(text, at=(x + width / 2, y + height / 2), turn=-9)


def chequers(x, y, columns, rows, width, height=None, lean=0.0):
    """The cloth of a racing flag, squares of width x height; `lean` shifts it to the left for each unit downwards."""
    height = height or width
    at = lambda c, r: (x + c * width - r * height * lean, y + r * height)  # noqa: E731
    # dark squares on one white cloth: white ones beside them would leave fine lines
    return polygon([at(0, 0), at(columns, 0), at(columns, rows), at(0, rows)], fill=WHITE) + "".join(
        polygon([at(c, r), at(c + 1, r), at(c + 1, r + 1), at(c, r + 1)], fill=INK)
        for c in range(columns) for r in range(rows) if (c + r) % 2)


def twinkle(x, y, radius, colour=WHITE, thin=0.14):
    """A four-pointed glint."""
    k = radius * thin
    return path(
        f"M{x} {y - radius}Q{x + k:.2f} {y - k:.2f} {x + radius} {y}Q{x + k:.2f} {y + k:.2f} {x} {y + radius}"
        f"Q{x - k:.2f} {y + k:.2f} {x - radius} {y}Q{x - k:.2f} {y - k:.2f} {x} {y - radius}Z", fill=colour)


def feather(x, y, size, colour=PALM):
    """A feather whose quill points down; (x, y) is its middle."""
    d = "M0 -46C22 -34 26 -4 10 26L4 32L0 46L-4 32L-10 26C-26 0 -20 -32 0 -46Z"
    text = path(d, fill=fade(lighter(colour, 0.45), colour, darker(colour, 0.25), start=(0, 0), end=(1, 0.4)),
                stroke=INK, stroke_width=5, stroke_linejoin="round")
    for i in range(7):
        up = -30 + i * 8.5
        text += path(f"M0 {up + 8}L14 {up - 3}M0 {up + 8}L-14 {up - 3}", fill="none",
                     stroke=clear(darker(colour, 0.4), 0.6), stroke_width=2)
    text += path("M19 -8L8 -2L17 3Z", fill=INK)
    text += path("M0 -36V50", fill="none", stroke="#EAFBD9", stroke_width=3.2, stroke_linecap="round")
    return group(text, at=(x, y), scale=size / 100)


def bomb(x, y, r, fuse=True):
    """A round bomb with a burning fuse at its upper right."""
    text = sphere(x, y, r, "#3A4454", max(1.6, r * 0.13)) + gloss(x, y, r)
    if fuse:
        nx, ny = x + r * 0.62, y - r * 0.72
        text += group(
            rect(-r * 0.26, -r * 0.2, r * 0.52, r * 0.34, r * 0.08, fill="#5C687A", stroke=INK,
                 stroke_width=max(1.2, r * 0.1)), at=(nx, ny), turn=42)
        text += path(
            f"M{nx + r * 0.1:.1f} {ny - r * 0.12:.1f}q{r * 0.16:.1f} {-r * 0.42:.1f} {r * 0.50:.1f} {-r * 0.30:.1f}",
            fill="none", stroke="#D9A868", stroke_width=r * 0.15, stroke_linecap="round")
        sx, sy = nx + r * 0.62, ny - r * 0.42
        text += circle(sx, sy, r * 0.42, fill=glow("#FFE36A", (0.4, "#FF9A1E90"), "#FF9A1E00")) + star(
            sx, sy, r * 0.34, "#FFE36A", points=6, inner=0.45)
    return text


def hand(x, y, size, turn=0):
    """A white glove that points up."""
    k = size / 100
    d = ("M38 96C28 84 14 70 14 60C14 52 23 50 29 57L36 65V18C36 9 50 9 50 18V46C51 39 63 40 63 48C64 42 75 43 75 51"
         "C76 46 86 47 86 55V72C86 84 82 90 78 96Z")
    shape = path(d, fill=fade("#FFFFFF", (0.6, "#F4F6FA"), "#C9D6EC"), stroke=INK, stroke_width=6,
                 stroke_linejoin="round")
    folds = path("M50 46V62M63 50V64M75 54V66", fill="none", stroke=INK, stroke_width=4, stroke_linecap="round")
    cuff = rect(34, 90, 50, 14, 6, fill=fade(lighter(RED, .2), RED), stroke=INK, stroke_width=5)
    return group(group(shape + folds + cuff, scale=k), at=(x, y), turn=turn)


EDGE = 8  # round a festive letter


def letter_shape(character, width, height):
    """Path data of a festive letter that fills its box, without its edge and depth."""
    face = lettering.face_of(lettering.table("drawing")["display"])
    polygons = face.polygons(face.name(character))
    xs, ys = [x for p in polygons for x, _ in p], [y for p in polygons for _, y in p]
    across = (width - 2 * EDGE - 2) / (max(xs) - min(xs))
    up = (height - 2 * EDGE - 12) / (max(ys) - min(ys))
    return "".join("M" + "L".join(f"{EDGE + 1 + (x - min(xs)) * across:.1f} {EDGE + 1 + (max(ys) - y) * up:.1f}"
                                  for x, y in p) + "Z" for p in polygons)


def big_letter(character, width, height, colour):
    """One festive letter that fills its box: bright face, white edge, dark contour, depth below."""
    d = letter_shape(character, width, height)
    around = {"stroke_linejoin": "round"}
    deep = darker(colour, 0.5)
    text = group(path(d, fill=INK, stroke=INK, stroke_width=15, **around), at=(0, 9))
    text += path(d, fill=INK, stroke=INK, stroke_width=15, **around)
    text += group(path(d, fill=deep, stroke=deep, stroke_width=8, **around), at=(0, 7))
    text += path(d, fill=WHITE, stroke=WHITE, stroke_width=8, **around)
    text += path(d, fill=fade(lighter(colour, 0.35), (0.45, colour), darker(colour, 0.12)))
    shine = path(f"M0 0H{width}V{height * 0.40}Q{width * 0.5} {height * 0.56} 0 {height * 0.46}Z",
                 fill=fade("#FFFFFF90", "#FFFFFF18"))
    return text + inside(path(d), shine)


# --- dice -------------------------------------------------------------------------------------------------------------

PIPS = {
    1: [(0, 0)], 2: [(-1, -1), (1, 1)], 3: [(-1, -1), (0, 0), (1, 1)], 4: [(-1, -1), (1, -1), (-1, 1), (1, 1)],
    5: [(-1, -1), (1, -1), (0, 0), (-1, 1), (1, 1)], 6: [(-1, -1), (1, -1), (-1, 0), (1, 0), (-1, 1), (1, 1)]
}
# value: the side's middle, and the two directions that span it
SIDES = {
    1: ((0, 0, 1), (1, 0, 0), (0, 1, 0)), 6: ((0, 0, -1), (1, 0, 0), (0, -1, 0)), 2: ((0, 1, 0), (1, 0, 0), (0, 0, -1)),
    5: ((0, -1, 0), (1, 0, 0), (0, 0, 1)), 3: ((1, 0, 0), (0, 1, 0), (0, 0, 1)), 4: ((-1, 0, 0), (0, 1, 0), (0, 0, -1))
}


def turned(point, turns):
    """A place in space after turns about the axes, each ("x", degrees)."""
    x, y, z = point
    for axis, degrees in turns:
        c, s = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
        if axis == "x":
            y, z = y * c - z * s, y * s + z * c
        elif axis == "y":
            x, z = x * c + z * s, -x * s + z * c
        else:
            x, y = x * c - y * s, x * s + y * c
    return x, y, z


def hull(points):
    """The corners round all points, in their order."""
    half = []
    for way in (sorted(points), sorted(points, reverse=True)):
        side = []
        for x, y in way:
            while len(side) > 1 and ((side[-1][0] - side[-2][0]) * (y - side[-2][1]) -
                                     (side[-1][1] - side[-2][1]) * (x - side[-2][0])) <= 0:
                side.pop()
            side.append((x, y))
        half += side[:-1]
    return half


def die(x, y, size, turns, colour="#FFFFFF", pip=RED):
    """A die in space, seen from the front after its turns; `size` is the length of an edge."""
    h, soft = size / 2, 0.24  # how round its edges are, in halves of an edge
    seen = []
    for value, (middle, across, down) in SIDES.items():
        m, a, d = (turned(one, turns) for one in (middle, across, down))
        if m[2] > 0.02:
            seen.append((m[2], value, m, a, d))
    corners = [turned((i, j, k), turns) for i in (-1, 1) for j in (-1, 1) for k in (-1, 1)]
    body = hull([(x + cx * h * (1 - soft), y + cy * h * (1 - soft)) for cx, cy, _ in corners])
    text = "".join(
        polygon(body, fill=tone, stroke=tone, stroke_width=2 * h * soft + line, stroke_linejoin="round")
        for tone, line in ((INK, 5.2), (mix(colour, "#A9B8D6", 0.42), 0)))
    for _, value, m, a, d in sorted(seen):
        light = -0.45 * m[0] - 0.72 * m[1] + 0.52 * m[2]
        shade = mix(colour, "#7F93BD", max(0, min(0.75, 0.55 - 0.62 * light)))
        box = f'matrix({a[0] * h:.3f} {a[1] * h:.3f} {d[0] * h:.3f} {d[1] * h:.3f} {x + m[0] * h:.2f} {y + m[1] * h:.2f})'
        spots = "".join(
            circle(px * 0.50, py * 0.50, 0.30 if value == 1 else 0.195, fill=pip if value == 1 else INK)
            for px, py in PIPS[value])
        text += group(rect(-0.9, -0.9, 1.8, 1.8, 0.36, fill=shade), spots).replace("<g", f'<g transform="{box}"', 1)
    return text


# turns that bring a value to the top, seen from a little above
ON_TOP = {1: [("x", 90)], 6: [("x", -90)], 2: [("x", 180)], 5: [], 3: [("z", -90)], 4: [("z", 90)]}
FROM_ABOVE = [("y", 36), ("x", -38)]
