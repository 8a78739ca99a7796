"""The cards of missions, tournaments, rounds and jackpots, and their pieces."""
from kit import *
from rooms.live._posters import *

draw("live_heading", 768, 100, bunting(-10, 250, 22, 20, 6), bunting(518, 778, 22, 20, 6), shadow(384, 80, 170, 14, 0.3),
     sign(244, 4, 280, 74, NIGHT_LIGHT))

# --- the day's missions: three notes pinned to a green board
card("feature_mission_ropes", MISSIONS, light=0.5)
TILE = rect(0, 0, 228, 211, 16)
draw("feature_mission_card", 228, 214, sheet(0, 0, 228, 214))
draw("feature_mission_collected", 228, 214, sheet(0, 0, 228, 214, colour="#FFDD66"))
for letter, colour in zip("ABC", (VIP, NIGHT_LIGHT, "#177FA3")):
    draw(f"feature_mission_header_{letter}", 228, 50, inside(TILE, rect(0, 0, 228, 50, fill=fade(colour, darker(colour, 0.3)))))
    draw(f"feature_mission_done_{letter}", 228, 214, sheet(0, 0, 228, 214, colour=colour), inside(TILE, rays(114, 130, 190, strength=0.5)))

# --- the marathon: a kart takes the flag
card("feature_maratona_bg", PEOPLE, group(chequers(0, 0, 6, 4, 22), rect(0, 0, 132, 88, fill="none", **EDGE),
                                          rect(-9, -8, 10, 190, 5, fill=GOLD, **EDGE), at=(62, 44), turn=-8),
     shadow(130, 236, 104, 10, 0.5), group(kart(paint=RED), kart_cover(RED), at=(18, 100), scale=0.72))
draw("feature_marathon_slot", 490, 100, groove(0, 0, 490, 100, radius=20))

# --- the promo; its own picture comes to lie in the frame
card("feature_promo_bg", "#17958A", rect(35, 61, 308, 132, 8, fill=BRASS, **EDGE), rect(40, 66, 298, 122, fill=fade(SKY, SKY_PALE)),
     inside(rect(40, 66, 298, 122), rays(189, 127, 200, strength=0.6), star(189, 130, 52, line=LINE)), light=0.25)
draw("task_open", 376, 70, sheet(0, 0, 376, 70, 12))
draw("task_complete", 376, 70, sheet(0, 0, 376, 70, 12, "#C4F0A0"))
draw("promo_check", 60, 56, circle(30, 28, 25, fill=PALM, **EDGE), glyph("check", 30, 29, 28, edge=None))

# --- tournaments and prize rounds, and the schedule that slides over them
TAB = rect(682, 0, 90, 300, fill="#0A103060")
card("feature_tourney_bg", TOURNEYS, TAB, light=0.18)
card("feature_megatreasure_bg1", "#5B3FB0", TAB, stack(46, 290, 3, 26, RED), stack(250, 292, 2, 26, PEOPLE), sparkles((46, 56, 14), (254, 76, 10)))
card("feature_schedule_bg", NIGHT_LIGHT, rect(0, 0, 768, 300, fill=fade(NIGHT, NIGHT_DEEP)), TAB)
draw("feature_list_band", 326, 48, rect(0, 0, 326, 48, 14, fill="#FFFFFF1C"))
draw("feature_tourney_mais", 60, 60, knob(60, "plus", round_=True))
draw("feature_tourney_x", 60, 60, knob(60, "close", PLAY_RED, round_=True))
draw("rodadasuper_icon_sk", 240, 240, chest(16, 20, 208), sparkles((40, 40, 16), (206, 62, 12)))
draw("megatreasure_icon_sk", 260, 250, chest(14, 6, 232), gem(2, 46, 214, 32), gem(3, 216, 216, 30), gem(1, 132, 58, 34),
     sparkles((30, 36, 18), (232, 48, 14)))

card("feature_jackpot_bg", "#C02A86", light=0.5)
