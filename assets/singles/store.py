"""The store: a stall of the fair, kept by the sun."""
from kit import *

W, H = 768, 824
ROOF = 200  # the stall begins that far below the top of the screen; its roof and the sky fill what is above

wall = rect(0, 0, W, H, fill=fade("#2F66C4", NIGHT, "#142250"))
for i in range(16):
    wall += rect(i * 48, 0, 47, H, fill="#FFFFFF08" if i % 2 else "#00000010") + rect(
        i * 48 + 46.5, 0, 1.5, H, fill="#00000030")
wall += rect(0, 0, W, H, fill=glow("#7FC4FFA8", (0.5, "#4F8CF050"), "#4F8CF000", centre=(190, 270), radius=420, user=True))
awning = rect(0, 20, W, 40, fill=fade("#00000070", "#00000000"))
for i in range(12):
    x, colour = i * 64, "#2F7FD6" if i % 2 == 0 else "#FFF4DC"
    awning += path(f"M{x} -46H{x + 64}V14C{x + 64} 48 {x} 48 {x} 14Z",
                   fill=fade(darker(colour, 0.2), colour, darker(colour, 0.14), start=(0, -46), end=(0, 42), user=True))
awning += rect(0, -54, W, 12, fill=BRASS) + rect(0, -55, W, 2, fill=INK)
counter = (
    rect(0, 580, W, 244, fill=fade("#C98143", "#8A4A1C", "#5A2A10")) +
    "".join(rect(i * 48 + 2, 590, 44, 214, 4, fill=RED if i % 2 == 0 else "#FFF4DC", opacity=0.92)
            for i in range(16)) + rect(0, 590, W, 40, fill=fade("#00000070", "#00000000")) +
    rect(0, 800, W, 24, fill=fade("#C98143", "#5A2A10")) +
    rect(-14, 548, W + 28, 44, fill=fade("#F3BE7C", "#C98143", "#9A5A2A"), stroke=INK, stroke_width=LINE) +
    rect(0, 553, W, 6, fill="#FFFFFF50"))
keeper = (group(sun_rays(0, 0, 85), at=(196, 270), scale=1.72) + sun_body(196, 270, 112) +
          group(sun_face("beam"), at=(196 - 36 * 1.9, 270 - 24 * 1.9 - 12), scale=1.9))
lamps = "".join(
    circle(x, y, 16, fill=glow("#FFE36A80", "#FFE36A00")) + circle(x, y, 5, fill="#FFF6C8")
    for x, y in ((x, 62 + 16 * math.sin(x / 384 * math.pi)) for x in range(24, 384, 48)))
goods = (stack(52, 562, 6, 38, RED) + stack(134, 566, 4, 38, "#2F7FD6") + chest(190, 388, 190) +
         stack(446, 566, 3, 38, "#8A4FC0") + stack(530, 564, 7, 38, "#F58220") + notes(576, 474, 124, 96, 5) +
         stack(724, 566, 5, 34, PALM) + chip(488, 548, 26))
draw("bgstore", W, H, wall, lamps, keeper, counter, goods, awning, density=0.6)

sign = (rect(214, -114, 340, 92, 26, fill=BRASS, stroke=INK, stroke_width=LINE) +
        rect(223, -105, 322, 74, 19, fill=fade(lighter(RED, 0.12), RED, RED_SHADE)) +
        star(214, -68, 27, line=LINE, turn=-12) + star(554, -68, 27, line=LINE, turn=12))
draw("bgstore_roof", W, ROOF + 1, rect(0, 0, W, ROOF, fill=fade("#6EC6F0", "#DDF3FF")),
     group(awning, sign, at=(0, ROOF)), density=0.6)
draw(
    "bgstore_floor", W, 121, rect(0, 0, W, 121, fill="#8A4A1C"),
    *(rect(x + 1, row * 40 + 2, 254, 37, 3, fill=fade("#F3BE7C", "#D99A58"))
      for row in range(3) for x in range(-85 * row, W, 256)), density=0.5)

draw("btbuy", 340, 150, plate(0, 0, 340, 150, ACCEPT, "up", radius=34, rim=10), circle(60, 70, 50, fill="#00000026"))
draw("icficha", 84, 84, stack(27, 80, 4, 24, "#2F7FD6"), stack(60, 82, 6, 22, RED), chip(38, 62, 21, "#F58220"))
draw("iccashim", 92, 74, notes(0, 0, 92, 74, 5))

# --- the sibling app's advertisement ------------------------------------------------------------------------------------
burst = "".join(
    polygon([(310, 190), (310 + 700 * math.cos(a),
                          190 + 700 * math.sin(a)), (310 + 700 * math.cos(a + 0.13),
                                                     190 + 700 * math.sin(a + 0.13))], fill="#FFFFFF18")
    for a in (i * math.tau / 24 for i in range(24)))
frame = rect(12, 12, 596, 690, 28)
draw(
    "bg_ad", 620, 720, rect(1.5, 1.5, 617, 711, 36, fill=BRASS, stroke=INK, stroke_width=LINE),
    rect(10, 10, 600, 694, 30, fill="#7A4312"),
    inside(
        frame, rect(0, 0, 620, 720, fill=fade("#3FA9F5", "#2F66C4", NIGHT)), burst,
        circle(310, 190, 250, fill=glow("#FFFFFFB0", "#FFFFFF00")),
        *(ball(x, y, r, BALLS[c], WHITE, 0.6) + letters(n, r * 0.78, x, y + r * 0.28, face="round", fill=INK)
          for x, y, r, c, n in ((120, 250, 58, "green", "12"), (500, 250, 58, "orange", "27"),
                                (200, 300, 46, "purple", "69"), (424, 300, 46, "yellow", "54"))),
        rect(40, 360, 540, 186, 24, fill="#0A1030A0")), ball(310, 186, 118, BALLS["blue"], WHITE, 0.68, line=LINE),
    star(310, 188, 76, line=LINE), star(438, 92, 34, line=LINE, turn=14), star(176, 100, 26, line=LINE, turn=-16),
    star(456, 172, 18, line=2.4), density=0.6)
draw("ad_textlight", 240, 48, ellipse(120, 24, 118, 22, fill=glow("#FFFFFFB0", (0.5, "#FFFFFF50"), "#FFFFFF00")))
for name, look in (("ad_bt", "up"), ("ad_bt_hit", "down")):
    draw(name, 300, 112, plate(0, 0, 300, 112, ACCEPT, look, radius=32, rim=9))
x_mark = "M14 14L28 28M28 14L14 28"
draw("ad_btx", 42, 42, sphere(21, 21, 20, RED, 2.4),
     path(x_mark, stroke=WHITE, stroke_width=5.5, stroke_linecap="round", fill="none"))
draw("ad_shine", 48, 48, circle(24, 24, 15, fill=glow("#FFFFFFB0", "#FFFFFF00")), twinkle(24, 24, 24))
