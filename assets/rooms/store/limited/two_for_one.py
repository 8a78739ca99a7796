"""The page of two for one."""
from kit import *

draw("2x1_screen_bg", 1022, 1366, stall(1022, 1366, STORE, roof=0, light=(330, 800)), rays(330, 820, 800, colour=GOLD, strength=0.2),
     planks(0, 1276, 1022, 90, 45), rect(0, 1268, 1022, 10, fill=BRASS), bunting(0, 511, 150, 22), bunting(511, 1022, 150, 22),
     awning(0, 60, 1022, 100, STORE, 80), rect(0, 0, 1022, 60, fill=NIGHT_DEEP), density=0.5)
draw("2x1_plate", 382, 230, panel(0, 0, 382, 230, radius=26))
draw("2x1_buyers_display", 319, 75, sheet(0, 0, 319, 74))
