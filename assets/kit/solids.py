"""Solid things: chips and notes that fly over the picture. x runs to the right, y up, z towards the eye."""
import math

from .paint import DRAWN, number


def document(name, text):
    """A file that ships as it is written here."""
    DRAWN.append((name, 0, 0, "", {"text": text}))


def rounded(width, height, radius, steps=6, along=1):
    """The outline of a plate: [(x, y, outward x, outward y)], counter-clockwise. Straight edges have `along` parts."""
    right, top = width / 2 - radius, height / 2 - radius
    middles = [(right, top), (-right, top), (-right, -top), (right, -top)]
    outline = []
    for corner, (x, y) in enumerate(middles):
        for i in range(steps + 1):
            way = math.pi / 2 * (corner + i / steps)
            out = math.cos(way), math.sin(way)
            outline.append((x + radius * out[0], y + radius * out[1], *out))
        next_x, next_y = middles[(corner + 1) % 4]
        for part in (i / along for i in range(1, along)):
            outline.append((x + (next_x - x) * part + radius * out[0], y + (next_y - y) * part + radius * out[1], *out))
    return outline


def round_(radius, steps=40):
    return [(radius * math.cos(way), radius * math.sin(way), math.cos(way), math.sin(way))
            for way in (2 * math.pi * i / steps for i in range(steps))]


def slab(name, outline, depth, soft, face, rim, wave=0, rings=1):
    """A plate with soft edges as a mesh. `face` and `rim` are its parts of the picture of its material:
    (left, top, right, bottom), each from 0 to 1. `wave` bends it, which takes more `rings` within its face."""
    wide = max(x for x, *_ in outline)
    high = max(y for _, y, *_ in outline)
    corners, faces = [], []

    def add(x, y, z, way, u, v):
        """One corner; the wave lifts it and turns the way that it looks."""
        lift, slope = wave * math.sin(x / wide * 2.2), wave * 2.2 / wide * math.cos(x / wide * 2.2)
        nx, ny, nz = way[0] - slope * way[2], way[1], way[2]
        long = math.hypot(nx, ny, nz)
        corners.append(((x, y, z + lift), (u, 1 - v), (nx / long, ny / long, nz / long)))
        return len(corners)

    def on_face(x, y, z, way):
        left, top, right, bottom = face
        return add(x, y, z, way, left + (right - left) * (x / wide + 1) / 2, top + (bottom - top) * (1 - y / high) / 2)

    def strip(one, two, outside):
        """Joins two rings of equal length."""
        for i in range(len(one)):
            j = (i + 1) % len(one)
            quad = (one[i], two[i], two[j], one[j])
            faces.append(quad if outside else quad[::-1])

    half = depth / 2
    for side in (1, -1):
        # from the middle outwards, the last two round the edge
        loops = [[on_face(x * part, y * part, half * side, (0, 0, side))
                  for x, y in ((x - nx * soft, y - ny * soft) for x, y, nx, ny in outline)]
                 for part in (i / rings for i in range(1, rings + 1))]
        for way in (45, 90):
            out, up = math.sin(math.radians(way)), math.cos(math.radians(way))
            loops.append([on_face(x - nx * soft * (1 - out), y - ny * soft * (1 - out), side * (half - soft * (1 - up)),
                                  (nx * out, ny * out, side * up)) for x, y, nx, ny in outline])
        middle = on_face(0, 0, half * side, (0, 0, side))
        for i in range(len(outline)):
            j = (i + 1) % len(outline)
            faces.append((middle, loops[0][i], loops[0][j]) if side > 0 else (middle, loops[0][j], loops[0][i]))
        for one, two in zip(loops, loops[1:]):
            strip(one, two, side > 0)

    # the rim goes once round, so that its last corners lie at the other end of the picture
    lengths = [0]
    for (x, y, *_), (next_x, next_y, *_) in zip(outline, outline[1:] + outline[:1]):
        lengths.append(lengths[-1] + math.hypot(next_x - x, next_y - y))
    left, top, right, bottom = rim
    edge = half - soft
    ring = [(add(x, y, edge, (nx, ny, 0), left + (right - left) * way / lengths[-1], top),
             add(x, y, -edge, (nx, ny, 0), left + (right - left) * way / lengths[-1], bottom))
            for (x, y, nx, ny), way in zip(outline + outline[:1], lengths)]
    for one, two in zip(ring, ring[1:]):
        faces.append((one[0], one[1], two[1], two[0]))

    text = [f"mtllib {name}.mtl", "usemtl surface"]
    for kind, part in (("v", 0), ("vt", 1), ("vn", 2)):
        text += [f"{kind} {' '.join(number(round(value, 4)) for value in corner[part])}" for corner in corners]
    text += ["f " + " ".join(f"{corner}/{corner}/{corner}" for corner in quad) for quad in faces]
    document(f"{name}.obj", "\n".join(text) + "\n")


def material(name, picture, shade, glint, sharpness, line, width):
    """The surface of a mesh: what its picture becomes in the shade, its glint, and the line around it."""

    def rgb(colour):
        return " ".join(f"{int(colour[i:i + 2], 16) / 255:.3f}" for i in (1, 3, 5))

    document(f"{name}.mtl", f"newmtl surface\nmap_Kd {picture}\nKa {rgb(shade)}\nKs {rgb(glint)}\nNs {sharpness}\n"
             f"line {rgb(line)} {width}\n")
