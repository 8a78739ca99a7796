"""The settings panel: its boards and sign, its buttons, and the menu button that opens it."""
from kit import *

WIDE, INNER = 605, 587
POST = (rect(INNER - 10, -10, 10, 400, fill=fade("#7A431200", "#7A431240", end=(1, 0))) +
        rect(INNER, -10, 18, 400, fill=INK) +
        rect(INNER + 2, -10, 13, 400, fill=fade("#FFE9A8", GOLD, "#A8611A", end=(1, 0))))

seams = (rect(x, -10, 2, 60, fill="#C9814330") for x in range(83, INNER - 20, 84))
draw("menu-baserepeat", WIDE, 40, rect(0, -10, INNER, 60, fill=CREAM), *seams, POST)
draw("menu-basetop", WIDE, 190, inside(rect(0, 0, INNER, 190), boards(0, 0, INNER, 120),
                                        awning(0, 116, INNER, 42, PEOPLE, 45)),
     inside(rect(INNER, 0, 18, 190), POST))


def relief(width):
    """What makes a plate of a flat face: rim, light and outline."""
    edge = rect(1.5, 1.5, width - 3, 147, 15)
    return (inside(edge, cut_out(rect(0, -20, width, 160, 15), rect(0, 100, width, 50, fill="#5A2A1070"))) +
            rect(4, 4, width - 8, 135, 13, fill="none", stroke=fade("#FFFFFFC0", (0.4, "#FFFFFF30"), "#FFFFFF18"),
                 stroke_width=2) + rect(12, 9, width - 24, 12, 6, fill=fade("#FFFFFF90", "#FFFFFF18")) +
            edge.replace("/>", f' fill="none" stroke="{INK}" stroke-width="3.4"/>'))


for name, sunk in (("menu-btn1idle", 0), ("menu-btn1hit", 5)):
    draw(name, 220, 160, rect(10, 142, 200, 13, 6, fill="#8A521270", filter=blur(2)),
         group(rect(2, 2, 216, 146, 15, fill=fade("#FEC99D", "#FEB77C", end=(1, 0.3))), relief(220), at=(0, sunk)))

# The wide faces are drawn while the game runs.
outline = rect(1.5, 1.5, 451, 147, 15)
draw("menu_bt_top", 454, 150, relief(454))
draw("menu_bt_bot", 454, 20, rect(10, 2, 434, 13, 6, fill="#8A521270", filter=blur(2)))
for i in range(10):
    left, strength = -90 + i * 62, math.sin((i + 0.5) * math.pi / 10)
    draw(f"menu-btn2active{i + 1:04}", 454, 150,
         inside(outline, polygon([(left + 50, 0), (left + 130, 0), (left + 80, 150), (left, 150)], fill="#FFFFFF58")),
         rect(5, 5, 444, 140, 13, fill="none", stroke=clear("#FFF6A0", strength), stroke_width=7), density=0.25)

for look, name in zip(LOOKS, ("menu-exitidle", "menu-exithit")):
    draw(name, 440, 100, plate(0, 0, 440, 100, PLAY_RED, look, radius=24, shine=0.1))


def menu_button(colour, bars=1.0):
    sign_ = glyph("menu", 45, 37, 40 * bars) if bars > 0.1 else ""
    return plate(4, 2, 82, 76, colour, radius=20) + sign_


draw("hudtop-menu", 90, 80, menu_button(CALM_BLUE))
for i in range(10):
    draw(f"hudtop-menuon_{i + 1:04}", 90, 80, menu_button(mix(CALM_BLUE, "#EC3F9E", min(1, i / 6)), 1 - i / 5))

for look, name in zip(LOOKS, ("menu-fullon", "menu-fulloff")):
    corners = "M42 30V20H54M71 20H83V30M83 44V54H71M54 54H42V44"
    draw(name, 125, 80, plate(0, 0, 125, 80, CALM_BLUE, look),
         stroke(corners, WHITE, 6))
draw("menu-back", 38, 66, glyph("left", 20, 33, 54))
draw("menu-btn_supportarrow", 36, 56, glyph("right", 16, 28, 50, edge="#007552"))
