"""The cards of what the store offers, of the inbox and of gifts."""
from kit import *
from rooms.live._posters import *

# --- the lucky spin: a clover in a ring of lamps
card("feat_lucky", "#1C7F52", circle(150, 150, 120, fill=BRASS, **EDGE), circle(150, 150, 98, fill=glow("#FFF6DF", "#F6D58A"), stroke=WOOD_DEEP, stroke_width=2),
     *(lamp(150 + 109 * math.cos(i * math.tau / 16), 150 + 109 * math.sin(i * math.tau / 16)) for i in range(16)))
LEAF = "M0 0C-52 -26 -56 -82 -23 -85C-10 -86 -3 -78 0 -68C3 -78 10 -86 23 -85C56 -82 52 -26 0 0Z"
draw("feat_lucky_clover", 190, 190, *(
    group(path(LEAF, fill=fade("#B6F06A", PALM, PALM_SHADE), **EDGE), path("M0 -10V-56", stroke="#FFFFFF70", stroke_width=3, stroke_linecap="round"),
          at=(95, 95), turn=45 + 90 * i) for i in range(4)), circle(95, 95, 10, fill=GOLD, **EDGE))

# --- the deal of the day and its wheel
card("dailybonus_feature_bg", "#E8701A", shadow(140, 238, 96, 12, 0.5), light=0.18)


def wheel_face(r):
    at = lambda i, k: (r + r * k * math.sin(i * math.tau / 12), r - r * k * math.cos(i * math.tau / 12))  # noqa: E731
    sectors = (polygon([(r, r), at(i - 0.5, 1), at(i + 0.5, 1)], fill=(RED, CREAM, PEOPLE, GOLD, PALM, CREAM)[i % 6]) for i in range(12))
    return (circle(r, r, r - 2, fill=BRASS, **EDGE) + inside(circle(r, r, r * 0.84), *sectors) +
            circle(r, r, r * 0.84, fill="none", stroke=WOOD_DEEP, stroke_width=2) +
            "".join(circle(*at(i + 0.5, 0.91), 4, fill="#FFF6C8") for i in range(12)) + chip(r, r, r * 0.28, depth=0))


draw("feat_daily", 212, 212, wheel_face(106))
draw("dailybonus_pointer", 40, 44, path("M5 5H35L20 40Z", fill=fade(lighter(RED, 0.2), RED_SHADE), **EDGE))

# --- more for the money
card("feature_bonus_compra_bg", CALM_BLUE, hoard(148, 250, 230), circle(214, 78, 38, fill=fade(lighter(PALM), PALM_SHADE), **EDGE),
     glyph("plus", 214, 78, 44), sparkles((52, 70, 14)))
card("feature_2x1_combo", STORE, sparkles((30, 232, 12), (274, 200, 14)))

# --- the VIP club
CROWN = "M-80 50L-92 -42L-44 -4L0 -66L44 -4L92 -42L80 50Z"
card("feat_cardvip", VIP, group(path(CROWN, fill=BRASS, **EDGE), rect(-84, 40, 168, 26, 9, fill=BRASS, **EDGE),
                                *(circle(x, y, 11, fill=CREAM, **EDGE) for x, y in ((-92, -46), (0, -70), (92, -46))),
                                gem(1, 0, 10, 26), at=(152, 124), turn=-6),
     *(gem(level, 88 + 64 * i, 240, 30) for i, level in enumerate((2, 3, 4))), sparkles((44, 190, 12), (262, 150, 10)))
card("feature_vipoffer_bg", VIP, hoard(148, 240, 236), sparkles((52, 60, 14), (240, 70, 12)))


# --- the inbox: a letter's own picture comes to lie between these two
def envelope(x, y, size, turn):
    return group(rect(-50, -34, 100, 68, 8, fill=fade(WHITE, CREAM_SHADE), **EDGE), path("M-48 -30L0 8L48 -30", fill="none", **EDGE),
                 circle(0, 8, 10, fill=RED, **EDGE), at=(x, y), turn=turn, scale=size / 100)


