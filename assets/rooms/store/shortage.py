"""The popup for a player who has run out of money."""
from kit import *
from kit.host import sun_body, sun_face, sun_rays
from rooms.store._luck import clover
from rooms.store._packs import EDGE

draw("popupsemfichacashin", 660, 640, notice(660, 640, STORE), density=0.5)
draw("timebns_store", 70, 70, rect(10, 26, 50, 38, 3, fill=CREAM, **EDGE), chip(35, 48, 13),
     rect(3, 6, 64, 22, 4, fill=INK), awning(5, 8, 60, 26, STORE, 12))
draw("timebns_leprechaun", 70, 70, clover(35, 33, 30))
draw("timebns_bonusdiario", 70, 70, chest(2, 3, 66))
draw("timebns_convidar", 70, 70, path("M6 64C6 36 50 36 50 64Z", fill=CREAM, **EDGE), circle(28, 23, 15, fill=CREAM, **EDGE),
     glyph("plus", 54, 32, 24, GOLD))
draw("balao_oferta", 540, 180,
     path("M204 6H512Q536 6 536 30V146Q536 170 512 170H204Q180 170 180 146V118L156 104L180 88V30Q180 6 204 6Z", fill=WHITE,
          stroke=SKY, stroke_width=5, stroke_linejoin="round"),
     sun_rays(78, 92, 76), sun_body(78, 92, 54), group(sun_face("beam"), at=(42, 70)))
