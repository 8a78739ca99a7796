"""The panel at the foot of the room: PLAY in its looks, END, their plinth, and the boxes beside them."""
from kit import *

AUTO = "#5A2A91"

for look, name in zip(LOOKS, ("btidleplay", "btnhitplay", "btoffplay")):
    draw(name, 226, 110, plate(0, 0, 226, 110, PLAY_RED, look, radius=30, rim=9, shine=0.09))
for look, name in zip(LOOKS, ("btidleextra", "bthitextra", "btoffextra")):
    draw(name, 226, 110, plate(0, 0, 226, 110, ACCEPT, look, radius=30, rim=9, shine=0.09))
for look, name in zip(LOOKS, ("btidleend", "bthitend", "btoffend")):
    draw(name, 98, 110, plate(0, 0, 98, 110, RED_SHADE, look, radius=26, rim=9, shine=0.09))
draw("btiplay_auto", 226, 110, plate(0, 0, 226, 110, AUTO, "up", radius=30, rim=9, shine=0.09))

# the left half of the plinth; its mirror image is pushed against it
plinth = path("M170 3H34A31 31 0 0 0 3 34V71A31 31 0 0 0 34 102H170Z", fill=INK)
plinth += path("M170 5.5H34A28.5 28.5 0 0 0 5.5 34V68A28.5 28.5 0 0 0 34 96.5H170Z", fill=BRASS)
plinth += path("M170 12H36A24 24 0 0 0 12 36V66A24 24 0 0 0 36 90H170Z", fill="#7A4312")
plinth += path("M170 13.5H36A22.5 22.5 0 0 0 13.5 36V65A22.5 22.5 0 0 0 36 88.5H170Z",
               fill=fade("#12204F", NIGHT, "#2A4690"))
draw("btbase", 170, 105, plinth)


def box(width, height, inner):
    """A sign with a golden frame and a calm dark field."""
    return (rect(1.5, 1.5, width - 3, height - 3, 22, fill=BRASS, stroke=INK, stroke_width=LINE) +
            rect(7, 7, width - 14, height - 16, 17, fill="#7A4312") +
            rect(8.5, 8.5, width - 17, height - 18.5, 16, fill=fade(lighter(NIGHT, 0.10),
                                                                    (0.4, NIGHT), darker(NIGHT, 0.16))) + inner)


draw("contpayout", 200, 89, box(200, 89, ""))
draw("conttotal", 125, 40, inside(rect(0, 0, 125, 40), rect(1.5, 1.5, 122, 60, 15, fill=GOLD, stroke=INK, stroke_width=LINE),
                                  rect(5, 5, 115, 60, 12, fill=NIGHT)))
slot = rect(93, 59, 92, 15, 4)  # the time left shines through here
draw("contpowerup", 200, 89, cut_out(slot, box(200, 89, rect(16, 12, 168, 7, 3.5, fill="#FFFFFF14"))),
     rect(91.75, 57.75, 94.5, 17.5, 5, fill="none", stroke=fade("#00000090", "#FFFFFF60"), stroke_width=2.5))
draw("bthelp", 150, 46, plate(0, 0, 150, 46, CALM_BLUE, radius=16, rim=5, shine=0.08))
