"""Messages come and go."""
from recipe import *


@sound(0.3, room=0.1)
def zuv_send_message(rng):
    """Off it goes."""
    return [(0, -2, -0.2, whoosh, "c5", 0.5, 0.2), (0.1, 0, 0.2, marimba, "g5", 0.5)]


@sound(0.5, room=0.2)
def INCOMING_SUPPORT_MESSAGE(rng):
    """A knock at the door."""
    return [(0, 0, 0, marimba, "g5", 0.5), (0.11, 0, 0, marimba, "c6", 0.5)]
