"""Small things that every step of the content build needs: hashes, files that only change when they must, archives,
processes that share the work."""
import ctypes
import hashlib
import os
import signal
import time
import zipfile
from concurrent.futures import ProcessPoolExecutor
from contextlib import contextmanager
from pathlib import Path
from xml.etree import ElementTree


def workers(count):
    """Processes that share the work. When one is killed, as happens when memory runs out, the build ends with an
    error and does not wait for it."""
    return ProcessPoolExecutor(count, initializer=end_with, initargs=(os.getpid(),))


def end_with(parent):
    """Ends this process when its parent is killed. Otherwise it would go on, or wait for ever for work, and keep others
    waiting for the lock."""
    PR_SET_PDEATHSIG = 1
    ctypes.CDLL(None).prctl(PR_SET_PDEATHSIG, signal.SIGKILL)
    if os.getppid() != parent:    # it was killed before
        os._exit(1)


def digest(*parts):
    """A short name for what the parts hold; texts, numbers and bytes alike."""
    sha = hashlib.sha1()
    for part in parts:
        data = part if isinstance(part, bytes) else repr(part).encode()
        sha.update(len(data).to_bytes(8, "little") + data)
    return sha.hexdigest()[:20]


@contextmanager
def replacing(path):
    """A file to write, which takes the place of `path` when it is whole."""
    part = path.with_name(f"{path.name}.{os.getpid()}.part")
    try:
        yield part
        part.replace(path)
    finally:
        part.unlink(missing_ok=True)    # left after an error, it would keep a full disk full


def write(path, data):
    """Writes `data` unless the file holds it already; never leaves half a file."""
    path = Path(path)
    data = data.encode() if isinstance(data, str) else data
    if path.exists() and path.stat().st_size == len(data) and path.read_bytes() == data:
        return
    path.parent.mkdir(parents=True, exist_ok=True)
    with replacing(path) as part:
        part.write_bytes(data)


def write_archive(path, entries):
    """Writes an archive of {entry name: file} unless it holds these already. True when it wrote."""
    stamp = digest(sorted((entry, digest(file.read_bytes())) for entry, file in entries.items()))
    mark = path.with_name(f".{path.stem}.stamp")
    if mark.exists() and mark.read_text() == stamp and path.exists():
        return False
    path.parent.mkdir(parents=True, exist_ok=True)
    with replacing(path) as part, zipfile.ZipFile(part, "w") as archive:
        for entry, file in sorted(entries.items()):
            info = zipfile.ZipInfo(entry, (2026, 1, 1, 0, 0, 0))  # the same bytes for the same entries
            packed = entry.endswith((".atf", ".png", ".mp3"))  # these are compressed in themselves
            info.compress_type = zipfile.ZIP_STORED if packed else zipfile.ZIP_DEFLATED
            info.external_attr = 0o644 << 16
            archive.writestr(info, file.read_bytes())
    mark.write_text(stamp)
    return True


def renew(version):
    """Makes the game download its content again, because the number in this file changes. It is the time in minutes, so
    that different builds have different numbers."""
    write(version, f"{int(time.time()) // 60}\n")


def keep_only(folder, files):
    """Removes what earlier builds made below this folder and this one no longer makes."""
    for path in folder.rglob("[!.]*"):
        if path.is_file() and path not in files:
            path.unlink()


def write_needs(out, archive, entries):
    """Tells the program which pictures and sounds an archive must bring; it refuses one that lacks any."""
    names = [entry for entry in entries if entry.endswith(".mp3")]
    for entry, path in entries.items():
        if entry.endswith(".xml"):
            names += [region.get("name") for region in ElementTree.parse(path).getroot()]
    write(out / "install" / "needs" / f"{archive}.txt", "".join(f"{name}\n" for name in sorted(names)))
