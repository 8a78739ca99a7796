"""The store's packs, the tile that sells one, and its tags."""
from kit import *
from rooms.store._packs import CASH, COINS, COMBOS, EDGE

for size in range(6):
    ground = shadow(128, 226, 70 + 10 * size, 16)
    draw(f"iconecompraficha{'s' if size > 2 else ''}0{size + 1}", 256, 256, ground, COINS[size])
    draw(f"iconecompradinheiro0{size + 1}", 256, 256, ground, CASH[size])
    draw(f"iconecompracombo0{size + 1}", 256, 256, ground, COMBOS[size])
draw("iconecompradinheiro00", 128, 128, notes(4, 20, 120, 88, 1))

for kind, colour in (("cash", "#2FA24E"), ("coins", "#E1342B"), ("combo", "#F59A12")):
    draw(f"store_btn_{kind}", 310, 432, rect(4, 12, 302, 420, 28, fill="#0A103060"),
         poster(0, 0, 310, 424, colour, rect(0, 0, 310, 210, fill=glow(lighter(colour, 0.55), colour, radius=0.7)),
                rays(155, 120, 200, strength=0.3), light=0.5),
         sheet(18, 202, 274, 122), groove(20, 332, 270, 68))

draw("bottom_tag", 250, 50, ribbon(0, 0, 250, 50, GOLD))
draw("bottom_tag_2x1", 260, 60, ribbon(0, 0, 260, 60, VIP))
draw("2x1_bg", 520, 620, ellipse(260, 310, 260, 310, fill=glow("#FFE36A", (0.62, "#FFD84AB0"), "#FFC52E00")), density=0.5)
draw("selo_2x1", 110, 110, star(55, 55, 53, VIP, points=14, inner=0.84, line=LINE), circle(55, 55, 39, fill=VIP),
     group(title("2x1", 36, 55, 67), turn=-12, about=(55, 55)))

# The tabs.
draw("store-icdeals", 80, 70, group(path("M-32 0L-14 -21H28Q33 -21 33 -16V16Q33 21 28 21H-14Z", fill=fade("#FFE36A", GOLD_SHADE), **EDGE),
                                    circle(-17, 0, 4, fill=INK), letters("%", 34, 10, 12, fill=RED_SHADE), at=(40, 35), turn=-18))
draw("store-icgreen", 80, 70, notes(1, 5, 78, 60, 3))
draw("store-icchip", 80, 70, chip(40, 35, 32))
draw("store-iccombo", 80, 70, notes(0, 2, 64, 48, 3), chip(55, 45, 23))
