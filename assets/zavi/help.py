"""Panels and buttons of the help page and of the choice card after a walk on the board."""
from kit import *

draw("boarditem1", 252, 262,
     rect(0, 0, 252, 262, 30, fill=glow("#FFE36AB0", (0.8, "#FFE36A80"), "#FFE36A00", radius=0.62)),
     group(panel(0, 0, 240, 250, "#2F66C4", radius=24), at=(6, 6)), density=0.7)
draw("boarditem2", 236, 240, panel(0, 0, 236, 240, radius=22), density=0.7)
draw("containerhelp", 730, 130, panel(0, 0, 730, 130, radius=22), density=0.7)
for name, look in (("botao_escolher", "up"), ("botao_escolher_press", "down")):
    draw(name, 190, 64, plate(0, 0, 190, 64, ACCEPT, look, radius=20))
draw(
    "ballshelp", 200, 90,
    *(ball(x, y, r, BALLS[c], lighter(BALLS[c], 0.82), 0.60, line=2.4) +
      letters(n, r * 0.8, x, y + r * 0.29, face="round", fill=INK)
      for x, y, r, c, n in ((30, 36, 25, "purple", "68"), (170, 36, 25, "orange", "21"), (66, 32, 27, "yellow", "50"),
                            (134, 32, 27, "green", "8"), (100, 52, 34, "blue", "37"), (48, 66, 22, "black", "84"),
                            (154, 66, 22, "purple", "72"))))
draw("btnidlehelp", 235, 92, plate(0, 0, 235, 92, NIGHT_LIGHT, "up", radius=22, shine=0.08),
     rect(10, 10, 70, 66, 16, fill="#00000030"))
draw("btnoverhelp", 235, 92, plate(0, 0, 235, 92, "#FFD972", "up", radius=22, shine=0.08), rect(10, 10, 70, 66, 16,
                                                                                    fill="#FFFFFF60"))
draw("tooltipframe", 310, 151,
     cut_out(rect(9, 9, 292, 133, 9), rect(1.5, 1.5, 307, 148, 16, fill=BRASS, stroke=INK, stroke_width=LINE)),
     rect(9, 9, 292, 133, 9, fill="none", stroke="#7A4312", stroke_width=1.5), density=0.7)
