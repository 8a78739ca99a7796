"""The store of the VIP club."""
from kit import *

draw("vipstore_bg", 1022, 1366, stall(1022, 1366, VIP, roof=0, light=(511, 440)), awning(0, 182, 1022, 72, VIP, 80), density=0.5)
draw("vipstore_top", 16, 116, rect(0, 0, 16, 116, fill=fade("#FFFFFF30", (0.5, "#FFFFFF00"), "#00000030")), rect(0, 110, 16, 6, fill=BRASS))
for name, look, down in (("bt_vipstore1", "up", 0), ("bt_vipstore2", "down", 4)):
    draw(name, 310, 220, plate(0, 0, 310, 220, ACCEPT, look, radius=28, shine=0), sheet(16, 16 + down, 278, 124))
draw("vipstore_line", 980, 106, sheet(0, 0, 980, 106, 22, "#DCD3EC"), density=0.5)
draw("vipstore_level", 980, 106, rect(0, 0, 980, 106, 24, fill=BRASS), sheet(6, 6, 968, 96, 19, "#FFF3C4"), density=0.5)
