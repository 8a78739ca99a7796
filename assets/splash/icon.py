"""The icon of the window: the sun."""
from kit import *

draw("Icon", 176, 176, sun_rays(88, 88, 85) + sun_body(88, 88, 65) + group(sun_face("beam"), at=(88 - 36 * 1.1, 50), scale=1.1),
     pixels=(256, 256))
