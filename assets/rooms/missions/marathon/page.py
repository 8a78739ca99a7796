"""The marathon's screen: its stall, the rows of the ranking, and the bar of the player's team."""
from kit import *

EDGE = pen()


def flag(x, y, way):
    """A racing flag on its pole, which leans outwards."""
    cloth = chequers(0, 0, 5, 4, 17) + rect(0, 0, 85, 68, fill="none", **EDGE)
    return group(group(rect(-7, -8, 7, 230, 3, fill=BRASS, **EDGE), cloth, circle(-3.5, -12, 8, fill=GOLD, **EDGE), turn=5),
                 at=(x, y), scale=(way, 1))


draw("bg_marathon", 1024, 1366, stall(1024, 1366, MISSIONS, 150, (512, 480)), flag(928, 330, 1), flag(96, 330, -1), density=0.5)
draw("marathon_sign", 560, 108, sign(32, 0, 496, 108, darker(MISSIONS, 0.12)))
draw("marathon_box", 744, 280, panel(0, 0, 744, 280), density=0.5)

for place, metal in enumerate((GOLD, "#C9D4E0", "#D98A45"), 1):
    board = rect(1.5, 1.5, 321, 165, 18)
    draw(f"marathon_podium{place}", 324, 168,
         inside(board, rect(0, 0, 324, 168, fill=fade(WHITE, CREAM)), rect(0, 108, 324, 60, fill=NIGHT_DEEP)),
         rect(5, 5, 314, 158, 15, fill="none", stroke=fade(lighter(metal, 0.4), darker(metal, 0.15)), stroke_width=6),
         board.replace("/>", f' fill="none" stroke="{INK}" stroke-width="3"/>'),
         circle(58, 58, 40, fill=clear(metal, 0.3)),
         circle(35, 135, 22, fill=fade(lighter(metal, 0.4), metal), **EDGE), letters(str(place), 32, 35, 146, face="round", fill=INK))
draw("marathon_row", 412, 62, rect(1, 1, 410, 60, 12, fill=fade("#101B42", "#264D9E", end=(1, 0)), stroke="#0A1030", stroke_width=2))
draw("marathon_myrow", 412, 62, rect(1, 1, 410, 60, 12, fill=fade("#FFA94F", "#E36A10", end=(1, 0)), stroke=SAND, stroke_width=2))

draw("bg_team", 1024, 220, planks(0, 0, 1024, 220, 176, 1100), rect(0, 0, 1024, 220, fill="#FFF0D060"), rect(0, 0, 1024, 12, fill=BRASS),
     rect(0, 12, 1024, 14, fill=fade("#5A2A1070", "#5A2A1000")), density=0.5)
draw("nameframe", 290, 75, rect(1.5, 1.5, 287, 72, 16, fill=fade("#DCE8F5", (0.2, WHITE), WHITE), **EDGE))
draw("pictureframe", 84, 84, circle(42, 42, 40.5, fill=BRASS, **EDGE), circle(42, 42, 36, fill="#4F1B04"))
draw("bt_add", 48, 48, glyph("plus", 24, 24, 42))
draw("bt_remove", 36, 36, circle(18, 18, 16, fill=PLAY_RED, **EDGE), glyph("close", 18, 18, 17, edge=None))
draw("picturewaiting", 74, 74, circle(37, 37, 37, fill="#142250A0"),
     path("M24 18H50Q50 31 39 37Q50 43 50 56H24Q24 43 35 37Q24 31 24 18Z", fill=WHITE, **EDGE),
     path("M29 53Q37 40 45 53Z", fill=GOLD_SHADE))
draw("leavetext", 240, 48, path("M12 8H18L26 1L34 8H228Q238 8 238 18V36Q238 46 228 46H12Q2 46 2 36V18Q2 8 12 8Z", fill=WOOD_DEEP))
draw("inveteframe", 744, 105, sheet(0, 0, 744, 105, 20))
draw("marathon_search", 744, 78, rect(1.5, 1.5, 741, 75, 37, fill=WHITE, **EDGE), glyph("search", 42, 39, 34, NIGHT_LIGHT, None))
