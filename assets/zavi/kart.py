"""The kart: racing, standing large on the choice panels, and its cheering driver."""
from kit import *

for i in range(8):
    draw(f"kart_full{i + 1:04}", 300, 190, kart(angle=i * 15), density=0.5 if i else 0.75)  # the first one also stands
    draw(f"kart_color{i + 1:04}", 300, 190, without_ink(kart_cover(RED)), density=0.75)  # all alike: they take one place

# without a driver, 1.4 times as large; the colour layer is light enough to be tinted
draw("select_kart_base", 420, 250, group(kart(driver=False), at=(0, -16), scale=1.4), density=0.7)
draw("select_kart_color_over", 420, 250, group(without_ink(kart_cover("#5CC95C", driver=False)), at=(0, -16), scale=1.4),
     density=0.7)

for i in range(12):
    draw(f"ganhador_up{i + 1:04}", 240, 240, cheering(i / 12), density=0.5)
    draw(f"up_ganhador_color{i + 1:04}", 240, 240, without_ink(cheering(i / 12, RED)), density=0.5)


def legs(colour):
    tone = fade(lighter(colour, 0.2), colour, darker(colour, 0.3))
    return path("M24 4H106C112 34 110 62 104 88H26C20 62 18 34 24 4Z", fill=tone, stroke=INK, stroke_width=LINE,
                stroke_linejoin="round")


draw("ganhador_lower_body", 130, 90, legs("#C9D2DC"),
     rect(21, 6, 88, 12, 5, fill="#39434F", stroke=INK, stroke_width=2.4),
     rect(57, 4, 17, 16, 4, fill=GOLD, stroke=INK, stroke_width=2))
draw("ganhador_lower_body_color", 130, 90, cut_out(rect(19.5, 4.5, 91, 15), without_ink(legs(RED))))
draw("sombra_kart", 280, 36, shadow(140, 18, 138, 17, 0.62))
