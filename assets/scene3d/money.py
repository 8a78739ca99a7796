"""The money that flies to its counter when it is collected: chips and banknotes, solid ones."""
from kit import *
from kit.solids import document, material, round_, rounded, slab

SHADE, GLINT = "#7A6AA6", "#7A6C48"

# --- the chip: its face above, its rim below --------------------------------------------------------------------------

SIZE, RIM_HIGH = 128, 16
h = SIZE / 2


def spots(height):
    """The light fields of the rim, where those of the face end."""
    long = SIZE * 0.38 / (2 * math.pi)
    return "".join(rect(SIZE * (i + 0.5) / 8 - long / 2, SIZE, long, height, fill="#FFF6DC") for i in range(8))


def wedge(angle, half, inner, outer, **how):
    ring = [(h + q * math.cos(a), h + q * math.sin(a))
            for q, a in ((outer, angle - half), (outer, angle + half), (inner, angle + half), (inner, angle - half))]
    return polygon(ring, **how)


draw("chip", SIZE, SIZE + RIM_HIGH, rect(0, 0, SIZE, SIZE, fill=lighter(RED, 0.06)),
     *(wedge(math.radians(i * 45 + 22.5), 0.19, h * 0.74, h * 1.1, fill="#FFF6DC") for i in range(8)),
     circle(h, h, h * 0.74, fill=darker(RED, 0.35)),
     circle(h, h, h * 0.70, fill=fade(lighter(GOLD, 0.5), GOLD, GOLD_SHADE)),
     circle(h, h, h * 0.60, fill=darker(RED, 0.3)), circle(h, h + 1.5, h * 0.57, fill=RED), star(h, h, h * 0.52),
     rect(0, SIZE, SIZE, RIM_HIGH, fill=darker(RED, 0.1)), spots(RIM_HIGH),
     pixels=(SIZE * 2, (SIZE + RIM_HIGH) * 2))
slab("chip6", round_(46), 15, 4, (0, 0, 1, SIZE / (SIZE + RIM_HIGH)),
     (0, (SIZE + 2) / (SIZE + RIM_HIGH), 1, (SIZE + RIM_HIGH - 2) / (SIZE + RIM_HIGH)))
material("chip6", "chip.png", SHADE, GLINT, 26, INK, 2.2)

# --- the notes: a single one, a bundle with its band, and the bundle's side -------------------------------------------

WIDE, HIGH, SIDE = 128, 64, 16


def bill(top):
    """One note without a line around it: the solid has its own."""
    ground = rect(0, top, WIDE, HIGH, fill=fade(lighter(PALM, 0.42), lighter(PALM, 0.14), PALM, end=(1, 1)))
    frame = rect(6, top + 6, WIDE - 12, HIGH - 12, 5, fill="none", stroke=clear(darker(PALM, 0.35), 0.8),
                 stroke_width=3)
    middle = circle(h, top + HIGH / 2, 19, fill=lighter(PALM, 0.72)) + star(h, top + HIGH / 2, 15.5, PALM)
    dots = "".join(circle(x, top + HIGH / 2, 4.5, fill=darker(PALM, 0.25)) for x in (21, WIDE - 21))
    return ground + frame + middle + dots


band = (rect(84, HIGH, 20, HIGH, fill=fade("#FFFBEA", SAND)) + rect(82.5, HIGH, 2, HIGH, fill=darker(PALM, 0.4)) +
        rect(103.5, HIGH, 2, HIGH, fill=darker(PALM, 0.4)))
papers = "".join(
    rect(0, 2 * HIGH + i * 4, WIDE, 2, fill=darker(PALM, 0.3)) +
    rect(0, 2 * HIGH + i * 4 + 2, WIDE, 2, fill=lighter(PALM, 0.5))
    for i in range(SIDE // 4))
papers += "".join(rect(x, 2 * HIGH, 7, SIDE, fill=SAND) for x in (9.5, 94))  # where the band goes round
whole = 2 * HIGH + SIDE
draw("greens", WIDE, whole, bill(0), bill(HIGH), band, papers, pixels=(WIDE * 2, whole * 2))
slab("green6", rounded(112, 56, 6, 3, 8), 2, 0.8, (0, 0, 1, HIGH / whole), (0, 0.02, 0.02, 0.04), wave=11, rings=5)
slab("greens6", rounded(104, 54, 6, 4), 20, 3, (0, HIGH / whole, 1, 2 * HIGH / whole), (0, 2 * HIGH / whole, 1, 1))
for name in ("green6", "greens6"):
    material(name, "greens.png", SHADE, GLINT, 18, INK, 2.2)

draw("glow", 64, 64, rect(0, 0, 64, 64, fill="#000000"),
     circle(32, 32, 32, fill=glow("#FFF3C8", (0.18, "#FFD67AC0"), (0.5, "#FFA83C40"), "#FF8A1E00")), pixels=(128, 128))

# --- how they fly -----------------------------------------------------------------------------------------------------

ICON = (0, 72, 0)  # what was won, in the middle of the screen
COUNTERS = {"green": (-252, 472, 0), "chip": (-62, 472, 0)}
COLLECT = 1  # second at which the first piece arrives


def flight(**values):
    """One line of a group file; from_ is written `from`."""
    text = ""
    for name, value in values.items():
        text += f' {name.rstrip("_")}="{" ".join(map(str, value)) if isinstance(value, tuple) else value}"'
    return f"  <flight{text}/>\n"


for kind, meshes in (("chip", ["chip6"]), ("green", ["green6", "greens6"])):
    counter = COUNTERS[kind]
    for tier, count in ((1, 12), (2, 30), (3, 60)):
        every = round(tier / count, 4)
        text = flight(picture="glow.png", life=0.7, from_=ICON, to=ICON, size=(200, 850))
        for i, mesh in enumerate(meshes):
            text += flight(mesh=f"{mesh}.obj", count=count // len(meshes), delay=i * every, every=every * len(meshes),
                           life=COLLECT, from_=ICON, spread=(30, 30, 20), by=(60, -130, -700),
                           bySpread=(560, 340, 300), to=counter, turn=700, size=(1, 0.42))
            if tier > 1:    # a shower for the eye alone
                text += flight(mesh=f"{mesh}.obj", count=7 * tier // len(meshes), every=0.02, life=1.7, from_=ICON,
                               by=(0, 800, -300), bySpread=(900, 250, 250), to=(0, -1100, -350),
                               toSpread=(900, 100, 250), turn=900)
        text += flight(picture="glow.png", count=count, delay=COLLECT, every=every, life=0.3, from_=counter,
                       to=counter, size=(70, 190))
        document(f"{kind}0{tier}.xml", f'<group collect="{COLLECT}" end="{COLLECT + tier}">\n{text}</group>\n')
