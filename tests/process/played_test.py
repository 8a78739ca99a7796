#!/usr/bin/python3
"""Starts the built program as a newcomer does, with an empty home and a real window, and plays a round in it. The
pictures for his screen can't be made.

    played_test.py build/sanitize/varlo [--rooms]
"""
import os
import shutil
import signal
import sqlite3
import subprocess
import sys
import tempfile
import time
from contextlib import closing, contextmanager
from pathlib import Path

PATIENCE = 120  # seconds for each step, on a machine that is busy with the other tests
# Places on the stage of 768 x 1024.
GUEST, AGE, FIRST_AGE_AND_CONFIRM, PLAY = (384, 806), (384, 336), (384, 460), (384, 680)


@contextmanager
def running(command, **how):
    process = subprocess.Popen(command, **how)
    try:
        yield process
    finally:
        process.kill()
        process.wait()


class Game:
    def __init__(self, process, environment, books):
        self.process, self.environment, self.books = process, environment, books

    def xdotool(self, *words):
        return subprocess.run(["xdotool", *map(str, words)], env=self.environment, capture_output=True, text=True).stdout

    def window(self):
        return self.xdotool("search", "--onlyvisible", "--pid", self.process.pid).split()[-1:]

    def tap(self, *places):
        for window in self.window():
            size = dict(line.split("=") for line in self.xdotool("getwindowgeometry", "--shell", window).split())
            for x, y in places if size else ():    # a window may just have closed
                self.xdotool("mousemove", "--window", window, x * int(size["WIDTH"]) // 768, y * int(size["HEIGHT"]) // 1024,
                             "mousedown", 1, "sleep", 0.1, "mouseup", 1, "sleep", 0.8)

    def coins(self):
        """The player's, in the books of the host; None while it knows nobody."""
        return self.ask("max(coins)")

    def ask(self, what):
        """A number from the list of players."""
        try:
            with closing(sqlite3.connect(f"file:{self.books}?mode=ro", uri=True)) as database:
                return database.execute(f"SELECT {what} FROM players").fetchone()[0]
        except sqlite3.OperationalError:
            return None

    def until(self, what, happened, *places):
        end = time.monotonic() + PATIENCE
        while not happened():
            if self.process.poll() is not None:
                sys.exit(f"the program ended with {self.process.returncode} before {what}")
            if time.monotonic() > end:
                sys.exit(f"waited in vain for {what}")
            self.tap(*places)
            time.sleep(0.2)


def play(game, rooms):
    game.until("the host knew a player", lambda: game.coins() is not None, *[GUEST] * rooms)
    first = game.coins()
    way_in = [AGE, FIRST_AGE_AND_CONFIRM, FIRST_AGE_AND_CONFIRM] * rooms
    game.until("a round was paid", lambda: game.coins() not in (first, None), *way_in, PLAY)
    # Until all balls of this round are drawn, the button must sell neither another ball nor another round.
    paid = game.coins()
    game.until("the round was played", lambda: game.coins() not in (paid, None), PLAY)
    # A second start hands its link to the open game, and ends.
    second = subprocess.run([*game.process.args, "varlo://open?goto=shop"], env=game.environment, timeout=PATIENCE)
    if second.returncode != 0 or game.process.poll() is not None:
        sys.exit(f"the second start ended with {second.returncode}, the open game with {game.process.returncode}")
    game.process.terminate()
    if game.process.wait(PATIENCE) != 0:
        sys.exit(f"the program ended with {game.process.returncode}")


@contextmanager
def desk(size):
    """The environment of a newcomer with a display of this size."""
    # Without "-noreset" the server restarts whenever its last client leaves, as xdotool does before the game has a
    # window. A game that connects at that moment finds no display.
    screen = ["Xvfb", "-displayfd", "1", "-screen", "0", f"{size}x24", "-nolisten", "tcp", "-noreset"]
    with tempfile.TemporaryDirectory() as home, running(screen, stdout=subprocess.PIPE, stderr=subprocess.DEVNULL) as server:
        environment = {name: value for name, value in os.environ.items() if not name.startswith(("XDG_", "WAYLAND_"))}
        environment.update(HOME=home, DISPLAY=f":{int(server.stdout.readline())}", SDL_VIDEODRIVER="x11", LANG="en_US.UTF-8")
        # The window's graphics driver leaks memory. It is unloaded before the leak checker can tell that the
        # blocks are the driver's.
        environment["ASAN_OPTIONS"] = environment.get("ASAN_OPTIONS", "") + ":detect_leaks=0"
        yield environment


def check_pictures(program, *options):
    """Which pictures does the program have made on which display? Does Ctrl+C end it meanwhile?"""
    with tempfile.TemporaryDirectory(dir=Path(program).parent) as folder:
        bare = Path(folder, "varlo")    # has no content beside it
        bare.hardlink_to(program)
        command = [bare, "--make", "sh -c 'echo making; exec sleep 1000'", *options]
        with desk("800x600") as environment, \
                running(command, env=environment, stdout=subprocess.PIPE, start_new_session=True) as game:
            game.stdout.readline()
            os.killpg(game.pid, signal.SIGINT)
            game.wait(PATIENCE)
        for size, expected in ("1366x768", "1x1"), ("1920x1200", "1x1"), ("2560x1440", "1x2"), ("3840x2160", "1x2"):
            command = [bare, "--make", "sh -c 'echo $2; exit 1' say", *options]
            with desk(size) as environment, running(command, env=environment, stdout=subprocess.PIPE, text=True) as game:
                said = game.stdout.readline().strip()
            if said != expected:
                sys.exit(f"on a display of {size} the program has the pictures '{said}' made, not {expected}")


def main():
    program, rooms = sys.argv[1:], "--rooms" in sys.argv
    check_pictures(*program)
    program += "--screen", "1080x1920@480", "--make", "false"    # who gets no pictures for his screen plays with the usual ones
    with desk("320x400") as environment, tempfile.TemporaryDirectory(dir=Path(program[0]).parent) as folder:
        for name in "install", "static":
            Path(folder, name).symlink_to(Path("..", name))
        program[0] = shutil.copy2(program[0], folder)    # it is updated below, and other tests may just be starting theirs
        books = Path(environment["HOME"], ".local/share/varlo", "rooms" * rooms, "players.db")
        with running(program, env=environment) as process:
            game = Game(process, environment, books)
            play(game, rooms)
        starts = game.ask("sum(logins)")
        former = shutil.copy(books, books.with_name("former"))
        for key in books.parent.glob("master.key*"):    # nobody can read the device's id without it
            key.unlink()
        with running(program, env=environment) as process:
            game = Game(process, environment, books)
            game.until("the player was there again", lambda: game.ask("sum(logins)") > starts)
            if game.ask("count(*)") != 1:
                sys.exit("a device without its key has got a new player")
            os.replace(shutil.copy2(program[0], program[0] + ".updated"), program[0])
            shutil.copyfile(former, books)    # the game starts again by itself
            game.until("the copied account was played", lambda: (game.ask("sum(logins)") or 0) > starts, PLAY)
            while books.parent.exists():    # he wants to begin anew; the game may just be writing there
                shutil.rmtree(books.parent, ignore_errors=True)
            process.send_signal(signal.SIGHUP)    # and closes the terminal
            if process.wait(PATIENCE) != 0 or books.parent.exists():
                sys.exit(f"the program ended with {process.returncode}, or has made its deleted folder again")


if __name__ == "__main__":
    main()
