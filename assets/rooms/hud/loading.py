"""The strip that says that something loads."""
from kit import *

FRAMES = 12

draw("hud_carregando_texture", 1024, 60, rect(0, 0, 1024, 60, fill=fade(NIGHT_LIGHT, NIGHT)),
     rect(0, 0, 1024, 5, fill=BRASS), density=0.5)


def water(phase, depth, colour):
    edge = [(x, depth + 4 * math.sin(x / 128 * math.tau + phase)) for x in range(1024, -1, -8)]
    return polygon([(0, 0), (1024, 0), *edge], fill=colour)


ship = (path("M44 6V40H18Z", fill="#FFF4DC", stroke=INK, stroke_width=2.4, stroke_linejoin="round") +
        path("M49 12V40H70Z", fill=GOLD, stroke=INK, stroke_width=2.4, stroke_linejoin="round") +
        path("M12 43H78L68 55H22Z", fill=RED, stroke=INK, stroke_width=2.4, stroke_linejoin="round"))
for i in range(FRAMES):
    phase = i / FRAMES * math.tau
    draw(f"carregandohud{i + 1:04}", 1024, 30, water(-phase, 24, "#DDF3FF"), water(phase, 17, "#1E9BC4"), density=0.4)
    draw(f"Loading_icon_sk{i + 1:04}", 90, 60, group(group(ship, at=(-45, -50)), at=(45, 50), turn=7 * math.sin(phase)),
         density=0.7)
