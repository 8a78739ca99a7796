#!/usr/bin/python3
"""Shows particle effects at moments of their life, one strip each: build/effects.png.

    effects.py coin sun --time 0.2 --moments 0.1 0.3 0.6 1
"""
import argparse
import math
import random
import sys
from pathlib import Path

sys.path.insert(0, str(Path(__file__).resolve().parent))
sys.dont_write_bytecode = True

import pictures  # noqa: E402
from pictures import Rsvg, cairo  # noqa: E402

WIDTH, HEIGHT, STEP = 300, 260, 1 / 60


class System:
    """The particle system of the game, in few words."""

    def __init__(self, settings, seed=1):
        self.settings, self.dice, self.alive, self.owed = settings, random.Random(seed), [], 0.0

    def value(self, name):
        return self.settings.get(name, 0) + self.settings.get(f"{name}Variance", 0) * self.dice.uniform(-1, 1)

    def step(self, emitting):
        if emitting:
            self.owed += self.settings["maxNumParticles"] / self.settings["lifespan"] * STEP
            while self.owed >= 1 and len(self.alive) < self.settings["maxNumParticles"]:
                self.owed -= 1
                self.alive.append(self.born())
            self.owed %= 1
        for one in self.alive:
            one["age"] += STEP
            far = max(math.hypot(one["x"], one["y"]), 0.01)
            outward = one["x"] / far, one["y"] / far
            one["vx"] += (self.settings.get("gravityX", 0) + outward[0] * one["radial"] -
                          outward[1] * one["around"]) * STEP
            one["vy"] += (self.settings.get("gravityY", 0) + outward[1] * one["radial"] +
                          outward[0] * one["around"]) * STEP
            one["x"] += one["vx"] * STEP
            one["y"] += one["vy"] * STEP
        self.alive = [one for one in self.alive if one["age"] < one["life"]]

    def born(self):
        angle, speed = math.radians(self.value("emitAngle")), self.value("speed")
        return {
            "x": self.settings.get("emitterXVariance", 0) * self.dice.uniform(-1, 1),
            "y": self.settings.get("emitterYVariance", 0) * self.dice.uniform(-1, 1), "vx": speed * math.cos(angle),
            "vy": speed * math.sin(angle), "age": 0, "life": max(self.value("lifespan"),
                                                                 STEP), "radial": self.value("radialAcceleration"),
            "around": self.value("tangentialAcceleration"), "size": (max(self.value("startSize"),
                                                                         0.1), max(self.value("endSize"), 0.1)),
            "turn": (self.value("startRotation"), self.value("endRotation"))
        }


def colour(text):
    return [int(text[i:i + 2], 16) / 255 for i in (1, 3, 5, 7)]


def paint(context, system, sprite):
    """Each particle in its colour; a tinted copy of the sprite is cut through its own mask."""
    start, end = colour(system.settings["startColor"]), colour(system.settings["endColor"])
    context.set_operator(cairo.OPERATOR_ADD if system.settings.get("blendMode") == "add" else cairo.OPERATOR_OVER)
    size = sprite.get_width()
    for one in system.alive:
        t = one["age"] / one["life"]
        red, green, blue, alpha = (a + (b - a) * t for a, b in zip(start, end))
        zoom = (one["size"][0] + (one["size"][1] - one["size"][0]) * t) / size
        context.save()
        context.translate(one["x"], one["y"])
        context.rotate(math.radians(one["turn"][0] + (one["turn"][1] - one["turn"][0]) * t))
        context.scale(zoom, zoom)
        context.translate(-size / 2, -size / 2)
        if min(red, green, blue) > 0.98:
            context.set_source_surface(sprite)
            context.paint_with_alpha(alpha)
        else:
            context.set_source_rgba(red, green, blue, alpha)
            context.mask_surface(sprite)
        context.restore()


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("names", nargs="+")
    parser.add_argument("--time", type=float, default=0.5, help="seconds of emission")
    parser.add_argument("--moments", type=float, nargs="+", default=[0.1, 0.3, 0.6, 1.0, 1.6])
    parser.add_argument("--out", default="build/effects.png")
    arguments = parser.parse_args()
    effects = {picture.name: picture for picture in pictures.drawings(["particles"])}
    sheet = cairo.ImageSurface(cairo.FORMAT_RGB24, WIDTH * len(arguments.moments), HEIGHT * len(arguments.names))
    context = cairo.Context(sheet)
    for row, name in enumerate(arguments.names):
        picture = effects[name]
        sprite = cairo.ImageSurface(cairo.FORMAT_ARGB32, *picture.extra["pixels"])
        area = Rsvg.Rectangle()
        area.width, area.height = picture.extra["pixels"]
        Rsvg.Handle.new_from_data(picture.svg.encode()).render_document(cairo.Context(sprite), area)
        system, now = System(picture.extra["settings"]), 0.0
        for column, moment in enumerate(arguments.moments):
            while now < moment:
                system.step(now < arguments.time)
                now += STEP
            context.save()
            context.rectangle(column * WIDTH, row * HEIGHT, WIDTH - 2, HEIGHT - 2)
            context.clip()
            context.set_source_rgb(0.16, 0.28, 0.5)
            context.paint()
            context.translate((column + 0.5) * WIDTH, (row + 0.5) * HEIGHT)
            paint(context, system, sprite)
            context.restore()
        context.set_source_rgb(1, 1, 1)
        context.move_to(6, row * HEIGHT + 14)
        context.show_text(name)
    Path(arguments.out).parent.mkdir(parents=True, exist_ok=True)
    sheet.write_to_png(arguments.out)


if __name__ == "__main__":
    main()
