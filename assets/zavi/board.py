"""The power-up board on the beach: its squares, the pawn, soft shadows."""
from kit import *


def tile(colour, mark):
    """A round-cornered plate that lies on the sand, seen at a slant."""
    face = "M50 3C82 3 97 12 97 27S82 51 50 51S3 42 3 27S18 3 50 3Z"
    inner = "M50 9C76 9 89 16 89 27S76 45 50 45S11 38 11 27S24 9 50 9Z"
    return (group(path(face, fill=darker(colour, 0.45), stroke=INK, stroke_width=LINE), at=(0, 8)) +
            path(face, fill=fade(lighter(colour, 0.35), colour, darker(colour, 0.08)), stroke=INK, stroke_width=LINE) +
            path(inner, fill="none", stroke=mark, stroke_width=3) + ellipse(36, 13, 17, 3.4, fill="#FFFFFF60"))


draw("boardbase1", 100, 62, tile("#2F7FD6", "#BFE0FF90"))
draw("boardbase2", 100, 62, tile("#F2F5F9", "#F08A1C"))
draw("boardbase3", 100, 62, tile(GOLD, "#FFF6C8"))
draw("ishadow", 70, 20, shadow(35, 10, 35, 10, 0.55))

body = "M31 84C12 84 5 80 5 73C5 66 14 64 18 58C23 49 22 42 20 36H42C40 42 39 49 44 58C48 64 57 66 57 73C57 80 50 84 31 84Z"
draw(
    "ipeao", 62, 96, shadow(34, 82, 28, 8, 0.4),
    path(body, fill=fade("#FF8A5C", (0.35, RED), (0.7, RED_SHADE), "#7E0D12", start=(0.1, 0), end=(1, 0.2)), stroke=INK,
         stroke_width=LINE, stroke_linejoin="round"),
    path("M12 70Q31 80 50 70", fill="none", stroke="#FFFFFF50", stroke_width=3, stroke_linecap="round"),
    ellipse(31, 37, 16, 5.500, fill=fade("#FF8A5C", RED), stroke=INK, stroke_width=LINE), sphere(31, 20, 18, RED),
    gloss(31, 20, 18))
