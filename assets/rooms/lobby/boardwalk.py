"""The lobby: the boardwalk, and the pavilion of a room on it."""
from kit import *
from rooms.lobby._promenade import *

draw("lobby_promenade", 768, 720, promenade(720, 400, (384, 190)), density=0.6)
draw("lobby_planks", 768, 240, planks(-120, 0, 900, 240, 40, 930), density=0.5)

# --- the pavilion, 620 x 560: the sun looks over its roof, and the button stands on its counter -----------------------
ROOF = "M22 176Q150 150 214 66H406Q470 150 598 176Z"


def roof():
    cloths = "".join(
        polygon([(310 + (i - 5.5) * 17, 60), (310 + (i - 4.5) * 17, 60), (310 + (i - 4.5) * 54, 180),
                 (310 + (i - 5.5) * 54, 180)], fill=CREAM if i % 2 else RED) for i in range(-3, 14))
    light = rect(0, 60, 620, 120, fill=fade("#FFFFFF50", (0.5, "#FFFFFF00"), "#3A0A1040", start=(0, 0), end=(1, 0.3)))
    return inside(path(ROOF), cloths, light) + path(ROOF, fill="none", stroke=INK, stroke_width=LINE, stroke_linejoin="round")


def pennant(x, way, colour):
    return (rect(x - 2.5, 96, 5, 80, fill=GOLD_SHADE, stroke=INK, stroke_width=2) +
            path(f"M{x} 100q{way * 22} -8 {way * 50} 12q{-way * 28} 2 {-way * 50} 18Z", fill=colour, stroke=INK,
                 stroke_width=2.4, stroke_linejoin="round") + circle(x, 94, 6, fill=GOLD, stroke=INK, stroke_width=2.4))


def pole(x):
    shape = rect(x, 180, 26, 260)
    bands = (polygon([(x, y), (x + 26, y - 16), (x + 26, y), (x, y + 16)], fill=RED) for y in range(190, 470, 32))
    return (inside(shape, rect(x, 180, 26, 260, fill=CREAM), *bands,
                   rect(x, 180, 26, 260, fill=fade("#FFFFFF60", (0.4, "#FFFFFF00"), "#0A103050", end=(1, 0)))) +
            rect(x, 180, 26, 260, fill="none", stroke=INK, stroke_width=LINE))


def window():
    shape = rect(56, 180, 508, 250)
    return inside(shape, rect(56, 180, 508, 250, fill=glow("#4F86E8", (0.6, NIGHT_LIGHT), NIGHT, radius=0.7)),
                  rays(310, 330, 330, strength=0.26), bingo_card(166, 330, 206, -11, GOLD, (0, 1, 0), 2),
                  bingo_card(454, 330, 206, 11, GOLD, (1, 0, 1), 5), numbered(310, 322, 58, "green", 7, -8),
                  numbered(244, 378, 36, "orange", 21, -14), numbered(378, 378, 36, "purple", 66, 12),
                  twinkle(252, 272, 15), twinkle(374, 282, 11), twinkle(96, 252, 9))


def counter():
    return (rect(44, 420, 532, 118, 10, fill=fade(NIGHT_LIGHT, NIGHT, NIGHT_DEEP), stroke=INK, stroke_width=LINE) +
            rect(56, 440, 508, 86, 10, fill="none", stroke=BRASS, stroke_width=4) +
            "".join(star(x, 484, 24, line=2.4, turn=turn) for x, turn in ((102, -12), (518, 12))) +
            rect(26, 404, 568, 26, 10, fill=fade(WOOD_LIGHT, WOOD), stroke=INK, stroke_width=LINE) +
            stack(92, 410, 4, 22, RED) + stack(126, 414, 2, 22, PEOPLE) + notes(478, 362, 84, 54) +
            rect(150, 392, 320, 44, 22, fill=fade(WHITE, (0.3, CREAM), CREAM_SHADE), stroke=INK, stroke_width=LINE))


draw("lobby_pavilion_zavi", 620, 560, shadow(310, 538, 310, 22, 0.55, "#4A220D"), window(), pole(44), pole(550),
     pennant(70, -1, GOLD), pennant(550, 1, PEOPLE), roof(), inside(rect(0, 170, 620, 90), awning(18, 172, 584, 58, RED, 54)),
     counter(), rect(140, 100, 340, 138, 44, fill=BRASS, stroke=INK, stroke_width=LINE),
     rect(158, 118, 304, 102, 28, fill=fade(NIGHT_LIGHT, NIGHT_DEEP), stroke=WOOD_DEEP, stroke_width=2),
     *(lamp(x, y, 4.5) for x in range(184, 440, 28) for y in (109.5, 228.5)),
     *(lamp(x, y, 4.5) for x in (149.5, 470.5) for y in (141, 169, 197)))

draw("lobby_sun_rays", 250, 250, group(sun_rays(0, 0, 85), at=(125, 125), scale=1.44))
for mood in ("beam", "look"):
    draw(f"lobby_sun_{mood}", 190, 190, host(95, 95, 94, mood))
