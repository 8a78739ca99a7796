"""Finds the drawings under assets/ and turns SVG into pixels, each only once."""
import io
import pickle
import runpy
import sys
from dataclasses import dataclass
from pathlib import Path

import cairo
import gi
import numpy

gi.require_version("GdkPixbuf", "2.0")
gi.require_version("Rsvg", "2.0")
from gi.repository import GdkPixbuf, GLib, Rsvg  # noqa: E402

from files import digest, write  # noqa: E402

ASSETS = Path(__file__).resolve().parents[2] / "assets"
sys.path.insert(0, str(ASSETS))
sys.dont_write_bytecode = True


@dataclass
class Picture:
    pack: str      # the folder below assets/
    name: str
    width: float   # units
    height: float
    svg: str
    extra: dict    # what the drawing says beyond its looks: `pixels`, the settings of a particle
    source: str = ""    # the file that draws it, without its ending


def folders():
    """The folders of assets/ that hold drawings."""
    return [path.name for path in sorted(ASSETS.iterdir())
            if path.is_dir() and path.name not in ("kit", "sounds", "texts")]


def read(path):
    """The pictures of one file: a plain .svg, or what a .py draws."""
    import kit
    folder = str(path.parent.relative_to(ASSETS))
    if path.suffix == ".py":
        kit.DRAWN.clear()
        runpy.run_path(str(path))
        return [Picture(folder, *drawn, path.stem) for drawn in kit.DRAWN]
    svg = path.read_text()
    try:
        handle = Rsvg.Handle.new_from_data(svg.encode())
    except GLib.Error as error:
        raise SystemExit(f"{path}: {error.message}")
    handle.set_dpi(96)    # pixels an inch, as editors and browsers count
    known, width, height = handle.get_intrinsic_size_in_pixels()
    if not known:
        raise SystemExit(f"{path}: the svg element needs a width and a height of its own")
    return [Picture(folder, path.stem, width, height, svg, {}, path.stem)]


def drawings(packs, cache=None, pool=None):
    """Every picture of these folders. A file whose name begins with _ draws nothing: its neighbours import it.
    With a cache, a file is read again only when it or what it may import has changed."""
    paths = [path for pack in packs for path in sorted((ASSETS / pack).rglob("[!._]*")) if path.suffix in (".svg", ".py")]
    if cache:
        shared = [*sorted((ASSETS / "kit").glob("[!.]*.py")), *sorted(ASSETS.rglob("_*.py")), ASSETS / "fonts.tsv",
                  Path(__file__), Path(__file__).with_name("lettering.py")]
        stamp = digest(*(path.read_bytes() for path in shared))
        kept = {path: cache / f"{digest(stamp, str(path.relative_to(ASSETS)), path.read_bytes())}.drawn" for path in paths}
        due = [path for path in paths if not kept[path].exists()]
        for path, drawn in zip(due, pool.map(read, due)):
            write(kept[path], pickle.dumps(drawn))
        found = [picture for path in paths for picture in pickle.loads(kept[path].read_bytes())]
    else:
        found = [picture for path in paths for picture in read(path)]
    names = [picture.name for picture in found]
    twice = sorted({name for name in names if names.count(name) > 1}) if len(set(names)) < len(names) else []
    if twice:
        raise SystemExit(f"drawn twice: {', '.join(twice)}")
    return found


def render(svg, width, height):
    """The drawing as straight RGBA pixels."""
    surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, width, height)
    area = Rsvg.Rectangle()
    area.width, area.height = width, height
    Rsvg.Handle.new_from_data(svg.encode()).render_document(cairo.Context(surface), area)
    surface.flush()
    return straight(surface)


def straight(surface):
    """The pixels of a cairo surface without their premultiplied alpha."""
    height, width = surface.get_height(), surface.get_width()
    data = numpy.frombuffer(surface.get_data(), numpy.uint8).reshape(height, surface.get_stride())
    bgra = data[:, :width * 4].reshape(height, width, 4)
    alpha = bgra[..., 3:].astype(numpy.uint16)
    colour = (bgra[..., 2::-1].astype(numpy.uint16) * 255 + alpha // 2) // numpy.maximum(alpha, 1)
    return numpy.concatenate((numpy.minimum(colour, 255).astype(numpy.uint8), bgra[..., 3:]), axis=2)


def jpeg(pixels):
    height, width, _ = pixels.shape
    data = GLib.Bytes.new(pixels[..., :3].tobytes())
    picture = GdkPixbuf.Pixbuf.new_from_bytes(data, GdkPixbuf.Colorspace.RGB, False, 8, width, height, width * 3)
    return bytes(picture.save_to_bufferv("jpeg", ["quality"], ["90"])[1])


def trimmed(pixels):
    """(x, y, pixels) of the part that shows; one clear pixel when nothing does."""
    rows, columns = pixels[..., 3].any(axis=1), pixels[..., 3].any(axis=0)
    if not rows.any():
        return 0, 0, pixels[:1, :1]
    top, bottom = rows.argmax(), len(rows) - rows[::-1].argmax()
    left, right = columns.argmax(), len(columns) - columns[::-1].argmax()
    return int(left), int(top), pixels[top:bottom, left:right]


def key(picture, width, height):
    return digest(picture.svg, width, height, Rsvg.MAJOR_VERSION, Rsvg.MINOR_VERSION)


def render_to_cache(job):
    """(name, cache file, svg, width, height): run in the workers."""
    name, path, svg, width, height = job
    try:
        x, y, pixels = trimmed(render(svg, width, height))
    except GLib.Error as error:
        raise SystemExit(f"{name}: {error.message}")
    data = io.BytesIO()    # numpy complains at length when it meets a full disk itself
    numpy.savez(data, at=numpy.array([x, y, width, height]), pixels=pixels)
    write(path, data.getvalue())


def sharpness(picture, scale):
    """Pixels a unit of this picture. Finer screens get no more than two, soft and fast-moving pictures fewer."""
    return min(scale, 2) * (picture.extra.get("density", 1) if scale > 1.25 else 1)


def render_all(pictures, scale, cache, pool):
    """The cached file of each picture at this scale, rendering those that are new."""
    cache.mkdir(parents=True, exist_ok=True)
    files, jobs = {}, {}
    for picture in pictures:
        fine = sharpness(picture, scale)
        width, height = picture.extra.get("pixels") or (round(picture.width * fine), round(picture.height * fine))
        path = cache / f"{key(picture, width, height)}.npz"
        files[picture.name] = path
        if not path.exists():
            jobs[path] = (picture.name, path, picture.svg, width, height)
    list(pool.map(render_to_cache, sorted(jobs.values(), key=lambda job: -job[-2] * job[-1])))
    return files


def load(path):
    """(x, y, full width, full height, pixels) of a cached picture."""
    with numpy.load(path) as data:
        return (*(int(value) for value in data["at"]), data["pixels"])
