"""The machine that pays a new level, with its sign, its reels and its lever."""
from kit import *

face = rect(14, 14, 740, 732, 30)
draw("levelpopup05", 768, 760, rect(4, 4, 760, 752, 38, fill=BRASS, stroke=INK, stroke_width=LINE),
     inside(face, rect(0, 0, 768, 470, fill=fade(SKY, SKY_PALE)), rays(456, 300, 560, 28, strength=0.45),
            cloud(20, 150, 170, 3), cloud(620, 190, 150, 6), rect(0, 440, 768, 170, fill=fade(lighter(SEA, 0.3), SEA)),
            planks(0, 600, 768, 160), bunting(0, 384, 16), bunting(384, 768, 16)), density=0.6)

draw("placa", 460, 170, sign(30, 0, 400, 170, RED, stars=False), star(30, 40, 30, line=LINE, turn=-12),
     star(430, 40, 30, line=LINE, turn=12), *(sheet(230 + x - 28, 86, 56, 64, 9) for x in (-98, -34, 30)))


def window(column, row):
    x, y = 24 + 168 * column, 26 + 182 * row
    paper = "#EBDDFB" if row else CREAM
    return (rect(x - 4, y - 4, 164, 176, 18, fill=BRASS, stroke=INK, stroke_width=2) +
            rect(x, y, 156, 168, 14, fill=fade(darker(paper, 0.22), (0.25, paper), (0.8, paper), darker(paper, 0.12))))


draw("levelupmachine", 540, 404, rect(1.5, 1.5, 537, 401, 30, fill=BRASS, stroke=INK, stroke_width=LINE),
     rect(9, 9, 522, 386, 24, fill=fade(RED, (0.49, RED_SHADE), (0.5, VIP), darker(VIP, 0.3))),
     *(window(column, row) for column in range(3) for row in range(2)))

TURN = 6  # frames
for i in range(TURN):
    passing = (chip(78, y, 46) if k % 2 else notes(22, y - 44, 112, 88)
               for k in range(-2, 3) for y in [84 + 120 * k + 240 * i / TURN])
    draw(f"levelupslot{i + 1:04}", 156, 168, inside(rect(0, 0, 156, 168, 14), group(*passing, opacity=0.8, filter=blur(2.5))),
         density=0.5)

draw("levelupfichapisca", 161, 161, circle(80.5, 80.5, 80, fill=glow("#FFFFFFE0", (0.8, "#FFF3B0A0"), "#FFF3B000")), density=0.4)
draw("levelupdinheiropisca", 175, 136, ellipse(87, 68, 87, 68, fill=glow("#FFFFFFE0", (0.7, "#F0FFC0A0"), "#F0FFC000")),
     density=0.4)

GLINTS = ((40, 50, 0), (150, 44, 0.2), (96, 22, 0.4), (158, 130, 0.1), (34, 136, 0.3))
for i in range(15):
    sizes = ((x, y, 24 * math.sin(math.pi * min(1, max(0, (i / 14 - late) / 0.6)))) for x, y, late in GLINTS)
    draw(f"brilhoestrelas{i + 1:04}", 190, 190, *(star(x, y, size * 0.8, line=1.5) for x, y, size in sizes if size > 7),
         density=0.5)

for i in range(12):
    reach = 7 * (1 - math.cos(i / 12 * math.tau))
    draw(f"varlo_pointer{i + 1:04}", 110, 130, group(hand(-40, -10, 92), at=(88 + reach, 108 + reach), turn=140), density=0.7)
