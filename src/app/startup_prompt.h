#pragma once

#include <functional>
#include <string>
#include <vector>

namespace app {

/// Speaks with the player before the game opens, for example while pictures are made for his display.
///
/// Each question has a window of its own. It obeys what the game's window obeys, such as Ctrl+C. A further start
/// of the program brings it to the front, and the game gets the links of that start when it opens.
class StartupPrompt {
 public:
  explicit StartupPrompt(std::vector<std::string> links) : links_(std::move(links)) {}

  /// The player's answer: the index of the pressed button, `OVER`, or `LEFT` when he has closed the window.
  static constexpr int OVER = -1, LEFT = -2;
  /// Shows a text until the player answers, or until `over` returns true.
  int ask(const std::string& text, const std::vector<std::string>& buttons,
          const std::function<bool()>& over = {});

  /// The links of all starts so far.
  const std::vector<std::string>& links() const { return links_; }

 private:
  std::vector<std::string> links_;
};

}  // namespace app
