"""Where the balls lie: two trays, the socket of the large ball, the tube of the extra balls."""
from kit import *


def dimple(x, y, r=22.5):
    """An empty place in a tray."""
    return (circle(x, y, r, fill=fade("#0C1638", "#1B2E68")) +
            circle(x, y, r, fill="none", stroke=fade("#00000070", (0.5, "#00000000"), "#7FA0F055"), stroke_width=2))


# the left tray; its right end runs behind the socket, the right tray is its mirror image
def tray_shape(inset, radius, lip=0):
    """Ends in shoulders that tuck in under the socket."""
    top, low, left = 3 + inset, 167 - inset - lip, 3 + inset
    return (
        f"M{left + radius} {top}H{320 - inset * 0.4}Q{340 - inset * 0.4} {top} {345 - inset * 0.4} {18 + inset}L350 40V126"
        f"L{345 - inset * 0.4} {148 - inset - lip}Q{340 - inset * 0.4} {low} {320 - inset * 0.4} {low}H{left + radius}"
        f"A{radius} {radius} 0 0 1 {left} {low - radius}V{top + radius}A{radius} {radius} 0 0 1 {left + radius} {top}Z")


tray = path(tray_shape(-1.5, 29), fill=INK) + path(tray_shape(1, 27, 2), fill=BRASS)
tray += path(tray_shape(5.5, 23, 0.5), fill="#7A4312")
tray += path(tray_shape(7, 21.5, 0.5), fill=fade("#1A2C66", (0.25, NIGHT), "#2A4690"))
for row in range(3):
    for place in range(6):
        tray += dimple(36 + 48 * place, 38 + 48 * row)
draw("contnormball", 350, 170, tray)

# the socket: a red ring with lamps between golden rims, so that the sun in it stands out
ring = circle(79, 79, 78, fill=INK) + circle(79, 79, 75.5, fill=BRASS)
ring += circle(79, 79, 73, fill="#5E0B12") + circle(79, 79, 72, fill=fade("#8E1018", (0.5, RED_SHADE), RED))
ring += circle(79, 79, 66.5, fill=BRASS) + circle(79, 79, 64.5, fill="#7A4312") + circle(79, 79, 63, fill=glow("#2A4690", (0.7, NIGHT), "#0C1638"))
for i in range(20):
    a = math.radians(i * 18)
    x, y = 79 + 69.3 * math.cos(a), 79 + 69.3 * math.sin(a)
    ring += circle(x, y, 3.6, fill="#FF9A3C90") + circle(x, y, 2.6, fill="#FFFFFF" if i % 2 else "#FFE27A")
draw("contshowtball", 158, 158, ring)


def tube(x, y, width, height):
    r = width / 2
    return f"M{x} {y + r}A{r} {r} 0 0 1 {x + width} {y + r}V{y + height}H{x}Z"


# the balls stand 2 units left of its middle
glass = path(tube(2.5, 3, 64, 305), fill=INK)
glass += path(tube(5, 5.5, 59, 302), fill=fade("#DDF3FF", (0.2, "#8FCDF2"), (0.8, "#4C8FD0"), "#BFE4FA", start=(0, 0),
                                               end=(1, 0)))
glass += path(tube(9, 9.5, 51, 298), fill=fade("#12224F", (0.3, "#23407F"), (0.7, "#23407F"), "#152757", start=(0, 0),
                                               end=(1, 0)))
glass += rect(13, 40, 6, 226, 3, fill=fade("#FFFFFF90", "#FFFFFF20")) + rect(52, 60, 3, 190, 1.5, fill="#FFFFFF30")
glass += rect(1.5, 299.5, 68, 13, 5, fill=BRASS, stroke=INK, stroke_width=LINE)
draw("contextras1", 72, 314, glass)
rim = tube(6.5, 8, 62, 314)
draw(
    "contextras2", 78, 326,
    *(path(rim, fill="none", stroke=colour, stroke_width=width)
      for colour, width in (("#FFF3A048", 13), ("#FFE36A90", 8), ("#FFFFFF", 3))), density=0.5)

# places of balls to come
draw("contextraball", 46, 46,
     circle(23, 23, 20.5, fill="#FFFFFF1C", stroke="#FFFFFF8C", stroke_width=2.5, stroke_dasharray="6.2 4.5"))
for name, colour in BALLS.items():
    tone = "#8FA0B4" if name == "black" else colour
    draw(f"color{name}", 46, 46,
         circle(23, 23, 21, fill=glow(clear(lighter(tone, 0.2), 0.95), clear(darker(tone, 0.2), 0.9))),
         circle(23, 23, 20.5, fill="none", stroke=lighter(tone, 0.45), stroke_width=2.5))
draw("contfreeball", 40, 40, star(20, 21, 19.5, line=2))

# one more ball will come here
for name, face, edge in (("plusball", fade("#FFF0A0", GOLD,
                                           GOLD_SHADE), "#7A4312"), ("plusoff", "#3A57A2", "#0C163800")):
    bars = "M18.5 10h9v8.5h8.5v9h-8.5v8.5h-9v-8.5H10v-9h8.5Z"
    draw(name, 46, 46,
         circle(23, 23, 22, fill=glow("#FFE27A90", "#FFE27A00")) if name == "plusball" else "",
         path(bars, fill=edge, stroke=edge, stroke_width=6, stroke_linejoin="round"),
         path(bars, fill=face, stroke=face if name == "plusoff" else GOLD, stroke_width=2, stroke_linejoin="round"))
