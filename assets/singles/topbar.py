"""The bar at the top of the screen: settings, cash, coins, store."""
from kit import *

STRIPE = 48
scallops = "".join(f"M{x} 0V60C{x} 81 {x + STRIPE} 81 {x + STRIPE} 60V0Z" for x in range(0, 768, STRIPE))
awning = path(scallops, fill="#0B3A8440", transform="translate(0 4)")  # its shadow on the bar below
awning += rect(0, 0, 768, 63, fill=RED_SHADE)  # no sky between the stripes
for i in range(16):
    x, colour = i * STRIPE, (RED if i % 2 == 0 else "#FFF4DC")
    down = f"M{x} 0H{x + STRIPE}V60C{x + STRIPE} 81 {x} 81 {x} 60Z"
    awning += path(
        down, fill=fade(darker(colour, 0.22), (0.25, colour), (0.7, lighter(colour, 0.08)), darker(colour, 0.16),
                        start=(0, 0), end=(0, 80), user=True))
    awning += path(f"M{x} 60C{x} 81 {x + STRIPE} 81 {x + STRIPE} 60", fill="none",
                   stroke="#FFFFFF90" if i % 2 == 0 else "#E2B98060", stroke_width=2)
draw("hud_bg_zavi", 768, 80, awning, rect(0, 0, 768, 5, fill="#00000030"))


def gear(x, y, r):
    teeth = ""
    for i in range(8):
        teeth += group(rect(-r * 0.2, -r, r * 0.4, r * 0.5, r * 0.09), at=(x, y), turn=i * 45)
    body = teeth + circle(x, y, r * 0.74)
    return group(body, fill=INK, stroke=INK, stroke_width=4, stroke_linejoin="round") + \
        group(body, fill=fade("#FFFFFF", "#DCE8F5", start=(0, y - r), end=(0, y + r), user=True)) + \
        circle(x, y, r * 0.32, fill=NIGHT_LIGHT, stroke=INK, stroke_width=2)


for name, look in (("btmenu_zavi", "up"), ("btmenu_zavi_hit", "down")):
    draw(name, 72, 62, plate(0, 0, 72, 62, NIGHT_LIGHT, look, radius=16),
         group(gear(36, 28, 18), at=(0, 4 if look == "down" else 0)))


def counter(width, height, icon):
    """A dark field for an amount, its icon at the left end."""
    return (rect(20, 4, width - 21.5, height - 10, 22, fill=INK) +
            rect(22, 6, width - 25.5, height - 14, 20, fill=BRASS) +
            groove(25, 9, width - 31.5, height - 20, "#111C44", 17) + icon)


draw("hud_cashim", 200, 62, counter(200, 62, notes(-1, 3, 70, 54)))
draw("hud_ficha", 274, 62, counter(274, 62, chip(31, 31, 30)))
for name, look in (("btn_store_hud", "up"), ("btn_store_hud_hit", "down")):
    draw(name, 180, 64, plate(0, 0, 180, 64, ACCEPT, look, radius=18))
