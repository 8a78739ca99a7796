"""Plates and tags around the play button: autoplay options, free rounds."""
from kit import *

draw("btauto_option_sk", 300, 110, plate(0, 0, 300, 110, "#7A3FB8", radius=30, rim=9, shine=0.07))

PAPER_FACE = fade("#FFFFFF", "#FFF6D8", "#F9DFA0")


def tag(width, height, wave, phase):
    """A paper tag with a round left end, a string hole and a swallow tail that flutters; flat in its middle."""
    edge, steps = 4, 12
    lift = lambda x: wave * math.sin(phase + x / width * 4.2) * (x / width) ** 2  # noqa: E731
    right = width - edge - 2
    top = [(14 + (right - 14) * i / steps, edge + 2 + lift(14 + (right - 14) * i / steps)) for i in range(steps + 1)]
    low = [(x, height - edge - 8 + lift(x) * 1.15) for x, _ in top]
    notch = (right - 7, height / 2 - 3 + lift(right - 7))
    outline = ("M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in top) + f"L{notch[0]:.1f} {notch[1]:.1f}L" +
               "L".join(f"{x:.1f} {y:.1f}" for x, y in reversed(low)) +
               f"Q{edge} {height - edge - 8:.1f} {edge} {height / 2 - 3:.1f}Q{edge} {edge + 2} 14 {edge + 2}Z")
    band = {"fill": "none", "stroke": "#F58220", "stroke_width": 2.6, "stroke_linejoin": "round"}
    inner = lambda points, move: "M" + "L".join(f"{x:.1f} {y + move:.1f}" for x, y in points[:-1])  # noqa: E731
    return (group(path(outline, fill="#0A103040"), at=(2, 5)) +
            path(outline, fill=PAPER_FACE, stroke=INK, stroke_width=LINE, stroke_linejoin="round") +
            path(inner(top, 6), **band) + path(inner(low, -6), **band))


for i in range(30):
    draw(f"etiqueta_gratis{i + 1:04}", 130, 70, tag(130, 70, 4.5, -i / 30 * math.tau), density=0.75)

draw(
    "gratis_sembotao", 210, 75,
    path("M2 20L30 14V62L2 68L14 44Z", fill=fade("#E8701A", "#B34B08"), stroke=INK, stroke_width=LINE,
         stroke_linejoin="round"),
    path("M208 20L180 14V62L208 68L196 44Z", fill=fade("#E8701A", "#B34B08"), stroke=INK, stroke_width=LINE,
         stroke_linejoin="round"), rect(23, 1.5, 164, 71, 12, fill=PAPER_FACE, stroke=INK, stroke_width=LINE),
    rect(28.5, 7, 153, 60, 8, fill="none", stroke="#F58220", stroke_width=2.4))

# lamps beside a jackpot card: a column in which light runs upwards
draw("jackpotlamp", 34, 34, circle(17, 17, 11, fill="#7A4312", stroke=INK, stroke_width=2),
     circle(17, 17, 8, fill=glow("#FFB84A", "#C0660E", focus=(0.35, 0.3))))
draw("jackpotlamp_lit", 34, 34, circle(17, 17, 17, fill=glow("#FFF3A0", (0.45, "#FFD23A90"), "#FFD23A00")),
     circle(17, 17, 8, fill=glow("#FFFFFF", (0.5, "#FFF6B8"), "#FFD23A")))
COUNT, lamps = 9, []
for i in range(30):
    frame = []
    places = [(14 + 40 * (1 - math.sin(k / (COUNT - 1) * math.pi)), k * 31) for k in range(COUNT)]
    frame += [("jackpotlamp", 1, 1, 0, 0, 1, x * 2, y * 2) for x, y in places]
    for k, (x, y) in enumerate(places):
        age = (i / 30 * 3 + k / 3) % 1
        frame.append(("jackpotlamp_lit", round(max(0, math.cos(age * math.pi)) ** 1.5, 3), 1, 0, 0, 1, x * 2, y * 2))
    lamps.append(frame)
movie("JackpotFeedLights", lamps)
