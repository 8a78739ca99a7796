"""The red curtain before a ball that may win: it drops, and is pulled up again."""
from kit import *

FOLDS = 8


def cloth(width, height, sway=0.0, hem=True):
    """Hanging cloth with folds; its upper edge is straight, the hem swings by `sway`."""
    step, shift = width / FOLDS, sway * 7
    low = lambda u: height + sway * 9 * math.sin(u / width * math.tau * 1.5 + 1)  # noqa: E731
    # one piece of cloth under all folds closes the lines between them
    foot = [(i * step + shift, low(i * step) - 1) for i in range(FOLDS, -1, -1)]
    text = polygon([(0.5, 0), (width - 0.5, 0), *foot], fill="#8E1014")
    for i in range(FOLDS):
        a, b = i * step, (i + 1) * step
        fold = f"M{a:.1f} 0H{b + 0.6:.1f}L{b + 0.6 + shift:.1f} {low(b):.1f}Q{(a + b) / 2 + shift:.1f} {low((a + b) / 2) + 7:.1f} {a + shift:.1f} {low(a):.1f}Z"
        text += path(
            fold, fill=fade("#7E0D12", (0.25, "#C4211F"), (0.55, "#F0483A"), (0.75, "#D8322B"), "#8E1014", start=(0, 0),
                            end=(1, 0)))
        if hem:
            text += path(
                f"M{a + shift:.1f} {low(a) - 13:.1f}Q{(a + b) / 2 + shift:.1f} {low((a + b) / 2) - 6:.1f} {b + shift:.1f} {low(b) - 13:.1f}"
                f"V{low(b) - 4:.1f}Q{(a + b) / 2 + shift:.1f} {low((a + b) / 2) + 3:.1f} {a + shift:.1f} {low(a) - 4:.1f}Z",
                fill=fade("#C77A14", "#FFE27A", "#D98A14", start=(0, 0), end=(1, 0)))
    return text + rect(0, 0, width, height * 0.35, fill=fade("#2A020570", "#2A020500"))


for i in range(20):
    t = i / 19
    drop = min(1, (t / 0.55) ** 1.7)  # falls, then swings out
    after = max(0, t - 0.55) / 0.45
    swing = math.sin(after * math.tau) * (1 - after)
    tall = 8 + 142 * drop + 8 * swing
    draw(f"cortinabola{i + 1:04}", 170, 170, inside(rect(0, 0, 170, 170), group(cloth(154, tall, swing), at=(8, 0))),
         density=0.5)

brass = fade("#FFF6C8", (0.35, GOLD), (0.7, "#D98A14"), "#8A4A10")
draw(
    "cortinasuporte", 186, 30, rect(12, 7.5, 162, 15, 7, fill=brass, stroke=INK, stroke_width=LINE),
    *(circle(x, 15, 12.5, fill=glow("#FFF6C8", (0.4, GOLD), "#B06A1C", focus=(0.35, 0.25)), stroke=INK,
             stroke_width=LINE) for x in (15, 171)))
roll = "".join(
    rect(3 + i * 16.4, 3, 16.8, 30, fill=fade("#7E0D12", (0.3, "#C4211F"), (0.55,
                                                                            "#F0483A"), "#8E1014", start=(0,
                                                                                                          0), end=(1,
                                                                                                                   0)))
    for i in range(10))
draw(
    "cortinarolo", 170, 36,
    inside(rect(3, 3, 164, 30, 13), rect(3, 3, 164, 30, fill="#8E1014"), roll,
           rect(3, 3, 164, 30, fill=fade("#2A020590", (0.3, "#FFFFFF38"), (0.55, "#2A020500"), "#2A0205A0")),
           rect(3, 24, 164, 4, fill="#FFC52E")), rect(3, 3, 164, 30, 13, fill="none", stroke=INK, stroke_width=LINE))
