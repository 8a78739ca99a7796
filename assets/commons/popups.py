"""Boxes for notices, the way back, a hint for newcomers."""
from kit import *

draw("box-reverse", 620, 480, notice(620, 480, roof=36), density=0.6)
draw("popupgenerico05", 620, 660, notice(620, 660, roof=36), density=0.6)

# an unplugged cable that comes out of a small cloud
prongs = path("M126 78h20M126 98h20", stroke=INK, stroke_width=11, fill="none", stroke_linecap="round") + path(
    "M126 78h20M126 98h20", stroke="#D5DEE8", stroke_width=5.5, fill="none", stroke_linecap="round")
cable = "M62 152C30 152 20 92 80 88"
other = "M160 152C212 152 214 90 176 88"
for_plug = {"fill": "none", "stroke_linecap": "round"}
draw(
    "sconexao", 220, 180, *(path(d, stroke=tone, stroke_width=wide, **for_plug)
                            for d in (cable, other) for tone, wide in ((INK, 14), ("#5B6F8C", 8))),
    cloud(112, 174, 190, 5), prongs,
    path("M84 62H112Q126 66 126 88T112 114H84Q74 110 74 88T84 62Z", fill=fade("#FF8A5C", RED, RED_SHADE), stroke=INK,
         stroke_width=LINE, stroke_linejoin="round"),
    path("M158 60H176Q186 66 186 88T176 116H158Q152 110 152 88T158 60Z", fill=fade("#5FB0F0", "#2F7FD6", NIGHT_LIGHT),
         stroke=INK, stroke_width=LINE, stroke_linejoin="round"),
    path("M130 50L122 36M139 46V28M148 50L156 36", stroke=GOLD_SHADE, stroke_width=6, **for_plug))

arrow = "M54 22L26 45L54 68V54H66Q70 54 70 50V40Q70 36 66 36H54Z"
for name, look, sink in (("btn_back_sk", "up", 0), ("btn_back2_sk", "down", 5)):
    draw(
        name, 90, 90, plate(0, 0, 90, 90, CALM_BLUE, look, radius=26, rim=8),
        group(path(arrow, fill=INK, stroke=INK, stroke_width=9, stroke_linejoin="round"),
              path(arrow, fill=fade("#FFFFFF", "#DCE8F5"), stroke=WHITE, stroke_width=3, stroke_linejoin="round"),
              at=(-3, sink - 4)))

# a film: the tutorial
draw(
    "iconetutorial", 96, 96, sphere(48, 48, 46, RED), circle(48, 48, 33, fill="#FFFFFF"), gloss(48, 48, 46),
    path("M39 31L66 48L39 65Z", fill=fade("#F0553A", RED_SHADE), stroke=RED_SHADE, stroke_width=5,
         stroke_linejoin="round"))

# points down to the left, at GO
point = "M12 78L16 36L28 48L58 18Q64 12 70 18L76 24Q82 30 76 36L46 64L58 74Z"
draw("setanew_sk", 90, 90, path(point, fill=INK, stroke=INK, stroke_width=10, stroke_linejoin="round"),
     path(point, fill=fade("#FFF0A0", GOLD, "#F08A1C"), stroke="#FFE98A", stroke_width=2.5, stroke_linejoin="round"))
