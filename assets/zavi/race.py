"""What stands over the race: emblem, choice of karts, clock, small map, the tyre slot with GO."""
from kit import *

# --- the emblem ---------------------------------------------------------------------------------------------------------
shield = "M46 96Q40 66 74 62L486 38Q520 36 520 68L530 214Q530 244 500 246L96 268Q62 270 58 240Z"
draw(
    "logo_kart_full", 560, 300,
    path("M4 120L90 104L84 250L10 262L38 192Z", fill=fade("#F0553A", RED_SHADE), stroke=INK, stroke_width=LINE,
         stroke_linejoin="round"),
    path("M556 90L470 96L478 236L550 228L524 158Z", fill=fade("#F0553A", RED_SHADE), stroke=INK, stroke_width=LINE,
         stroke_linejoin="round"), path(shield, fill=INK, stroke=INK, stroke_width=10, stroke_linejoin="round"),
    path(shield, fill=BRASS),
    inside(
        path(shield),
        group(
            rect(40, 40, 500, 240, fill=fade("#2F7FD6", NIGHT)),
            *(polygon([(288, 150), (288 + 500 * math.cos(a), 150 + 500 * math.sin(a)),
                       (288 + 500 * math.cos(a + 0.16), 150 + 500 * math.sin(a + 0.16))], fill="#FFFFFF1C")
              for a in (i * 0.32 for i in range(20))))),
    path(shield, fill="none", stroke=BRASS, stroke_width=12, stroke_linejoin="round"),
    group(kart(angle=20), kart_cover(RED), at=(240, 2), scale=0.83, turn=-4),
    group(title("KART", 104, 150, 0, colours=("#FFFFFF", "#FFF3B0", GOLD), width=17), at=(10, 176), turn=-4),
    group(title("CROSS", 112, 340, 0, colours=("#FFE27A", "#FF9A2E", RED), width=18), at=(0, 262), turn=-4),
    density=0.75)

draw(
    "sZaviBonus", 420, 300, rect(0, 0, 420, 130, fill=fade("#2C9BEA", "#CDEEFF")),
    rect(0, 128, 420, 50, fill=fade("#2BA6D8", "#7FDDE6")), rect(0, 176, 420, 30, fill="#F6D58A"),
    palm(380, 192, 110, -0.2, 5), palm(30, 192, 90, 0.2, 3), rect(0, 204, 420, 96, fill=fade("#79828F", "#4A525D")),
    chequers(340, 204, 3, 6, 16, 16, lean=0.17), shadow(210, 272, 140, 14, 0.6),
    group(kart(angle=20), kart_cover(RED), at=(56, 94), turn=-5, about=(68, 153)),
    title("KART CROSS", 58, 210, 70, width=10), density=0.4)

# --- the choice ---------------------------------------------------------------------------------------------------------
draw(
    "flag_kart", 620, 110, inside(rect(3, 8, 614, 92, 18), chequers(3, 8, 29, 5, 614 / 29)),
    rect(1.5, 6.5, 617, 95, 20, fill="none", stroke=INK, stroke_width=LINE),
    path("M40 3H580L566 54L580 105H40L54 54Z", fill=fade("#F0553A", RED, RED_SHADE), stroke=INK, stroke_width=LINE,
         stroke_linejoin="round"), path("M52 12H568L560 30H60Z", fill="#FFFFFF30"), density=0.75)
draw("board_escolher", 236, 340, panel(0, 0, 236, 340, radius=22), ellipse(118, 122, 92, 16, fill="#00000040"),
     rect(20, 150, 196, 2, fill="#FFFFFF30"), density=0.7)
draw("sign_vip", 90, 60, plate(0, 0, 90, 60, "#8A4FC0", radius=18), title("VIP", 36, 45, 39), density=0.7)
draw("hud_up_fichas", 44, 44, chip(22, 22, 22))
draw("cashin_kart", 54, 42, notes(0, 0, 54, 42, 3))
draw(
    "fichas_group", 70, 54,
    *(chip(x, y, 15, c) for x, y, c in ((18, 22, "#2F7FD6"), (50, 20, PALM), (34, 16, "#8A4FC0"), (16, 37, RED),
                                        (52, 38, "#F58220"), (34, 38, RED))))

# --- clock and map ------------------------------------------------------------------------------------------------------
draw("hud_up_display", 172, 96, rect(1.5, 1.5, 169, 93, 18, fill=BRASS, stroke=INK, stroke_width=LINE),
     groove(7, 7, 158, 81, "#0E1838", 14))
watch = circle(24, 33, 20, fill=fade("#F7F9FB", "#B9C7D6"), stroke=INK, stroke_width=LINE)
draw("cronometro_kart", 48, 56, rect(19, 3, 10, 9, 3, fill=RED, stroke=INK, stroke_width=2),
     rect(36, 10, 9, 7, 2, fill=RED, stroke=INK, stroke_width=2, transform="rotate(45 40 13)"), watch,
     circle(24, 33, 14, fill=WHITE), path("M24 33V19.5A13.500 13.500 0 0 1 36.500 38Z", fill="#FF8A5C"),
     path("M24 33V22M24 33L31 37", stroke=INK, stroke_width=2.6, stroke_linecap="round", fill="none"),
     circle(24, 33, 2.4, fill=INK))
