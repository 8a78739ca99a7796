#pragma once

#include <algorithm>
#include <utility>

#include "engine/context.h"

namespace engine {

/// Finds out which reports of the player's progress were lost, such as points in a tournament. The server adds up
/// what is reported. A report that has failed may have arrived all the same, so sending it again could count it
/// twice. Instead, the server's next count tells what is missing.
class Tally : public Object {
 public:
  /// Call this when a report is sent. Call the result with whether the server has answered it.
  Callback<bool> report(int count) {
    told_ += count;
    bool alone = underWay_++ == 0;
    return {this, [this, alone](bool answered) {
              --underWay_;
              lost_ |= !answered;
              const auto& context = *RemoteContext::ME;
              settled_ = std::max(settled_, answered && alone ? context.answeredRequest : context.requests);
            }};
  }
  /// Call this with each count from the server. Returns what must be reported again.
  int compare(int known) {
    if (underWay_ > 0 || RemoteContext::ME->answeredRequest < settled_) return 0;
    int missing = std::exchange(told_, known) - known;
    return std::exchange(lost_, false) ? std::max(missing, 0) : 0;
  }
  /// Whether something may have to be reported again. The server's next count will tell.
  bool lost() const { return lost_; }
  /// Whether a report has no answer yet.
  bool underWay() const { return underWay_ > 0; }

 private:
  int told_ = 0;  ///< the server's count if all reports have arrived
  int underWay_ = 0;
  bool lost_ = false;
  int settled_ = 0;  ///< the answers to requests before this one may lack a report
};

}  // namespace engine
