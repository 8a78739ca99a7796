#pragma once

namespace varlo {

/// What a chat knows about its line to the server. The friends' chat and the one with support each have their
/// own.
///
/// The server sends news only with its answers, and each only once. So after a lost answer everything must be
/// loaded again.
class ChatLine {
 public:
  /// Whether the server answers. False before its first answer, and from a lost poll to the next answer.
  bool open() const { return polls_ != LOST; }
  /// Whether the next poll may be sent. False while the last poll is unanswered. Also false after a lost
  /// poll, because then everything must be loaded first.
  bool mayPoll() const { return polls_ == ANSWERED; }
  /// Whether news may have been lost since the last load was requested. Then everything must be loaded again.
  bool stale() const { return news_ == STALE; }
  bool loading() const { return news_ == LOADING; }

  void pollSent() { polls_ = SENT; }
  void answered() { polls_ = ANSWERED; }
  void pollLost() {
    polls_ = LOST;
    news_ = STALE;
  }

  void loadSent() { news_ = LOADING; }
  /// Call this when the answer to a load has arrived. If news was lost after the load was requested, the
  /// answer may not contain that news. Then `stale` stays true, so that everything is loaded once more.
  void loaded() {
    if (news_ == LOADING) news_ = COMPLETE;
  }
  void newsLost() { news_ = STALE; }

 private:
  enum { LOST, SENT, ANSWERED } polls_ = LOST;
  enum { COMPLETE, LOADING, STALE } news_ = COMPLETE;
};

}  // namespace varlo
