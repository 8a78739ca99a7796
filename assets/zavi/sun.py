"""The host: a sun that watches the balls."""
from kit import *


def ray(x, y, inner, outer, angle, width, colour, line):
    a = math.radians(angle)
    along, across = (math.cos(a), math.sin(a)), (-math.sin(a), math.cos(a))
    at = lambda r, w: (x + along[0] * r + across[0] * w, y + along[1] * r + across[1] * w)  # noqa: E731
    tip = at(outer, 0)
    (ax, ay), (bx, by) = at(inner, -width), at(inner, width)
    (cx, cy), (dx, dy) = at((inner + outer) / 2, -width * 0.78), at((inner + outer) / 2, width * 0.78)
    d = f"M{ax:.1f} {ay:.1f}Q{cx:.1f} {cy:.1f} {tip[0]:.1f} {tip[1]:.1f}Q{dx:.1f} {dy:.1f} {bx:.1f} {by:.1f}Z"
    return path(d, fill=colour, stroke=INK if line else colour, stroke_width=line or 1, stroke_linejoin="round")


warm = glow("#FFD24A", (0.70, "#FFC52E"), (0.85, "#FF9F1E"), "#F77B16", centre=(85, 85), radius=84, user=True)
spikes = "".join(ray(85, 85, 54, 82 if i % 2 == 0 else 76, i * 22.5, 11.5, warm, 3) for i in range(16))
draw("contballsun1", 170, 170, spikes)

body = glow("#FFF3A6", (0.35, "#FFDD55"), (0.75, "#FFC52E"), (0.93, "#F79A1E"), "#EE7F14", centre=(0.47, 0.45), radius=0.56,
            focus=(0.36, 0.28))
draw("contballsun2", 130, 130,
     circle(65, 65, 61, fill=body, stroke=INK, stroke_width=LINE),
     circle(65, 65, 58, fill="none", stroke=fade("#FFFFFFB0", (0.35, "#FFFFFF20"), "#FFFFFF00"), stroke_width=3),
     ellipse(42, 26, 17, 8, fill=fade("#FFFFFFD8", "#FFFFFF38"), transform="rotate(-32 42 26)"))


def cheeks():
    blush = glow("#F2603AA0", "#F2603A00")
    return circle(9, 30, 9, fill=blush) + circle(63, 30, 9, fill=blush)


def eye(x, y, look):
    return (ellipse(x, y, 9.5, 11.5, fill=fade("#FFFFFF", "#E4F1FB"), stroke=INK, stroke_width=2.4) +
            ellipse(x + look, y + 1, 5.4, 7.2, fill=fade("#15345F", INK)) + circle(x + look - 1.8, y - 2, 2.2, fill=WHITE))


def brows(lift=0):
    return path(f"M13 {6 - lift}Q21 {0.8 - lift} 29 {5 - lift}M43 {5 - lift}Q51 {0.8 - lift} 59 {6 - lift}", fill="none", stroke="#9A4B0C",
                stroke_width=3.2, stroke_linecap="round")


smile = path("M24 35Q36 46 48 35", fill="none", stroke=INK, stroke_width=3.2, stroke_linecap="round")
draw("sunface1", 72, 48, cheeks(), eye(22, 20, -3), eye(50, 20, -3), brows(), smile)
draw("sunface2", 72, 48, cheeks(), brows(-2),
     path("M13 21Q22 28 31 21M41 21Q50 28 59 21", fill="none", stroke=INK, stroke_width=3.4, stroke_linecap="round"), smile)
mouth = "M19 30Q36 36 53 30Q52 47 36 47Q20 47 19 30Z"
draw("sunfaceextra", 72, 48, cheeks(), brows(1),
     path("M13 22Q22 9 31 22M41 22Q50 9 59 22", fill="none", stroke=INK, stroke_width=3.8, stroke_linecap="round"),
     path(mouth, fill="#8E1B1B", stroke=INK, stroke_width=2.6, stroke_linejoin="round"),
     inside(path(mouth), ellipse(36, 48, 10, 6, fill="#F2705E"), path("M18 29Q36 36 54 29V34Q36 40 18 34Z", fill=WHITE)))

flames, hot = "", glow("#FFF6B0", (0.55, "#FFD23A"), (0.8, "#FF8A1C"), "#E8321E", centre=(100, 100), radius=98, user=True)
for i in range(14):
    a = math.radians(i * 360 / 14)
    b, c = a + 0.16, a + 0.42
    p = lambda r, q: f"{100 + r * math.cos(q):.1f} {100 + r * math.sin(q):.1f}"  # noqa: E731
    flames += f"{'M' if i == 0 else 'L'}{p(64, a)}Q{p(86, a + 0.02)} {p(98 if i % 2 else 88, b)}Q{p(74, b + 0.06)} {p(64, c)}"
draw("supersun", 200, 200, path(flames + "Z", fill=hot, stroke="#E8321E", stroke_width=2, stroke_linejoin="round"),
     circle(100, 100, 62, fill=glow("#FFFFFF", (0.6, "#FFF3A0"), "#FFD23A00")))
