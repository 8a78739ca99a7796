"""The screen classes that art is made for, and how their files are named."""
from dataclasses import dataclass


@dataclass(frozen=True)
class Screen:
    family: str    # class id in file names
    step: int      # 1 to 3, also in file names
    scale: float   # pixels a unit
    fonts: str = ""  # suffix of another class whose fonts this one takes

    @property
    def folder(self):
        return f"{self.family.lower()}x{self.step}"

    @property
    def suffix(self):
        return f"_{self.family}" + (f"{self.step}x" if self.step > 1 else "")

    @property
    def font_suffix(self):
        return self.fonts or self.suffix


SCREENS = {
    "1x1": Screen("M1", 1, 1),
    "1x2": Screen("M1", 2, 2),
    "1x3": Screen("M1", 3, 2048 / 768),
    "2x1": Screen("M2", 1, 320 / 768),
    "2x2": Screen("M2", 2, 640 / 768),
    "3x1": Screen("M3", 1, 640 / 768, fonts="_M22x"),
    "3x2": Screen("M3", 2, 750 / 768),
    "3x3": Screen("M3", 3, 1080 / 768),
}
USUAL = ("1x1", "1x2")
