"""The dice and the table on which they roll."""
from kit import *


def resting(value, x, y, size, spin=0, view=FROM_ABOVE):
    return die(x, y, size, [*ON_TOP[value], ("y", spin), *view])


for value in range(1, 7):
    # seen steeply, so that nobody takes a side for what was rolled
    draw(f"dice_{value}", 96, 96, shadow(50, 76, 44, 16, 0.4), resting(value, 48, 46, 56, view=[("y", 16), ("x", -70)]))
for i in range(12):
    a = i * 30
    hop = abs(math.sin(i / 12 * math.tau)) * 5
    draw(f"dice_roll_{i + 1:04}", 96, 96, shadow(50, 82, 36 - hop, 10 - hop * 0.5, 0.32),
         die(48, 45 - hop, 50, [("z", 40), ("y", 35), ("x", a - 38), ("z", 16)]), density=0.5)
draw("btdado", 60, 60, resting(5, 21, 34, 25), resting(3, 42, 22, 23, 20))

planks = rect(0, 0, 848, 170, 10, fill=INK) + rect(0, 3, 848, 164, 8, fill=BRASS) + rect(
    0, 13, 848, 142, fill="#0C3F4E")
dice = random.Random(8)
for i in range(5):
    top = 15 + i * 27.6
    tone = mix("#16707F", "#1C8796", dice.random())
    planks += rect(-4, top, 856, 26, fill=fade(lighter(tone, 0.10), tone, darker(tone, 0.14)))
    for _ in range(5):
        x = dice.uniform(0, 820)
        planks += path(
            f"M{x:.0f} {top + dice.uniform(6, 20):.0f}q{dice.uniform(20, 60):.0f} {dice.uniform(-3, 3):.1f} {dice.uniform(70, 130):.0f} 0",
            fill="none", stroke="#0C4F5E70", stroke_width=1.6, stroke_linecap="round")
for x in range(24, 848, 50):
    for y in (8, 161):
        planks += circle(x, y, 3.4, fill="#FFF6C8" if (x // 50) % 2 else "#FF9E2C")
draw("board", 848, 170, inside(rect(0, 0, 848, 170), planks, rect(0, 13, 848, 16, fill=fade("#00000066", "#00000000"))),
     density=0.5)