stops = (8, 89, 176, 254, 348)
draw("path_mapinha", 384, 40, path(f"M{stops[0]} 22H364", stroke=INK, stroke_width=17, stroke_linecap="round"),
     path(f"M{stops[0]} 22H364", stroke="#5B6470", stroke_width=11, stroke_linecap="round"),
     path(f"M{stops[0]} 22H364", stroke="#FFF4DC", stroke_width=2.2, stroke_dasharray="9 8"),
     *(circle(x, 22, 7, fill="#2C333D", stroke=INK, stroke_width=2) for x in stops),
     group(rect(0, 0, 3, 30, fill="#F4F7FA", stroke=INK, stroke_width=1.2), chequers(3, 1, 4, 3, 4.6), at=(364, 3)))
draw(
    "capacete_mapinha", 40, 40,
    circle(20, 20, 17.5, fill=glow("#FF8A6A", (0.5, RED), RED_SHADE, focus=(0.32, 0.25)), stroke=INK,
           stroke_width=LINE),
    path("M17 15L37 13Q39 20 37 26L18 27Q13 21 17 15Z", fill=fade("#DDF6FF", "#6EC6F0", "#2F7FD6"), stroke=INK,
         stroke_width=2.4, stroke_linejoin="round"),
    path("M8 14Q12 7 20 6", stroke="#FFFFFFB0", stroke_width=3, stroke_linecap="round", fill="none"))
for name, colour in (("greendot_mapinha", PALM), ("reddot_mapinha", RED)):
    draw(name, 22, 22, sphere(11, 11, 10.5, colour, 2), gloss(11, 11, 10))

# --- the tyre slot ------------------------------------------------------------------------------------------------------
# five windows of 92 x 110 from (24, 26) on, 98 apart; GO stands right of them
windows = ""
for i in range(5):
    x = 24 + i * 98
    windows += rect(x - 3, 23, 98, 116, 10, fill="#0C1638") + rect(x, 26, 92, 110, 7, fill=fade(
        "#AEBBCB", "#F4F7FA", "#AEBBCB"))
    windows += rect(x, 148, 92, 18, 6, fill="#0E1838", stroke="#00000060", stroke_width=1.5)
draw("hud_go", 750, 190, rect(1.5, 1.5, 747, 187, 28, fill=BRASS, stroke=INK, stroke_width=LINE),
     rect(9, 9, 732, 170, 22, fill="#7A4312"),
     rect(10.500, 10.500, 729, 167, 21, fill=fade(lighter(NIGHT, 0.12), NIGHT, darker(NIGHT, 0.2))), windows,
     density=0.75)
for look, name in zip(LOOKS, ("botao_go_idle", "botao_go_press", "botao_go_off")):
    draw(name, 210, 150, plate(0, 0, 210, 150, ACCEPT, look, radius=40, rim=11), density=0.75)


def tyre(x, y, r):
    text = circle(x, y, r, fill="#2C333D", stroke=INK, stroke_width=LINE)
    for i in range(16):
        a = i * math.tau / 16
        text += path(
            f"M{x + math.cos(a) * r * 0.80:.1f} {y + math.sin(a) * r * 0.80:.1f}L{x + math.cos(a + 0.08) * r * 0.95:.1f} {y + math.sin(a + 0.08) * r * 0.95:.1f}",
            stroke="#6B7888", stroke_width=3.2, fill="none")
    text += circle(x, y, r * 0.58, fill=fade("#FFFFFF", "#A9B6C4"), stroke=INK, stroke_width=2.6) + star(x, y, r * 0.44)
    return text + path(
        f"M{x - r * 0.66:.1f} {y - r * 0.52:.1f}A{r * 0.84:.1f} {r * 0.84:.1f} 0 0 1 {x:.1f} {y - r * 0.84:.1f}",
        stroke="#FFFFFF60", stroke_width=4, fill="none", stroke_linecap="round")


def cross(x, y, r):
    d = f"M{x - r} {y - r}L{x + r} {y + r}M{x + r} {y - r}L{x - r} {y + r}"
    ends = {"fill": "none", "stroke_linecap": "round"}
    return path(d, stroke=INK, stroke_width=25, **ends) + path(d, stroke=RED, stroke_width=19, **ends) + path(
        d, stroke="#FF8A6A", stroke_width=6, **ends)


def falling(shape):
    """Several pale copies one below the other read as speed."""
    return "".join(
        group(shape, at=(0, move), opacity=opacity)
        for move, opacity in ((-30, 0.14), (-20, 0.2), (-10, 0.28), (10, 0.28), (0, 0.5)))


for name, shape in (("pneu", tyre(46, 55, 40)), ("x", cross(46, 55, 24))):
    draw(f"{name}_stop_go", 92, 110, shape)
    draw(f"{name}_move_go", 92, 110, inside(rect(0, 0, 92, 110), falling(shape)))
for name, colour in (("slot_1", "#3FA9FF"), ("slot_2", "#FFD23A")):
    draw(name, 92, 18, rect(0, 0, 92, 18, 8, fill=clear(colour, 0.35)),
         rect(3, 3, 86, 12, 6, fill=fade(lighter(colour, 0.7), colour)), rect(8, 5, 76, 3, 1.5, fill="#FFFFFFC0"))
