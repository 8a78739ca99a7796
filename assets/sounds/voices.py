"""The announcer."""


def lines():
    return []