card("feature_inbox_bg", PEOPLE, envelope(384, 120, 220, -6), light=0.5)
draw("feature_inbox_frame", 768, 300, inside(rect(9, 9, 750, 282, 20), rect(0, 224, 768, 76, fill=fade("#FFE9A8", "#FFD25D")),
                                             rect(0, 221, 768, 4, fill=GOLD_SHADE)),
     cut_out(rect(9, 9, 750, 282, 20), rect(1.5, 1.5, 765, 297, 27, fill=BRASS, **EDGE), rect(7.5, 7.5, 753, 285, 21, fill=WOOD_DEEP)),
     envelope(68, 246, 84, -10), density=0.6)

# --- a gift for a friend
HEART = "M0 14C-26 -4 -16 -22 0 -9C16 -22 26 -4 0 14Z"
BOW = "M0 0C-30 -62 -84 -30 -46 -4ZM0 0C30 -62 84 -30 46 -4Z"
card("zuv_gift_bg", "#E0508A", shadow(150, 262, 96, 12, 0.5),
     group(rect(-72, -20, 144, 112, 8, fill=fade(CREAM, CREAM_SHADE), **EDGE), rect(-16, -20, 32, 112, fill=RED, **EDGE),
           group(path(BOW, fill=fade(lighter(RED), RED_SHADE), **EDGE), at=(0, -46)), rect(-84, -50, 168, 40, 8, fill=fade(WHITE, CREAM), **EDGE),
           rect(-19, -50, 38, 40, fill=RED, **EDGE), at=(150, 166), turn=-5),
     *(group(path(HEART, fill="#FFC2DA"), at=(x, y), turn=turn, scale=k) for x, y, turn, k in ((46, 70, -16, 1.2), (252, 62, 14, 1), (256, 226, 10, 0.8))))

# --- the savings fish in its water
card("feature_zivovo_bg", SEA, *(circle(x, y, r, fill="#CFF2FF30", stroke="#DFF7FF90", stroke_width=2)
                                 for x, y, r in ((246, 70, 10), (262, 40, 6), (40, 60, 8), (58, 250, 6))),
     tuft(34, 300, 64, "#1F8F6A"), tuft(252, 300, 50, "#1F8F6A"))


def savings_fish(size, belly, coins):
    fin = fade("#F8963A", "#E3632B")
    saved = "".join(chip(x, -belly - up, 17) for x, up in ((4, 4), (-24, 0), (32, -2))[:coins])
    body = ellipse(6, 0, 78, belly, fill=glow("#FFE7A0", (0.5, "#FFB23E"), "#F07A1C", focus=(0.45, 0.25), radius=0.62), **EDGE)
    scales = "".join(path(f"M{x} {y}q-12 10 0 20", fill="none", stroke="#D9661A80", stroke_width=3, stroke_linecap="round")
                     for x, y in ((-14, -30), (-34, -20), (-34, 2), (-52, -10)))
    face = (circle(48, -14, 15, fill=WHITE, **EDGE) + circle(52, -13, 8, fill=INK) + circle(49, -17, 3, fill=WHITE) +
            circle(44, 14, 11, fill=glow("#F2603AA0", "#F2603A00")) + path("M56 18Q68 26 76 12", fill="none", stroke_linecap="round", **EDGE))
    return group(path("M-58 0L-108 -42Q-92 0 -108 42Z", fill=fin, **EDGE), saved, body, scales,
                 rect(-22, -belly + 8, 52, 8, 4, fill="#7A3208"), path("M6 8Q-22 16 -16 40Q8 38 18 16Z", fill=fin, **EDGE), face,
                 at=(140, 132), scale=size)


for name, size, belly, coins in (("empty", 0.82, 46, 1), ("mid", 1.02, 58, 2), ("full", 1.2, 74, 3)):
    draw(f"zivovo_{name}", 260, 250, savings_fish(size, belly, coins))
draw("zivovo_star", 36, 36, star(18, 19, 17, line=2))
draw("zivovo_lock", 44, 54, path("M11 26V17a11 11 0 0 1 22 0V26", fill="none", stroke=INK, stroke_width=9),
     path("M11 26V17a11 11 0 0 1 22 0V26", fill="none", stroke=PAPER, stroke_width=4), rect(3, 23, 38, 29, 7, fill=BRASS, **EDGE),
     circle(22, 37, 4.5, fill=INK))
