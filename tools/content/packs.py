"""Which drawings share atlases, and where those lie. The programs ask for the same names: `MobSinglesAssetsManager`
and `MobAssetsManager`."""
from dataclasses import dataclass


@dataclass(frozen=True)
class Pack:
    archive: str
    inside: str     # its folder in the archive
    atlases: tuple  # the pages that the program loads; those that are not needed stay empty
    folders: tuple  # of assets/. A drawing belongs to the longest of all folders that holds it
    fonts: str = ""  # the bitmap fonts that lie beside it, by their pack in fonts.tsv


@dataclass(frozen=True)
class Tree:
    """The downloads of one program."""
    served: str  # its folder on the static host
    own: str     # its folder below work/ and needs/
    packs: tuple


def pages(name, count):
    return tuple(f"{name}{number}" for number in range(count))


def commons(name, count, *folders):
    return Pack("_base", "_base/commons", pages(name, count), tuple(f"rooms/{folder}" for folder in folders))


def hud(name, count, *folders):
    return Pack("_base", "_base/hud", pages(name, count), tuple(f"rooms/{folder}" for folder in folders))


ZAVI = Pack("zavi", "zavi", pages("zavi", 3), ("zavi",), "zavi")

SINGLES = Tree("mobile/singles/zavi/android/v21.03", "", (
    Pack("_base", "_base/commons", (*pages("main", 4), *pages("main_mirsolen", 12), "mobile0"), ("commons",), "commons"),
    Pack("_base", "_base/singles", (*pages("single", 3), "singleAd"), ("singles",)),
    ZAVI,
))

ROOMS = Tree("mobile/android/v21.23", "rooms", (
    # always loaded
    Pack("_base", "_base/commons", pages("main", 1), ("commons",), "commons"),
    commons("main_mirsolen", 4, "common", "popups", "profile", "vip", "rewards", "store", "missions", "live"),
    hud("hud_mirsolen", 2, "hud", "settings", "tourneys"),
    hud("hud_people", 2, "login", "chat", "support", "groups"),
    # loaded with their screens
    commons("main_ondemand_mirsolen", 1, "ondemand"),
    commons("compra_vip", 1, "store/vip"),
    commons("dailybonus", 2, "rewards/daily"),
    commons("feature_live", 2, "live/cards"),
    commons("feature_store", 2, "live/offers"),
    hud("compra", 1, "store/screen"),
    hud("compra_leprechaun", 2, "store/lucky"),
    hud("dailydeal", 2, "store/wheel"),
    hud("2x1_compra", 1, "store/limited"),
    hud("levelup", 1, "rewards/level"),
    hud("maratona", 2, "missions/marathon"),
    hud("profile", 2, "profile/screen"),
    hud("vip", 2, "vip/screen"),
    Pack("_base", "_base/lobby", pages("lobby", 1), ("rooms/lobby",)),
    Pack("_base", "_base/lobby", pages("loader_mobile", 1), ("rooms/loaders",)),
    ZAVI,
    Pack("zavi", "zavi", ("zavi_rooms0",), ("rooms/zavi",)),
    Pack("zavi", "zavi", ("loaderzavi",), ("rooms/loaders/zavi",)),
))

# Files whose pictures are on screen in every round. They need a few draw calls on one page, and a dozen when
# they are spread over several.
TOGETHER = {"zavi": ("scenery", "bar", "cards", "rack", "balls", "sun", "play", "icons")}
# Folders whose files ship with the program unchanged, and their folders there.
SHIPPED = {"splash": "embeds/splash", "particles": "embeds/particles", "scene3d": "embeds/scene3d",
           "rooms/splash": "embeds/rooms_splash"}
# The static host serves the files of this folder below commons/, for example "promo/promo_beach.jpg".
SERVED = "rooms/served"


def pack_of(tree, folder):
    """The pack of a drawing that lies in that folder, or None."""
    holders = [(len(one), pack) for pack in tree.packs for one in pack.folders if f"{folder}/".startswith(f"{one}/")]
    return max(holders, key=lambda holder: holder[0])[1] if holders else None
