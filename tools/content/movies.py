"""Packed movies: pictures that move, turn, scale and fade frame by frame."""
import struct
import zlib


def packed(frames):
    """frames: for each frame its sprites (picture, alpha, a, b, c, d, x, y), the hindmost first. One raw DEFLATE stream."""
    def text(value):
        data = value.encode()
        return struct.pack(">H", len(data)) + data

    # The movie player layers the pictures in the order of this list.
    names = list(dict.fromkeys(sprite[0] for frame in frames for sprite in frame))
    most = {name: max(sum(sprite[0] == name for sprite in frame) for frame in frames) for name in names}
    head = struct.pack(">i", len(names)) + b"".join(text(name) + struct.pack(">I", most[name]) for name in names)
    data, table = b"", b""
    for frame in frames:
        start = len(data)
        for index, (name, alpha, *matrix) in enumerate(frame):
            data += text(name) + struct.pack(">7dI", alpha, *matrix, index)
        table += struct.pack(">III", start, len(data), len(frame))
    head += struct.pack(">Ii", len(head) + 12 * len(frames), len(frames))
    squeezer = zlib.compressobj(9, zlib.DEFLATED, -15)
    return squeezer.compress(head + table + data) + squeezer.flush()
