/*
 * Puts one question to the player and blocks until it is settled. `ask` ties its listeners to the
 * local `open` and then runs the application's loop. A pressed button and `over` both finish
 * through `end`, while a closed window leaves `LEFT` in place.
 */
#include "app/startup_prompt.h"

#include "platform/app/app.h"
#include "platform/core/loop.h"
#include "platform/device/dialogs.h"

namespace app {

int StartupPrompt::ask(const std::string& text, const std::vector<std::string>& buttons,
                       const std::function<bool()>& over) {
  int answer = LEFT;
  if (!platform::App::open({})) return answer;
  platform::Object open;  // what is heard below ends with this question
  auto end = [&](int how) {
    answer = how;
    platform::App::ME->exit();
  };
  platform::App::ME->invoke.listen({&open, [this](const std::vector<std::string>& links) {
                                      links_.insert(links_.end(), links.begin(), links.end());
                                    }});
  platform::Loop::ME->everyTurn({&open, [&] {
                                   // Testing for `LEFT` keeps `OVER` from replacing a button's
                                   // index when another turn follows the press.
                                   if (answer == LEFT && over && over()) end(OVER);
                                 }});
  platform::Dialogs::ME->show({.body = text,
                               .buttons = buttons,
                               .back = static_cast<int>(buttons.size()) - 1,
                               .answer = {&open, end},
                               .forRestedHand = true});  // he may be tapping on since before a restart
  platform::App::ME->run();
  // A button's index is never negative, so here nobody has pressed one.
  if (answer < 0) platform::Dialogs::ME->withdraw();
  return answer;
}

}  // namespace app
