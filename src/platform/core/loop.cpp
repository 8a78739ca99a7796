#include "platform/core/loop.h"

namespace platform {

void Loop::post(Callback<> work) { posted_.push_back(std::move(work)); }

void Loop::everyTurn(Callback<> poll) { polls_.push_back(std::move(poll)); }

void Loop::bury(Ref<Object> object) {
  if (object) buried_.push_back(std::move(object));
}

void Loop::turn() {
  std::erase_if(polls_, [](const Callback<>& poll) { return !poll; });
  for (std::size_t i = 0; i < polls_.size(); ++i) {
    auto poll = polls_[i];
    guarded([&] { poll(); });
  }
  auto posted = std::exchange(posted_, {});
  for (auto& work : posted) guarded([&] { work(); });
}

void Loop::endFrame() {
  // An object's destructor may add more objects to the list of those to destroy. So repeat this until the
  // list is empty.
  while (!buried_.empty()) {
    auto gone = std::exchange(buried_, {});
  }
}

}  // namespace platform
