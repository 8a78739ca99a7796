"""Small things that every step of the content build needs: hashes, files that only change when they must, archives."""
import hashlib
import os
import zipfile
from pathlib import Path
from xml.etree import ElementTree


def digest(*parts):
    """A short name for what the parts hold; texts, numbers and bytes alike."""
    sha = hashlib.sha1()
    for part in parts:
        data = part if isinstance(part, bytes) else repr(part).encode()
        sha.update(len(data).to_bytes(8, "little") + data)
    return sha.hexdigest()[:20]


def write(path, data):
    """Writes `data` unless the file holds it already; never leaves half a file. True when it wrote."""
    path = Path(path)
    data = data.encode() if isinstance(data, str) else data
    if path.exists() and path.stat().st_size == len(data) and path.read_bytes() == data:
        return False
    path.parent.mkdir(parents=True, exist_ok=True)
    part = path.with_name(f"{path.name}.{os.getpid()}.part")
    part.write_bytes(data)
    part.replace(path)
    return True


def write_zip(path, entries):
    """Writes an archive of {entry name: bytes or path}, the same bytes for the same entries."""
    path = Path(path)
    path.parent.mkdir(parents=True, exist_ok=True)
    part = path.with_name(f"{path.name}.{os.getpid()}.part")
    with zipfile.ZipFile(part, "w") as archive:
        for name in sorted(entries):
            source = entries[name]
            data = source if isinstance(source, bytes) else Path(source).read_bytes()
            info = zipfile.ZipInfo(name, (2026, 1, 1, 0, 0, 0))
            packed = name.endswith((".atf", ".png", ".mp3"))  # these are compressed in themselves
            info.compress_type = zipfile.ZIP_STORED if packed else zipfile.ZIP_DEFLATED
            info.external_attr = 0o644 << 16
            archive.writestr(info, data)
    part.replace(path)


def write_needs(out, archive, entries):
    """Tells the program which pictures and sounds an archive must bring; it refuses one that lacks any."""
    names = [entry for entry in entries if entry.endswith(".mp3")]
    for entry, path in entries.items():
        if entry.endswith(".xml"):
            names += [region.get("name") for region in ElementTree.parse(path).getroot()]
    write(out / "install" / "needs" / f"{archive}.txt", "".join(f"{name}\n" for name in sorted(names)))
