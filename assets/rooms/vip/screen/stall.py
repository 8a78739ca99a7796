"""The stall of the VIP club: its header, the shelf with the packages, and the track of the levels."""
from rooms.vip._club import *

W = 1022
SHELF = "#2A1A66"

# The header lies over the colour of the player's level.
stripes = "".join(rect(x, 0, 73, 125, fill="#FFFFFF1C") for x in range(0, W, 146))
draw("vip_topbg", W, 125, stripes, rect(0, 0, W, 125, fill=fade("#FFFFFF38", (0.4, "#FFFFFF00"), "#0A103050")),
     rect(0, 113, W, 12, fill=BRASS), *(lamp(x, 119, 4) for x in range(36, W, 73)), density=0.5)

draw("vip_bgprizes", W, 633, boards(0, 0, W, 633, mix(NIGHT, VIP, 0.5)), rect(0, 0, W, 26, fill=fade("#0A103090", "#0A103000")),
     groove(690, 18, 190, 60, DUSK, 30), rect(85, 84, W - 170, 488, fill=SHELF),
     *(star(x, y, 20, turn=x) for x in (42, W - 42) for y in (200, 328, 456)),
     rect(0, 570, W, 63, fill=fade(darker(WOOD, 0.35), "#4A220D")), rect(0, 568, W, 8, fill=BRASS),
     rect(0, 629, W, 4, fill=BRASS), density=0.5)
for name, side in (("vip_prizemask2", 1), ("vip_prizemask1", -1)):
    post = rect(0, 0, 30, 484, fill=fade("#FFE9A8", GOLD_SHADE, "#A8611A", end=(1, 0)), stroke=INK, stroke_width=2)
    shade = rect(30, 0, 30, 484, fill=fade("#0A1030A0", "#0A103000", end=(1, 0)))
    draw(name, 60, 484, group(shade, post, at=(30 - 30 * side, 0), scale=(side, 1)), density=0.5)

# packages
draw("bt_prize", 206, 232, plate(0, 0, 206, 232, CREAM_SHADE, radius=22, rim=8, shine=0),
     rect(7, 30, 192, 188, 16, fill=glow(WHITE, CREAM, radius=0.7)))
for number, tone in enumerate(TONES, 1):
    draw(f"bt_prize_color{number}", 206, 60,
         inside(rect(3, 3, 200, 120, 20), rect(0, 0, 206, 57, fill=fade(lighter(tone, 0.2), tone, darker(tone, 0.15))),
                rect(0, 56, 206, 4, fill=BRASS)))
draw("vip_chips", 110, 66, stack(26, 62, 4, 22, PEOPLE), stack(84, 62, 3, 22, PALM), stack(55, 65, 6, 22, RED))

# the track
stars = random.Random(4)
draw("vip_bg1", W, 640, rect(0, 0, W, 640, fill=fade("#3B2486", (0.4, SHELF), (0.85, DUSK), DUSK)),
     rays(W / 2, 160, 560, strength=0.09),
     *(twinkle(stars.uniform(0, W), stars.uniform(10, 230), stars.uniform(4, 10), "#FFFFFF70") for _ in range(26)),
     rect(0, 0, W, 90, fill=fade(DUSK, clear(DUSK, 0))), density=0.4)  # without the shop above it, no edge shows
for name, ends in (("vip_bgmask2", (DUSK, clear(DUSK, 0))), ("vip_bgmask1", (clear(DUSK, 0), DUSK))):
    draw(name, 120, 640, rect(0, 0, 120, 640, fill=fade(*ends, end=(1, 0))), density=0.4)
draw("vip_bar1", 40, 26, rect(0, 0, 40, 26, fill=INK), rect(0, 3, 40, 20, fill=fade("#4A3C9A", "#7A6CC8")))
draw("vip_bar2", 40, 26, rect(0, 0, 40, 26, fill=INK), rect(0, 3, 40, 20, fill=BRASS))
draw("start_point", 70, 70, sphere(35, 35, 34, VIP), star(35, 36, 24, line=2))
draw("check_point1", 64, 64, circle(32, 32, 30, fill=BRASS, stroke=INK, stroke_width=LINE), circle(32, 32, 22, fill=DUSK))
draw("check_point2", 64, 64, sphere(32, 32, 31.5, GOLD))
for name, colour in zip(("vip_photo", *(f"vip_photo_{jewel}" for jewel in JEWELS)), (GOLD, *(gem[0] for gem in GEMS))):
    pin = path("M52 114L36 97A50 50 0 1 1 68 97Z", fill=fade(lighter(colour, 0.5), colour, darker(colour, 0.25)),
               stroke=INK, stroke_width=LINE, stroke_linejoin="round")
    draw(name, 104, 116, cut_out(circle(52, 52, 40), pin), circle(52, 52, 40, fill="none", stroke=INK, stroke_width=2))
draw("vip_rays", 360, 360, rays(180, 180, 180, 16, "#FFE27A", 0.55), circle(180, 180, 100, fill=glow("#FFF3C0A0", "#FFF3C000")),
     density=0.5)


# the cards under it
def card(tone):
    return poster(0, 0, 366, 250, darker(tone, 0.15), rect(0, 0, 366, 70, fill=fade(lighter(tone, 0.15), tone)),
                  rect(0, 69, 366, 3, fill=BRASS), light=0.5)


draw("vip_card1", 366, 250, poster(0, 0, 366, 250, NIGHT_LIGHT, seal(74, 90, 54)), plate(38, 164, 290, 68, ACCEPT))
for number, (jewel, tone) in enumerate(zip(JEWELS, TONES[1:]), 2):
    draw(f"vip_card{number}", 366, 250, card(tone), density=0.7)
    draw(f"bt_card_{jewel}", 56, 56, knob(56, "plus", tone, round_=True))
draw("vip_card_expired", 366, 250, card(TONES[0]), density=0.7)
draw("bt_card_expired", 56, 56, knob(56, "plus", TONES[0], round_=True))
