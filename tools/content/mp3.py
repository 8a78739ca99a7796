"""MP3 files whose ends are exact to the sample, so that loops join without a gap."""
import ctypes
import os
import subprocess
import tempfile
import wave

import numpy as np

RATE = 44100
# A loop is encoded with a part of its end in front and a part of its start at the end. So both ends sound as
# they do when the loop repeats. The file tells players how much to skip, in two numbers of 12 bits that also
# include the encoder's delay.
BEFORE, AFTER = 2304, 1152


def encode(samples, quality, loop=False):
    """Stereo samples as the bytes of a file. quality is the coder's, from 0 (best) to 9."""
    if loop:
        samples = np.take(samples, np.arange(-BEFORE, len(samples) + AFTER), axis=0, mode="wrap")
    whole = np.ascontiguousarray(np.clip(samples, -1, 1) * 0x7FFFFF, "<i4")
    with tempfile.TemporaryDirectory() as folder:  # only a file gets its gaps written, a pipe does not
        source, path = os.path.join(folder, "sound.wav"), os.path.join(folder, "sound.mp3")
        with wave.open(source, "wb") as file:
            file.setparams((2, 3, RATE, 0, "NONE", ""))
            file.writeframes(whole.view(np.uint8).reshape(-1, 4)[:, :3].tobytes())
        subprocess.run(["lame", "--quiet", "-m", "j", "-V", str(quality), source, path], check=True)
        with open(path, "rb") as file:
            coded = file.read()
    return skip_more(coded, BEFORE, AFTER) if loop else coded


def skip_more(coded, before, after):
    """Adds to the gaps that the file's first frame tells, and signs that frame again."""
    frame = bytearray(coded[:192])
    at = max(frame.find(b"Xing"), frame.find(b"Info")) + 141
    gaps = int.from_bytes(frame[at:at + 3], "big")
    start, end = (gaps >> 12) + before, (gaps & 0xFFF) + after
    if at < 141 or max(start, end) > 0xFFF:
        raise ValueError("no room for the gaps")
    frame[at:at + 3] = (start << 12 | end).to_bytes(3, "big")
    frame[190:192] = checksum(frame[:190]).to_bytes(2, "big")
    return bytes(frame) + coded[192:]


def checksum(data):
    rest = 0
    for byte in data:
        rest ^= byte
        for _ in range(8):
            rest = rest >> 1 ^ (0xA001 if rest & 1 else 0)
    return rest


def decode(path):
    """The samples as the game hears them: by the same library."""
    library = ctypes.CDLL("libmpg123.so.0")
    library.mpg123_new.restype = ctypes.c_void_p
    library.mpg123_init()
    player = ctypes.c_void_p(library.mpg123_new(None, None))
    force_stereo_float = 0x8 | 0x400 | 0x20
    library.mpg123_param(player, 2, ctypes.c_long(force_stereo_float), ctypes.c_double(0))
    if library.mpg123_open(player, os.fsencode(path)):
        raise ValueError(f"{path} does not open")
    library.mpg123_getformat(player, *(ctypes.byref(ctypes.c_long()) for _ in range(3)))
    data, room, size = bytearray(), ctypes.create_string_buffer(1 << 18), ctypes.c_size_t()
    while library.mpg123_read(player, room, ctypes.c_size_t(len(room)), ctypes.byref(size)) == 0 or size.value:
        data += room.raw[:size.value]
    library.mpg123_delete(player)
    return np.frombuffer(data, np.float32).reshape(-1, 2).astype(float)
