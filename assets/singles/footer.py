"""The strip at the foot of the screen: level, timed bonus, small offers."""
from kit import *


def strip(height, colour):
    lamps = "".join(circle(16 + i * 32, 7, 2.2, fill="#FFF6C8" if i % 2 else "#FFB63C") for i in range(24))
    return (rect(0, 0, 768, height, fill=fade(lighter(colour, 0.14),
                                              (0.3, colour), darker(colour, 0.3))) + rect(0, 0, 768, 2, fill=INK) +
            rect(0, 2, 768, 10, fill=BRASS) + rect(0, 12, 768, 8, fill=fade("#00000070", "#00000000")) + lamps)


draw("lv_up_bottomhud_bg", 768, 98, strip(98, NIGHT), density=0.75)
draw("bonus_bottomhud_bg", 768, 110, strip(110, "#4A2487"), density=0.75)

badge = "M38 2L47 8L58 6.5L62 17L71.500 23L69.500 34L74 44L66 52L64 63L53 65.500L46 74L38 69.500L30 74L23 65.500L12 63L10 52L2 44L6.500 34L4.500 23L14 17L18 6.500L29 8Z"
draw("lv_up_container", 76, 76,
     path(badge, fill=fade("#FFEFA8", GOLD, "#E07F16"), stroke=INK, stroke_width=LINE, stroke_linejoin="round"),
     circle(38, 38, 28.5, fill="#A85A12"), circle(38, 38, 27, fill=glow("#3558B0", NIGHT, centre=(0.4, 0.3),
                                                                        radius=0.8)))
draw("lv_up_bar", 246, 30, rect(0, 0, 246, 30, 5, fill=fade("#00000090", "#FFFFFF50")),
     rect(1.5, 1.5, 243, 27, 3.5, fill=fade("#0A1333", "#16265A")))

for name, look in (("bonus_collect_bt", "up"), ("btfooter_off", "off")):
    draw(name, 132, 90, plate(0, 0, 132, 90, ACCEPT, look, radius=20, rim=7))
draw("ficha_lvup_bottomhud", 42, 42, chip(21, 21, 21))
draw("ficha_lvup_bottomhud_off", 42, 42, chip(21, 21, 21, "#8593A6"))


def offer(colour):
    return (rect(1.5, 1.5, 337, 89, 18, fill=BRASS, stroke=INK, stroke_width=LINE) +
            rect(6, 6, 328, 80, 14, fill=fade(lighter(colour, 0.28), colour, darker(colour, 0.12))) +
            rect(12, 9, 316, 8, 4, fill="#FFFFFF24"))


draw("cross_bottomhud_bg", 340, 92, offer("#1A74B2"))
draw("cross_collection_bg", 340, 92, offer("#8A4FC0"))
draw("rating_stars", 150, 32, *(star(15 + 30 * i, 17, 15, line=1.6) for i in range(5)))
heart = "M24 42C10 31 3 23 3 14C3 6 9 2 14.500 2C19 2 22.500 5 24 8.500C25.500 5 29 2 33.500 2C39 2 45 6 45 14C45 23 38 31 24 42Z"
draw(
    "rating_heart", 48, 44,
    path(heart, fill=glow("#FF8A78", (0.5, "#E83A34"), RED_SHADE, focus=(0.3, 0.2), centre=(0.42, 0.35), radius=0.75),
         stroke=INK, stroke_width=2.6, stroke_linejoin="round"),
    ellipse(14, 11, 6, 3.6, fill="#FFFFFFB0", transform="rotate(-35 14 11)"))
draw("how_to_play", 64, 64, sphere(32, 32, 31, GOLD), letters("?", 46, 32, 49, face="round", fill="#7A3C06"),
     gloss(32, 32, 31))
draw("cross_bottomhud_bt", 126, 44, plate(0, 0, 126, 44, ACCEPT, radius=14, rim=5))

draw("logo_varlo_cross", 104, 72, ball(44, 37, 33, BALLS["blue"], WHITE, 0.66), star(44, 37, 20),
     star(85, 22, 15, line=2, turn=14), star(88, 54, 9, line=1.6, turn=-12))
draw(
    "logo_collection_cross", 104, 72,
    *(ball(x, y, r, BALLS[c], lighter(BALLS[c], 0.85), 0.55)
      for x, y, r, c in ((22, 30, 19, "purple"), (83, 30, 19, "orange"), (36, 50, 20, "yellow"), (70, 51, 20, "green"),
                         (53, 27, 23, "blue"))))

# --- the treasure chest: closed while the bonus waits, open in its movie -----------------------------------------------
WOOD, DARK = fade("#D98A45", "#B5652B", "#8A451B"), "#5A2A10"


