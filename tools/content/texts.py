"""Texts: reads the tables of assets/texts/, refuses what would go wrong on a screen, and writes one file a language.

A file that is written holds key, text, key, text, ... in UTF-8, each ended by a zero byte: it is read at every start.
"""
import re
import sys
from pathlib import Path

from files import write

FOLDER = Path(__file__).resolve().parents[2] / "assets" / "texts"
ENGLISH = "en_US"
ESCAPES = {"n": "\n", "s": " ", "\\": "\\"}


def placeholders(text):
    return set(re.findall(r"@\w+@", text))


def references(text):
    return re.findall(r"%([^%\s]*)%", text)


def faults_of(cells, languages):
    """What is wrong with the texts of one row, as they are written."""
    if len(cells) != len(languages):
        yield f"has {len(cells)} texts for {len(languages)} languages"
        return
    for language, cell in zip(languages, cells):
        if not cell or cell != cell.strip():
            yield f"{language} is empty, or begins or ends with a blank (write \\s for one that belongs there)"
        if any(sign not in ESCAPES for sign in re.findall(r"\\(.?)", cell)):
            yield f"{language} has a backslash that is none of \\n, \\s and \\\\"
        if placeholders(cell) != placeholders(cells[0]):
            yield f"{language} has other placeholders than {languages[0]}"


def read(folder):
    """The tables of a folder as {language: {key: text}}, and their faults."""
    texts, places, faults = {}, {}, []
    for path in sorted(folder.glob("[!.]*.tsv")):
        lines = enumerate(path.read_text(encoding="utf-8-sig").split("\n"), 1)
        rows = [(number, line.split("\t")) for number, line in lines if line and not line.startswith("#")]
        languages = rows[0][1][1:] if rows and rows[0][1][0] == "key" else []
        if ENGLISH not in languages or (texts and languages != list(texts)):
            faults.append(f"{path}: the first row must be `key` and the languages, the same in all tables")
            continue
        for language in languages:
            texts.setdefault(language, {})
        for number, (key, *cells) in rows[1:]:
            place = f"{path}:{number}: {key}"
            wrong = list(faults_of(cells, languages))
            if key in places:
                wrong.append(f"is there already: {places[key]}")
            places.setdefault(key, place)
            faults += [f"{place} {fault}" for fault in wrong]
            for language, cell in zip(languages, [] if wrong else cells):
                texts[language][key] = re.sub(r"\\(.)", lambda found: ESCAPES[found[1]], cell)
    for language, table in texts.items():
        for key, text in table.items():
            unknown = [name for name in references(text) if name not in places and not placeholders(name)]
            faults += [f"{places[key]} {language} refers to %{name}%, which is no key" for name in unknown]
    return texts, faults


def packed(table):
    return "".join(f"{key}\0{text}\0" for key, text in table.items())


def build(out):
    """English ships with the program and the host speaks every language; the first texts ship in all of theirs."""
    tables = {name: read(FOLDER / name) for name in ("", "first", "first_rooms")}
    faults = [fault for _, found in tables.values() for fault in found]
    if faults:
        sys.exit("\n".join(faults))
    game, _ = tables.pop("")
    write(out / "install" / "texts" / ENGLISH, packed(game[ENGLISH]))
    for language, table in game.items():
        write(out / "static" / "texts" / language, packed(table))
    for name, (first, _) in tables.items():
        for language, table in first.items():
            write(out / "install" / "texts" / name / language, packed(table))
