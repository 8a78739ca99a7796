"""The sun that sits in the socket and watches the balls."""
from kit import *

draw("contballsun1", 170, 170, sun_rays(85, 85, 85))
draw("contballsun2", 130, 130, sun_body(65, 65, 65))
for name, mood in (("sunface1", "look"), ("sunface2", "blink"), ("sunfaceextra", "beam")):
    draw(name, 72, 48, sun_face(mood))

flames, hot = "", glow("#FFF6B0", (0.55, "#FFD23A"), (0.8, "#FF8A1C"), "#E8321E", centre=(100, 100), radius=98,
                       user=True)
for i in range(14):
    a = math.radians(i * 360 / 14)
    b, c = a + 0.16, a + 0.42
    p = lambda r, q: f"{100 + r * math.cos(q):.1f} {100 + r * math.sin(q):.1f}"  # noqa: E731
    flames += f"{'M' if i == 0 else 'L'}{p(64, a)}Q{p(86, a + 0.02)} {p(98 if i % 2 else 88, b)}Q{p(74, b + 0.06)} {p(64, c)}"
draw("supersun", 200, 200, path(flames + "Z", fill=hot, stroke="#E8321E", stroke_width=2, stroke_linejoin="round"),
     circle(100, 100, 62, fill=glow("#FFFFFF", (0.6, "#FFF3A0"), "#FFD23A00")), density=0.5)
