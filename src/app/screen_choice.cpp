#include "app/screen_choice.h"

#include <chrono>
#include <csignal>
#include <future>
#include <iostream>
#include <thread>

#include <spawn.h>
#include <sys/wait.h>

#include "platform/app/window.h"
#include "platform/device/device_info.h"
#include "platform/files/file.h"
#include "varlo/rooms/start/screen_profile.h"
#include "varlo/shell/screen_class.h"

namespace app {

namespace {

constexpr const char* USUAL = "1x1";  ///< the pictures for a screen of the usual size

/// The pictures that the program has on a screen, by the name that tools/content/build.py knows: "1x2" for "m1x2".
std::string picturesFor(const platform::Screen& screen, bool rooms) {
  auto memory = static_cast<double>(platform::DeviceInfo::ME->totalMemory());
  const auto& kind =
      rooms ? varlo::ScreenProfile::getAssetsProps(screen, memory) : varlo::ScreenClass::of(screen);
  return kind.id().substr(1);
}

/// Runs a command, and returns how it has ended, as `waitpid` tells it. During `std::system`, the game would
/// not hear Ctrl+C.
int execute(std::string command) {
  char shell[] = "/bin/sh", option[] = "-c";
  char* arguments[] = {shell, option, command.data(), nullptr};
  pid_t process = 0;
  int end = -1;
  if (::posix_spawn(&process, shell, nullptr, nullptr, arguments, environ) == 0) {
    while (::waitpid(process, &end, 0) < 0 && errno == EINTR) {
    }
  }
  return end;
}

enum class Making : std::uint8_t { DONE, FAILED, LEFT };

/// Has pictures made by a command. Meanwhile a window says so. The player need not wait if he `canPlay` without
/// them.
Making make(const std::string& command, bool canPlay, StartupPrompt& prompt) {
  // "exec" leaves no shell between this program and the command, which ends when this program does.
  std::packaged_task<int()> work([order = "exec nice " + command] { return execute(order); });
  auto result = work.get_future();
  auto isOver = [&] {
    // The work begins when the window is open. It would inherit the pipes of programs that the window's libraries
    // start, and these libraries would wait until it ends.
    if (work.valid()) std::thread(std::move(work)).detach();
    return result.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  };
  const auto& device = *platform::DeviceInfo::ME;
  int answer = prompt.ask(
      device.says("The game's pictures are being made for this display. That takes about half a minute.",
                  "As imagens do jogo estão sendo feitas para esta tela. Isso leva cerca de meio minuto."),
      {canPlay ? device.says("Play without them", "Jogar sem elas") : device.says("Exit", "Sair")}, isOver);
  if (answer == StartupPrompt::OVER) {
    int end = result.get();
    // Ctrl+C ends the command, too. The game may hear of that before it hears the key.
    if (WIFSIGNALED(end) && WTERMSIG(end) == SIGINT) return Making::LEFT;
    return end == 0 ? Making::DONE : Making::FAILED;
  }
  return canPlay && answer != StartupPrompt::LEFT ? Making::FAILED : Making::LEFT;
}

}  // namespace

std::optional<platform::Screen> chooseScreen(const CommandLine& line, StartupPrompt& prompt) {
  auto areThere = [&](const std::string& pictures) {
    return platform::File::install((line.rooms ? "made/rooms-" : "made/singles-") + pictures).exists();
  };
  const std::string run = line.rooms ? "./run --rooms" : "./run";
  const platform::Screen usual;
  const bool canPlay = areThere(USUAL);
  auto screen = line.screen ? *line.screen : platform::Window::screenForDisplay();
  for (std::string pictures = picturesFor(screen, line.rooms);; pictures = USUAL, screen = usual) {
    if (areThere(pictures)) return screen;
    if (!line.maker.empty()) {
      auto order = line.maker + " --screen " + pictures + (line.rooms ? " --rooms" : "");
      auto making = make(order, canPlay, prompt);
      if (making == Making::LEFT) return std::nullopt;
      if (making == Making::DONE) return screen;
    }
    if (pictures == USUAL) break;
    std::cerr << "The pictures for this display are missing, so the game plays with the usual ones. " << run
              << " makes them." << std::endl;
  }
  if (!line.host.empty()) return usual;  // that host may have the pictures
  const auto& device = *platform::DeviceInfo::ME;
  platform::App::giveUp(device.says("The game's pictures are missing. To make them, start ",
                                    "Faltam as imagens do jogo. Para fazê-las, inicie ") +
                        run + ".");
  return std::nullopt;
}

}  // namespace app
