"""PLAY and its neighbours."""
from kit import *

for look, end in zip(LOOKS, ("btidleplay", "btnhitplay", "btoffplay")):
    draw(end, 226, 110, plate(0, 0, 226, 110, RED, look))
