"""The pages that tell what a level brings, and how it all works."""
from rooms.vip._club import *

draw("box-info", 680, 940, panel(0, 0, 680, 940, "#2A1A66", 30), density=0.5)
for number, tone in zip((2, 4, 5, 6), TONES[1:]):
    draw(f"vip_title{number:02}", 560, 120, ribbon(0, 0, 560, 120, darker(tone, 0.2)), density=0.7)
draw("vipicon_bg4", 170, 170, circle(85, 85, 83, fill=BRASS, stroke=INK, stroke_width=LINE),
     circle(85, 85, 73, fill=glow("#5B3DB8", DUSK)), rays(85, 85, 73, 12, strength=0.3))
draw("vip_treasure", 520, 220, rays(260, 130, 130, 14, "#FFE27A", 0.4), shadow(260, 206, 250, 14, 0.5), chest(170, 30, 180),
     stack(60, 206, 4, 36, PEOPLE), stack(132, 210, 7, 36, RED), notes(346, 112, 124, 96, 5), star(478, 176, 36, line=LINE, turn=14),
     density=0.7)

draw("bg_howtovip", 640, 270, groove(0, 0, 640, 270, DUSK, 22), rays(495, 135, 135, 14, "#FFE27A", 0.3), density=0.5)
draw("bg_howtovip_2", 100, 100, hand(-6, 62, 70, -70))
draw("bg_howtovip_3", 640, 165, groove(0, 0, 640, 165, DUSK, 22), density=0.5)
draw("bg_howtovip_4", 640, 150, groove(0, 0, 640, 150, DUSK, 22), rect(60, 65, 520, 22, 8, fill="#3B2F80", stroke=INK, stroke_width=2),
     rect(60, 65, 320, 22, 8, fill=BRASS, stroke=INK, stroke_width=2), star(60, 76, 30, line=2.5),
     *(gem(level, 60 + 130 * level, 76, 30 + 4 * level) for level in range(1, 5)), density=0.7)