def planks(x, y, width, height, count):
    return "".join(rect(x, y + height * i / count - 0.8, width, 1.6, fill="#5A2A1070") for i in range(1, count))


def body(x, y, width, height):
    """The lower half, with corners and a lock."""
    shape = f"M{x} {y}H{x + width}L{x + width - 5} {y + height - 6}Q{x + width - 6} {y + height} {x + width - 12} {y + height}H{x + 12}Q{x + 6} {y + height} {x + 5} {y + height - 6}Z"
    bands = "".join(rect(b, y, 11, height, fill=BRASS) for b in (x + width * 0.14, x + width * 0.86 - 11))
    return (path(shape, fill=WOOD) +
            inside(path(shape), planks(x, y, width, height, 3), bands, rect(x, y, width, 7, fill=BRASS)) +
            path(shape, fill="none", stroke=INK, stroke_width=LINE, stroke_linejoin="round"))


def lock(x, y):
    return (rect(x - 10, y - 9, 20, 21, 5, fill=BRASS, stroke=INK, stroke_width=2.4) +
            circle(x, y - 1, 3.2, fill=DARK) + rect(x - 1.4, y, 2.8, 7, 1.2, fill=DARK))


arch = "M4 42V26C4 10 22 3 58 3S112 10 112 26V42Z"
lid = (path(arch, fill=WOOD) +
       inside(path(arch), planks(0, 2, 116, 40, 3), rect(15, 0, 11, 44, fill=BRASS), rect(90, 0, 11, 44, fill=BRASS),
              rect(0, 35, 116, 8, fill=BRASS), ellipse(44, 8, 40, 5, fill="#FFFFFF40")) +
       path(arch, fill="none", stroke=INK, stroke_width=LINE, stroke_linejoin="round"))
draw("bau_bonus_off", 116, 88, shadow(58, 82, 56, 6), body(6, 42, 104, 40), lid, lock(58, 44))
draw("treasure_body", 116, 60, body(4, 8, 108, 50), lock(58, 20))
under = "M6 47L14 12Q16 4 26 3H90Q100 4 102 12L110 47Z"
draw(
    "treasure_lid", 116, 50, path(under, fill=fade("#8A451B", "#4A220D")),
    inside(path(under), planks(0, 3, 116, 44, 3),
           path("M6 47L14 12Q16 4 26 3H90Q100 4 102 12L110 47H102L95 14Q93 10 88 10H28Q23 10 21 14L14 47Z",
                fill=BRASS)), path(under, fill="none", stroke=INK, stroke_width=LINE, stroke_linejoin="round"))
heap = glow("#FFF3A080", "#FFF3A000")
draw(
    "treasure_coins", 96, 44, ellipse(48, 30, 48, 22, fill=heap), group(note(30, 18), at=(20, 24), turn=-28),
    group(note(30, 18), at=(76, 23), turn=24),
    *(chip(x, y, r, c)
      for x, y, r, c in ((16, 34, 10, "#2F7FD6"), (80, 34, 10, PALM), (34, 22, 11, RED), (62, 21, 11, "#8A4FC0"),
                         (48, 15, 12, RED), (28, 34, 11, "#F58220"), (68, 34, 11, RED), (48, 31, 12, "#2F7FD6"))))
draw("treasure_glint", 28, 28, circle(14, 14, 9, fill=glow("#FFFFFFB0", "#FFFFFF00")), twinkle(14, 14, 14))


def treasure():
    """The chest breathes, its coins shimmer, glints come and go; 60 frames that close."""
    double = 2  # the player halves every place
    frames = []
    for i in range(60):
        beat = math.sin(i / 60 * math.tau * 2)
        lift = 1 + 0.02 * beat
        frame = [("treasure_lid", 1, 1, 0, 0, lift, 7 * double, (2 - 0.9 * beat) * double),
                 ("treasure_coins", 1, 1, 0, 0, 1 + 0.03 * beat, 17 * double, (17 - 1.4 * beat) * double),
                 ("treasure_body", 1, 1, 0, 0, 1, 7 * double, 40 * double)]
        for k, (x, y) in enumerate(((40, 32), (72, 26), (96, 34), (58, 42), (84, 46))):
            age = (i / 60 * 2 - k / 5) % 1
            if age < 0.6:
                size = math.sin(age / 0.6 * math.pi)
                a = age * 2.4
                cos, sin = size * math.cos(a), size * math.sin(a)
                frame.append(("treasure_glint", round(size, 3), cos, sin, -sin, cos, (x - 14 * cos + 14 * sin) * double,
                              (y - 14 * sin - 14 * cos) * double))
            else:
                frame.append(("treasure_glint", 0, 1, 0, 0, 1, 0, 0))
        frames.append(frame)
    return frames


movie("footerBonusTreasure", treasure())
