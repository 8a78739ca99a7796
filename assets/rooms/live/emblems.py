"""What stands for the room and for the kinds of missions, wherever they are named."""
from kit import *
from rooms.lobby._promenade import host

NAME = (("Z", 112, RED), ("A", 126, GOLD), ("V", 122, PALM), ("I", 60, PEOPLE))


def lettering(width, height):
    text, x = "", 0
    for i, (character, wide, colour) in enumerate(NAME):
        text += group(big_letter(character, wide, 150, colour), at=(x, (8, 0, 8, 0)[i]), turn=(-4, 2, -2, 4)[i],
                      about=(wide / 2, 75))
        x += wide - (14 if character == "A" else 2)
    k = min(width / (x + 16), height / 172)
    return group(text, at=((width - x * k) / 2, (height - 160 * k) / 2), scale=k)


draw("lettering_zavi_sk", 500, 180, lettering(500, 180))
draw("lettering_small_zavi", 250, 70, lettering(250, 70))
draw("torneioiczavi", 172, 190, group(sun_rays(0, 0, 85), at=(86, 86)), host(86, 86, 62),
     group(lettering(172, 62), at=(0, 126)))


def seal(name, colour, *sign_):
    teeth = [(55 + (53 if i % 2 else 47) * math.cos(i * math.tau / 36), 55 + (53 if i % 2 else 47) * math.sin(i * math.tau / 36))
             for i in range(36)]
    draw(name, 110, 110, polygon(teeth, fill=BRASS, stroke=INK, stroke_width=LINE, stroke_linejoin="round"),
         circle(55, 55, 39, fill=fade(lighter(colour, 0.2), darker(colour, 0.25)), stroke=WOOD_DEEP, stroke_width=2), *sign_)


OUTLINE = pen(2.6)
seal("selo_daily", MISSIONS, rect(33, 33, 44, 44, 7, fill=CREAM, **OUTLINE), rect(33, 31, 44, 13, 5, fill=RED, **OUTLINE),
     glyph("check", 55, 60, 24, PALM, None))
seal("selo_maratona", PEOPLE, chequers(40, 33, 4, 3, 9.5), rect(40, 33, 38, 28.5, fill="none", **OUTLINE),
     rect(35, 29, 6, 54, 3, fill=GOLD, **OUTLINE))
seal("selo_promo", RED, star(55, 56, 30, line=2.6))
seal("selo_gincana", VIP, *(star(x, y, 17, line=2.4) for x, y in ((39, 64), (71, 64), (55, 40))))
draw("selo_faixa", 768, 70, rect(0, 0, 768, 70, fill=clear(NIGHT_DEEP, 0.85)), density=0.5)

# --- on every loading screen
draw("loaderroxo", 768, 128, boards(0, 0, 768, 128), density=0.5)
draw("loader_awning", 768, 96, awning(0, 0, 768, 76, RED, 60), density=0.5)
draw("carregando2x", 96, 40, rect(0, 0, 96, 40, fill=fade(NIGHT_LIGHT, NIGHT)),
     inside(rect(0, 0, 96, 40), *(polygon([(x + 30, 0), (x + 78, 0), (x + 48, 40), (x, 40)], fill="#6EC6F038") for x in (-96, 0, 96))),
     rect(0, 0, 96, 4, fill=GOLD), rect(0, 36, 96, 4, fill=GOLD_SHADE))

# --- on every page of cards
draw("card_waiting", 384, 150, rect(1, 1, 382, 148, 13, fill=clear(NIGHT_DEEP, 0.3), stroke="#FFFFFF60", stroke_width=1.5),
     *(circle(192 + 16 * i, 75, 4, fill="#FFFFFFA0") for i in (-1, 0, 1)), density=0.5)
draw("card_shade", 384, 150, rect(0, 0, 384, 150, 14, fill=clear(NIGHT_DEEP, 0.4)), density=0.5)
draw("feature_mission_check", 120, 110, circle(60, 55, 50, fill=fade(lighter(PALM), PALM_SHADE), stroke=INK, stroke_width=4),
     glyph("check", 60, 57, 60, edge=None))
