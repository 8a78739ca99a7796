"""The store's own page."""
from kit import *
from rooms.store._packs import EDGE

draw("store_bg_canvas", 1022, 1366, stall(1022, 1366, STORE, roof=0, light=(511, 720)), planks(0, 1236, 1022, 130, 44),
     rect(0, 1236, 1022, 130, fill="#2A140670"), rect(0, 1228, 1022, 10, fill=BRASS), awning(0, 182, 1022, 72, STORE, 80), density=0.5)
draw("store_tabs", 16, 192, rect(0, 0, 16, 192, fill=fade(NIGHT_DEEP, (0.4, NIGHT), NIGHT_LIGHT)), rect(0, 186, 16, 6, fill=BRASS))
draw("giraesperaanim_sk", 160, 160, *(group(circle(80, 18, 6 + i * 0.7, fill=clear(GOLD, 0.15 + i * 0.077)), turn=i * 30, about=(80, 80))
                                      for i in range(12)))
draw("googleplay_card_store", 264, 96, plate(0, 0, 264, 96, CALM_BLUE),
     group(rect(-32, -22, 64, 44, 7, fill=CREAM, **EDGE), rect(-16, -21, 9, 42, fill=RED), rect(-31, -5, 62, 9, fill=RED),
           star(-11, 0, 13, line=2), at=(52, 45), turn=-8))
draw("oferta_dia", 500, 120, poster(0, 0, 500, 120, STORE, light=0.18))
