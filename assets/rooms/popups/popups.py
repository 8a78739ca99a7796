"""Credits, sharing, the forms, the help for notifications, auto buy."""
from rooms.popups._things import *

draw("credit_plate", 512, 112, sign(36, 2, 440, 108, NIGHT))
draw("feedback_letter", 300, 200, rays(150, 100, 100, 16, GOLD, 0.6), group(letter(), at=(150, 100), scale=1.8, turn=-8),
     twinkle(40, 40, 18, GOLD), twinkle(262, 150, 14, GOLD))
draw("form_tick", 50, 46, glyph("check", 24, 24, 40, PALM))

gull_body = "M22 62C40 56 60 58 74 50C70 22 104 12 112 36C116 48 112 60 106 72C94 92 50 92 22 62Z"
draw("gaivota_share", 140, 110, path("M68 84V102M60 104H74M86 84V102M80 104H96", stroke="#F58220", stroke_width=5, fill="none",
                                     stroke_linecap="round"),
     polygon([(108, 32), (136, 42), (110, 48)], fill="#FFB02E", **EDGE), path(gull_body, fill=fade(WHITE, "#DCE8F5"), **EDGE),
     path("M4 52C30 56 60 50 84 60C80 84 36 84 4 52Z", fill=fade("#B9C5D2", "#7F93BD"), **EDGE),
     circle(98, 33, 4.5, fill=INK), circle(96.8, 31.6, 1.4, fill=WHITE))

heads = "".join(circle(x, y, r, fill=tone) + path(f"M{x - r * 1.7} {y + r * 3}a{r * 1.7} {r * 1.7} 0 0 1 {r * 3.4} 0Z", fill=tone)
                for x, y, r, tone in ((72, 42, 11, "#BFE0FF"), (46, 38, 14, WHITE)))
draw("iconefacebook_sk", 110, 110, plate(0, 0, 110, 110, CALM_BLUE, radius=28, shine=0), heads)

turn = "M22 45A23 23 0 0 1 62 29M68 45A23 23 0 0 1 28 61"
draw("iconautobuyvelto", 90, 90, sphere(45, 45, 44, PALM),
     path(turn, fill="none", stroke=WHITE, stroke_width=8, stroke_linecap="round"),
     polygon([(54, 38), (73, 38), (70, 19)], fill=WHITE), polygon([(36, 52), (17, 52), (20, 71)], fill=WHITE), gloss(45, 45, 44))

# the age gate
draw("popup_aviso", 560, 420, notice(560, 420))
for name, face in (("container_on", WHITE), ("container_off", "#C9D2DC")):
    draw(name, 300, 70, rect(1.5, 1.5, 297, 67, 14, fill=fade(darker(face, 0.1), (0.2, face), face), **EDGE))
flame = "M0 -17C9 -6 8 2 0 2C-8 2 -9 -6 0 -17Z"
candles = (group(circle(0, -6, 17, fill=glow("#FFE36AC0", "#FFE36A00")), rect(-5, 4, 10, 28, 3, fill=colour, **EDGE),
                 path(flame, fill=fade(GOLD, "#F58220")), at=(x, 24)) for x, colour in ((118, PEOPLE), (150, PALM), (182, VIP)))
icing = "M78 66Q78 52 92 52H208Q222 52 222 66V74" + "a12 12 0 0 1 -24 0" * 6 + "Z"
draw("age_cake", 300, 140, rect(56, 122, 188, 12, 6, fill=WHITE, **EDGE), *candles,
     rect(82, 62, 136, 60, 8, fill=fade(WOOD_LIGHT, WOOD, start=(0, 0), end=(1, 1)), **EDGE), rect(83.5, 98, 133, 9, fill=CREAM),
     path(icing, fill=fade("#FF8A5C", RED), **EDGE), twinkle(36, 60, 16, GOLD), twinkle(264, 44, 13, GOLD))
draw("arrow_container", 40, 30, glyph("down", 20, 14, 30, GOLD))


# the steps in the settings of a phone: a sign for each, 120 apart; the app's own lies on the third
def gear():
    teeth = "".join(group(rect(-6, -27, 12, 54, 3, fill=WHITE), turn=i * 45) for i in range(4))
    return teeth + circle(0, 0, 20, fill=WHITE) + circle(0, 0, 9, fill="#5B6F8C")


def tile(row, colour, sign_):
    return rect(10, row * 120 + 12, 80, 80, 20, fill=fade(lighter(colour, 0.2), darker(colour, 0.1))) + group(sign_, at=(50, row * 120 + 52))


apps = "".join(rect(x * 18 - 7, y * 18 - 7, 14, 14, 4, fill=WHITE) for x in (-1, 0, 1) for y in (-1, 0, 1))
banner = rect(-18, -28, 36, 56, 6, fill=WHITE) + rect(-14, -22, 28, 11, 3, fill=CALM_BLUE)
ringing = group(bell(), scale=0.62)
draw("telanotificacao1", 100, 464, tile(0, "#5B6F8C", gear()), tile(1, CALM_BLUE, apps), tile(3, PALM, ringing))
draw("telaiosnotificacao1", 100, 464, tile(0, "#5B6F8C", gear()), tile(1, RED, ringing), tile(3, PALM, banner))
draw("telanotificacao_iconvarlo", 80, 80, rect(0, 0, 80, 80, 20, fill=fade("#1787E0", SKY)),
     group(sun_rays(0, 0, 85), sun_body(0, 0, 65), group(sun_face("beam"), at=(-36, -28)), at=(40, 40), scale=0.43))
draw("telanotificacao_check", 80, 80, rect(6, 6, 68, 68, 14, fill=PALM), glyph("check", 40, 40, 46, WHITE, None))
draw("telaiosnotificacao2", 370, 210, *(
    rect(x + 6, 8, 98, 194, 16, fill=NIGHT_DEEP, stroke=tone, stroke_width=5) + shown
    for x, tone, shown in ((0, OFF, ""), (130, WHITE, rect(146, 24, 78, 28, 6, fill=GOLD)), (260, OFF, rect(282, 80, 66, 50, 8, fill=OFF)))))
