"""What celebrates a prize: the word BINGO on its golden band, bunting, stars, explosions."""
from kit import *

word, left = "", 0
for (character, width), colour in zip((("B", 115), ("I", 62), ("N", 125), ("G", 120), ("O", 125)),
                                      (RED, "#F58220", PALM, "#2F7FD6", "#8A4FC0")):
    draw(character, width, 150, big_letter(character, width, 150, colour))
    word += group(big_letter(character, width, 150, colour), at=(left, 0))
    left += width

# what a player shows his friends: the word over a full card, in the sun
rays = "".join(
    polygon([(210, 170), *((210 + 320 * math.cos(a), 170 + 320 * math.sin(a))
                           for a in (i * math.tau / 14, (i + 0.5) * math.tau / 14))], fill="#FFF3B080") for i in range(14))
full = rect(0, 0, 324, 156, 11, fill=INK) + rect(3, 3, 318, 13, 6.5, fill=GOLD)
for k, value in enumerate((3, 9, 14, 21, 25, 28, 37, 41, 44, 52, 58, 60, 71, 83, 88)):
    x, y = 4 + k // 3 * 64, 21 + k % 3 * 45
    full += rect(x, y, 60, 41, 6, fill=fade(RED, RED_SHADE)) + letters(str(value), 32, x + 30, y + 32, "round", fill=SAND)
draw("sZaviBingo", 420, 300, rect(0, 0, 420, 300, fill=glow("#FFE98A", (0.6, GOLD), "#F08A1C", radius=0.75)), rays,
     group(full, at=(48, 128), turn=-3, about=(162, 78)), group(word, at=(24, 14), scale=0.68),
     star(25, 196, 18, line=2.5, turn=-12), star(396, 250, 18, line=2.5, turn=14), density=0.5)

# the band: rays and lamps that repeat every 96 units
band = rect(0, 0, 768, 190, fill=INK) + rect(0, 4, 768, 182, fill=fade("#FFF0B0", (0.2, GOLD),
                                                                       (0.8, GOLD_SHADE), "#A8611A"))
band += rect(0, 24, 768, 142, fill=fade("#FFD95A", (0.5, "#FFC52E"), "#F5A21E"))
for i in range(-2, 9):
    band += polygon([(i * 96, 166), (i * 96 + 48, 166), (i * 96 + 110, 24), (i * 96 + 62, 24)], fill="#FFE98A80")
band += rect(0, 24, 768, 7, fill="#7A431250") + rect(0, 165, 768, 2.5, fill="#FFFFFF80")
for i in range(24):
    for y in (14, 176):
        on = i % 2 == (y > 99)
        band += circle(16 + i * 32, y, 6, fill="#8A4A10") + circle(16 + i * 32, y, 4.8,
                                                                   fill="#FFFFFF" if on else "#FF9E2C")
        band += circle(16 + i * 32, y, 11, fill=glow("#FFFFFF70", "#FFFFFF00")) if on else ""
draw("faixabingo", 768, 190, inside(rect(0, 0, 768, 190), band), density=0.5)

flags, tones = "", (RED, GOLD, "#2F7FD6", PALM, "#F58220", "#8A4FC0", WHITE)
for i in range(14):
    x, colour = i * 55, tones[i % 7]
    sag = lambda u: 7 + 7 * (1 - (2 * (u % 110) / 110 - 1) ** 2)  # noqa: E731
    a, b = (x + 3, sag(x + 3)), (x + 52, sag(x + 52))
    flag = [a, b, ((a[0] + b[0]) / 2, 60)]
    flags += polygon(flag, fill=fade(darker(colour, 0.12), (0.3, colour), lighter(colour, 0.10)), stroke=INK,
                     stroke_width=2.5, stroke_linejoin="round")
    flags += circle((a[0] + b[0]) / 2, 25, 5, fill="#FFFFFFA0" if colour != WHITE else RED)
line = "".join(f"{'M0 7' if i == 0 else ''}Q{i * 110 + 55} 21 {(i + 1) * 110} 7" for i in range(7))
draw("fitalinhadupla", 770, 64, flags, path(line, fill="none", stroke=INK, stroke_width=5),
     path(line, fill="none", stroke="#FFF4DC", stroke_width=2.2), density=0.75)

