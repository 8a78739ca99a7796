"""The content build reads the tables of texts as a translator means them, and refuses his slips."""
import sys
import tempfile
import unittest
from pathlib import Path

sys.path.insert(0, str(Path(__file__).resolve().parents[2] / "tools" / "content"))
import texts  # noqa: E402

HEAD = "key|en_US|pt_BR\n"


def read(*tables):
    with tempfile.TemporaryDirectory() as folder:
        for number, table in enumerate(tables):
            Path(folder, f"{number}.tsv").write_bytes(table.replace("|", "\t").encode())
        return texts.read(Path(folder))


class Tables(unittest.TestCase):
    def test_reads_what_a_spreadsheet_saves(self):
        found, faults = read("\ufeff# words\r\nkey|en_US|pt_BR\r\n\r\nhi|Hi,\\n@name@\\s|Olá, @name@ \\\\n\r\n",
                             HEAD + "more|5% or 9% %hi% %@unit@%|%@unit@%\n")
        self.assertEqual(faults, [])
        self.assertEqual((found["en_US"]["hi"], found["pt_BR"]["hi"]), ("Hi,\n@name@ ", "Olá, @name@ \\n"))

    def test_refuses_what_would_go_wrong_on_a_screen(self):
        for tables, fault in [
            ([HEAD + "a|A\n"], "0.tsv:2: a has 1 texts for 2"),
            ([HEAD + "a|A|\n"], "pt_BR is empty"),
            ([HEAD + "a|A |B\n"], "ends with a blank"),
            ([HEAD + "a|A\\t|B\n"], "backslash"),
            ([HEAD + "a|@num@|@NUM@\n"], "other placeholders"),
            ([HEAD + "a|A|%b%\n"], "refers to %b%"),
            ([HEAD + "a|A|B\n", HEAD + "a|A|B\n"], "1.tsv:2: a is there already"),
            ([HEAD + "a|A|B\n", "key|en_US\nb|B\n"], "the same in all tables"),
            (["a|A|B\n"], "the first row"),
        ]:
            with self.subTest(fault):
                self.assertIn(fault, "\n".join(read(*tables)[1]))


if __name__ == "__main__":
    unittest.main()
