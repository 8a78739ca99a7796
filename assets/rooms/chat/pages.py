"""The small things on the chat's pages: marks, signs, and the pieces of a bubble."""
from kit import *

GREY, GREEN, BROWN = "#8C8177", "#0E8A2C", "#8A5A3C"


def head(x, y, size, colour=WHITE, **more):
    return group(circle(0, -9, 8), path("M-14 17Q-14 2 0 2Q14 2 14 17Z"), at=(x, y), scale=size, fill=colour, **more)


def token(colour):
    return circle(28, 29, 25, fill=darker(colour, 0.4)) + chip(28, 27, 25, colour, depth=0)


# White, to be tinted.
draw("zuv-disc", 32, 32, circle(16, 16, 16, fill=WHITE))
draw("zuv-tail", 28, 20, path("M28 0H3Q-1 0 1.5 3.5L12 17V20H28Z", fill=WHITE))

draw("tick", 20, 16, stroke("M3 9L7.5 13L17 3", "#5E6B70", 3))
draw("tick_green", 20, 16, stroke("M3 9L7.5 13L17 3", GREEN, 3))
draw("tick_greendoble", 26, 16, stroke("M2 9L6 13L15 3M13 12L14 13L24 3", GREEN, 3))

draw("zuv-back", 36, 46, stroke("M24 8L9 23L24 38", "#00000030", 11), stroke("M24 7L9 22L24 37", WHITE, 7))
draw("zuv-group", 48, 47, head(28, 24, 0.8, "#FFFFFFB0"), head(15, 25, 1), stroke("M41 4V16M35 10H47", WHITE, 3.4))
draw("zuv-invite", 44, 47, head(16, 25, 1), stroke("M36 8V20M30 14H42", WHITE, 3.4))
draw("top-btn-add2", 60, 60, circle(30, 30, 27, fill=fade(PALM, ACCEPT), stroke=INK, stroke_width=LINE), glyph("plus", 30, 30, 34, edge=None))
draw("zuv-send", 56, 56, circle(28, 28, 26, fill=fade(PALM, ACCEPT), stroke=INK, stroke_width=LINE),
     path("M17 16L44 28L17 40L20 30L32 28L20 26Z", fill=WHITE, stroke=WHITE, stroke_width=2, stroke_linejoin="round"))
draw("zuv-search", 30, 30, circle(12.5, 12.5, 9, fill="none", stroke=GREY, stroke_width=3.4), stroke("M20 20L27 27", GREY, 4))
draw("searchbar-x", 28, 28, circle(14, 14, 14, fill=GREY), stroke("M9 9L19 19M19 9L9 19", WHITE, 3))

draw("icon_muted", 36, 36, path("M4 13H10L19 6V30L10 23H4Z", fill=GREY, stroke=GREY, stroke_width=2, stroke_linejoin="round"),
     stroke("M24 14L32 22M32 14L24 22", GREY, 3))
draw("icon_blocked", 36, 36, circle(18, 18, 13, fill="none", stroke=RED, stroke_width=4), stroke("M9 9L27 27", RED, 4))
draw("icon_quit", 36, 36, stroke("M17 5H6V31H17M14 18H31M25 11L32 18L25 25", GREY, 3.4))
draw("icon_bday", 32, 32, rect(3, 15, 26, 15, 3, fill=SAND_SHADE, stroke=BROWN, stroke_width=1.5), rect(3, 14, 26, 7, 3, fill="#F2609A"),
     *(stroke(f"M{x} 9V13", PEOPLE, 2.4) + ellipse(x, 4, 2, 3, fill=TOURNEYS) for x in (9, 16, 23)))
draw("icon_bounty", 56, 56, token(PALM))
draw("icon_bounty3", 56, 56, token(PEOPLE))
draw("icon_rescue", 56, 56, circle(28, 28, 18, fill="none", stroke=INK, stroke_width=18), circle(28, 28, 18, fill="none", stroke=WHITE, stroke_width=13),
     circle(28, 28, 18, fill="none", stroke=RED, stroke_width=13, stroke_dasharray="14.14", stroke_dashoffset=7.07))

draw("system-unread", 768, 50, rect(0, 3, 768, 44, fill="#F1D9A6"), rect(0, 3, 768, 2, fill="#DDB877"), rect(0, 45, 768, 2, fill="#DDB877"), density=0.5)

draw("estrelaavaliacaoligada", 72, 70, star(36, 37, 34, line=LINE))
draw("estrelaavaliacaoapagada", 72, 70, star(36, 37, 34, "#DDD2BC", line=LINE))

# The frame round a special message; each piece lies at the frame's origin, round a field of 490 x 278 at (43, 41).
FRAME = (cut_out(rect(43, 41, 490, 278, 6), rect(18, 16, 540, 328, 26, fill=BRASS, stroke=INK, stroke_width=LINE),
                 rect(28, 26, 520, 308, 16, fill=RED)) + bunting(40, 536, 26, 10, 13) +
         "".join(star(x, y, 24, line=LINE) for x in (30, 546) for y in (28, 332)))
for side, box in {"top": (0, 0, 576, 80), "bot": (0, 300, 576, 60), "left": (0, 80, 60, 220), "right": (516, 80, 60, 220)}.items():
    draw(f"special_{side}", 576, 360, inside(rect(*box), FRAME), density=0.5)