for i in range(12):
    beat = math.sin(i / 12 * math.tau)
    gleam = max(0, math.sin((i - 3) / 6 * math.pi)) if 3 <= i <= 9 else 0
    draw(f"estrela{i + 1:04}", 80, 80, circle(40, 40, 38, fill=glow(clear("#FFE36A", 0.35 + 0.2 * beat), "#FFE36A00")),
         star(40, 41, 30 + 4 * beat, line=2.5, turn=9 * math.sin(i / 12 * math.tau + 1)),
         twinkle(52, 26, 20 * gleam) if gleam > 0.05 else "", density=0.75)


# --- the bomb on a card ---------------------------------------------------------------------------------------------
def blot(x, y, rx, ry, seed, colour, lumps=9):
    """A lumpy cloud of fire or smoke."""
    dice = random.Random(seed)
    points = []
    for i in range(lumps * 2):
        a = i * math.pi / lumps + dice.uniform(-0.08, 0.08)
        r = 1 if i % 2 == 0 else 0.80
        r *= dice.uniform(0.92, 1.08)
        points.append((x + math.cos(a) * rx * r, y + math.sin(a) * ry * r))
    return path(smooth(points, tension=0.9), fill=colour)


for i in range(12):
    t = i / 11
    grow = 1 - (1 - t) ** 3
    fading = 1 if t < 0.45 else max(0, 1 - (t - 0.45) / 0.55)
    rx, ry = 22 + 52 * grow, 18 + 42 * grow
    picture = blot(80, 65, rx, ry, 3, clear("#5A4A44", 0.75 * fading)) if t > 0.25 else ""
    if t < 0.85:
        hot = max(0, 1 - t / 0.85)
        picture += blot(80, 65 - 4 * t, rx * (0.5 + 0.42 * hot), ry * (0.5 + 0.42 * hot), 5,
                        clear("#E8321E", min(1, hot * 1.8)))
        picture += blot(80, 65 - 4 * t, rx * (0.3 + 0.45 * hot), ry * (0.3 + 0.45 * hot), 7,
                        clear("#FF9A1E", min(1, hot * 1.8)))
        picture += blot(80, 65 - 4 * t, rx * (0.05 + 0.48 * hot), ry * (0.05 + 0.48 * hot), 9,
                        clear("#FFF0A0", min(1, hot * 1.6)))
    if t < 0.3:
        picture += circle(80, 65, 62 * (1 - t), fill=glow(clear(WHITE, 0.95 - 2 * t),
                                                          (0.5, clear("#FFF3A0", 0.7 - 2 * t)), "#FFF3A000"))
    dice = random.Random(2)
    for _ in range(12):
        a, far = dice.uniform(0, math.tau), dice.uniform(0.75, 1.0)
        picture += circle(80 + math.cos(a) * 76 * grow * far, 65 + math.sin(a) * 60 * grow * far + 10 * t * t,
                          3.4 * fading + 0.2, fill=clear("#FFD23A", fading))
    draw(f"bombxexplosion{i + 1:04}", 160, 130, inside(rect(0, 0, 160, 130), picture), density=0.5)

    long = 84 * math.sin(min(1, t * 1.5 + 0.12) * math.pi / 2)
    foot = 88 - 60 * max(0, (t - 0.5) / 0.5) ** 1.3
    jet = ""
    for part, (colour, wide, reach) in enumerate((("#E8321E", 27, 1.0), ("#FF9A1E", 19, 0.78), ("#FFF0A0", 11, 0.52))):
        sway = 5 * math.sin(i * 2.1 + part)
        top = foot - max(4, (long - (88 - foot)) * reach)
        w = wide * (1 - 0.55 * t)
        jet += path(
            f"M35 {foot:.1f}C{35 - w:.1f} {foot - 8:.1f} {35 - w * 0.9:.1f} {(foot + top) / 2:.1f} {35 + sway:.1f} {top:.1f}"
            f"C{35 + w * 0.8:.1f} {(foot + top) / 2 - 5:.1f} {35 + w:.1f} {foot - 8:.1f} 35 {foot:.1f}Z",
            fill=clear(colour, min(1, (1 - t) * 2.2 + 0.05)))
    draw(f"bombxfire{i + 1:04}", 70, 90, inside(rect(0, 0, 70, 90), jet), density=0.5)
