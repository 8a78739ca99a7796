"""The drawing kit, in one import: `from kit import *`. See ../README.md."""
from .paint import *  # colours, light, elements, letters; draw, particle, movie
from .pieces import *  # balls, buttons, panels, money, stars, festive letters
from .coast import *  # clouds, palms, the beach, the fair
from .host import *  # the sun
from .karts import *  # the kart and its driver
from .stalls import *  # the app with many rooms: awnings, signs, posters, buttons with a sign, treasure, gems
