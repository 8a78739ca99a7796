"""The two currencies: chips and banknotes, in every size that the screens need."""
from kit import *

for size in (43, 57, 78, 161):
    draw(f"ficha{size}_sk", size, size, chip(size / 2, size / 2, size / 2))
draw("fichad92_sk", 92, 92, group(chip(46, 46, 46), turn=-18, about=(46, 46)))
for width, height in ((77, 60), (84, 66), (106, 82)):
    draw(f"cashin{width}_sk", width, height, notes(0, 0, width, height))
