"""The photo booth of the fair: the profile's wall and board, and the player's card."""
from kit import *

draw("profile-bg", 768, 1366, stall(768, 1366, PEOPLE, light=(384, 380)), density=0.5)
draw("profile-sign", 560, 96, sign(30, 2, 500, 92, PEOPLE))


def board(name, width, height):
    draw(name, width, height, rect(1.5, 1.5, width - 3, height - 3, 34, fill=BRASS, stroke=INK, stroke_width=LINE),
         rect(11, 11, width - 22, height - 22, 27, fill="#A8611A"),
         rect(13, 13, width - 26, height - 26, 25, fill=fade(WHITE, (0.12, CREAM), (0.88, CREAM), "#F9E3B4")), density=0.6)


board("profile-board", 688, 790)
board("profile-account", 688, 440)

# The two frames are white: the screen gives them the colour of the player's VIP level.
face = rect(6, 6, 308, 408, 28)
draw("profile-cardbase", 320, 420, rect(2, 2, 316, 416, 32, fill=CREAM, stroke=INK, stroke_width=LINE),
     inside(face, rect(0, 0, 320, 420, fill=fade(WHITE, CREAM, "#F9E3B4")), rays(160, 178, 200, 18, GOLD, 0.45)), density=0.8)
draw("profile-cardstroke", 320, 420, rect(9, 9, 302, 402, 25, fill="none", stroke=WHITE, stroke_width=11), density=0.8)
draw("profile-cardavatarbase", 190, 190, rect(0, 0, 190, 190, 24, fill=INK), rect(10, 10, 170, 170, 10, fill=PAPER), density=0.6)
draw("profile-cardavatarstroke", 190, 190, rect(7.5, 7.5, 175, 175, 17, fill="none", stroke=WHITE, stroke_width=10))
draw("profile-avatarbase", 150, 150, rect(1.5, 1.5, 147, 147, 17, fill=WHITE, stroke=INK, stroke_width=LINE))

PEN = pen(2.4)
draw("profile-edit", 64, 64, plate(0, 0, 64, 64, CALM_BLUE, radius=32, rim=5, shine=0),
     group(path("M-6 10L0 21L6 10Z", fill=SAND, **PEN), rect(-6, -12, 12, 22, fill=GOLD, **PEN),
           rect(-6, -20, 12, 8, 2, fill="#FF9CC0", **PEN), at=(32, 29), turn=42))
