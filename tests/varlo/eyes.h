#pragma once

#include <regex>
#include <utility>

#include <gtest/gtest.h>

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/navigation_services.h"
#include "platform/core/clock.h"
#include "platform/device/dialogs.h"
#include "platform/scene/layer.h"
#include "qorbin/log/utils.h"
#include "support/hands.h"
#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/hud/login/login_screen_controller.h"
#include "varlo/zavi/play/round_motion.h"
#include "varlo/zavi/screen/panel/auto_play_panel.h"
#include "varlo/zavi/screen/zavi.h"
#include "varlo/zavi/session/zavi_engine.h"
#include "view/touchable_component.h"

namespace varlo {

/// The eyes of a player. They fail the test when a press binds him to what he cannot have meant:
///
/// - A press brings something, and a second one at the same place, or of the same key, agrees to it. Who presses
///   twice has not read it, however slow he is.
/// - A hand that taps on pays greens, a ball whose price has jumped, or a round in a room that has only just opened.
/// - The second press of a double click gives up the extra balls, or picks a ball.
/// - A click on the button that ends autoplay does not end it.
///
/// They look at the picture, and at what the game does and sends. They never ask it whether a press counts.
class Eyes {
 public:
  explicit Eyes(const Hands& hands) : hands_(hands) {}

  /// Call this in each frame, after the game has heard the hands.
  void look() {
    if (!navigator()) return;
    if (hands_.pressedAt() != press_.at) notePress();
    constexpr double A_FRAME_AGO = 1.5 * Hands::FRAME;
    if (DeviceClock::ME->steadySeconds() - hands_.movedAt() < A_FRAME_AGO) judge();
    watchStopButton();
    deeds_.clear();
    auto* motion = zavi::RoundMotion::ME.get();
    playback_ = motion ? motion->state() : zavi::RoundMotion::State::IDLE;
    if (spent_ > 0) paid_ = std::exchange(spent_, 0);
    greens_ = MainStats::ME->cash();
    noteOffer();
    sight_ = lookAround();
    auto* room = zavi::ZaviEngine::ME.get();
    if (!room || room_ == room) return;
    room_ = room;
    enteredAt_ = DeviceClock::ME->steadySeconds();
    paid_ = 0;
    offer_ = {};
    room->SPENT.listen({&ear_, [this](int coins) {
                          if (!room_->newRound->freeSpin) spent_ = coins;  // else he has got them for it
                        }});
  }

  /// Call this with each line of the game's log, which has all that the game asks its servers for.
  void hear(const std::string& line) {
    static const std::pair<std::regex, const char*> BINDING[] = {
        {std::regex("ZuvInvitation\\["), "asks somebody to be his friend"},
        {std::regex("ZuvInvitationAnswer\\["), "answers an invitation"},
        {std::regex("ZuvRescue\\["), "calls a friend back"},
        {std::regex("ZuvGift\\["), "gives a present"},
        {std::regex("ZuvNewGroup\\["), "founds a group"},
        {std::regex("ZuvChatAction\\[.*,4\\]"), "clears a chat"},
        {std::regex("ZuvChatAction\\[.*,5,Z"), "blocks somebody"},
        {std::regex("ZuvChatAction\\[.*,7\\]"), "leaves a group"},
        {std::regex("MarathonTeamAction\\[\\w*,2,"), "invites somebody to his team"},
        {std::regex("MarathonTeamAction\\[\\w*,3,"), "sends somebody away"},
        {std::regex("MarathonTeamAction\\[\\w*,4,"), "joins a team"},
        {std::regex("MarathonTeamAction\\[\\w*,8,"), "leaves his team"},
        {std::regex("JamboreeJoinRequest\\["), "joins a team"},
        {std::regex("VipPackagePurchaseRequest\\["), "pays with his stars"},
        {std::regex("ProflPropagate\\["), "takes a name"},
    };
    if (!line.starts_with("< ")) return;
    for (const auto& [request, deed] : BINDING) {
      if (std::regex_search(line, request)) deeds_.emplace_back(deed);
    }
  }

 private:
  /// What he sees in one moment.
  struct Sight {
    Weak<DisplayObject> underHand;  ///< the button that the mouse would press
    Weak<DisplayObject> there;      ///< the same, or one that is off
    std::string pages;              ///< all that is open
    int question = 0;               ///< the number of the device's dialog, if it has more than one answer
    bool account = false;           ///< whether the login asks him to give up his account
  };
  struct Press {
    double at = -1000;
    SDL_Scancode key = SDL_SCANCODE_UNKNOWN;  ///< unknown for the mouse
    Point place;
    Sight before;  ///< what he saw just before it
  };

  // 0.7 and 3 seconds, less the frames by which the eyes may be late
  static constexpr double REST = 0.65, ARRIVAL = 2.9;

  struct Offer {
    int phase = 0;              ///< of the room, between rounds
    std::pair<int, int> price;  ///< of an extra ball, in cash and coins
    bool operator==(const Offer&) const = default;
  };

  void notePress() {
    constexpr double SLOWEST_SECOND_PRESS = 1.5, SAME_PLACE = 20;
    Press last = std::exchange(press_, {hands_.pressedAt(), hands_.pressedKey(), hands_.place(), sight_});
    pause_ = press_.at - last.at;
    stops_ = false;
    // other keys do nothing in the game
    constexpr SDL_Scancode USED[] = {SDL_SCANCODE_UNKNOWN, SDL_SCANCODE_RETURN, SDL_SCANCODE_SPACE,
                                     SDL_SCANCODE_ESCAPE,  SDL_SCANCODE_UP,     SDL_SCANCODE_DOWN,
                                     SDL_SCANCODE_LEFT,    SDL_SCANCODE_RIGHT};
    if (std::ranges::count(USED, press_.key)) tappedAt_ = press_.at;
    double slipped = (press_.place - last.place).length();
    bool here = slipped < SAME_PLACE;
    bool same = press_.key == last.key && (press_.key || slipped < Hands::SLIP);
    bool brought = press_.key || !here ? press_.before.pages != last.before.pages
                                       : press_.before.underHand != last.before.underHand;
    repeats_ = same && pause_ < SLOWEST_SECOND_PRESS;
    pressesWhatHasCome_ = repeats_ && brought;
    constexpr double DOUBLE_CLICK = 0.55;
    doubleClicksOnNews_ = repeats_ && !press_.key && pause_ < DOUBLE_CLICK && slipped == 0 &&
                          press_.before.there != last.before.there;
    newQuestion_ = press_.before.question != last.before.question ? press_.before.question : 0;
  }

  /// Notes what the room sells, and whether he has rested since it does.
  void noteOffer() {
    double now = DeviceClock::ME->steadySeconds();
    Offer offer;
    if (room_ && room_->round) {
      if (auto price = room_->round->extraStake()) offer.price = {price->cash, price->coins};
    } else if (auto* room = zavi::Zavi::ME.get()) {
      offer.phase = static_cast<int>(room->phase());
    }
    if (offer != std::exchange(offer_, offer)) {
      offeredAt_ = now;
      hasRested_ = false;
    }
    hasRested_ = hasRested_ || now - std::max(offeredAt_, tappedAt_) >= REST;
  }

  bool seesStopButton() const {
    auto* panel = zavi::AutoPlayPanel::ME.get();
    if (!panel || !AutoPlayController::ME->running() || !navigator()->primaryInFront() ||
        Dialogs::ME->current())
      return false;
    for (const DisplayObject* part = panel->getChildAt(1).get(); part; part = part->parent()) {
      if (!part->visible() || part->alpha() < 1) return false;
    }
    return true;
  }
  /// Who has seen the button for a moment, and clicks it calmly, wants to end autoplay.
  void watchStopButton() {
    double now = DeviceClock::ME->steadySeconds();
    if (!seesStopButton()) {
      stopUnseenAt_ = now;
      if (!AutoPlayController::ME->autoPlay() || Dialogs::ME->current()) stops_ = false;
    }
    bool pressedNow = press_.at > now - 1.5 * Hands::FRAME && !press_.key && hands_.presses();
    if (pressedNow && pause_ > REST && press_.at - stopUnseenAt_ > REST) {
      auto place = zavi::AutoPlayPanel::ME->getChildAt(1)->bounds(Layer::current()->stage());
      stops_ =
          Rectangle{place.x + 20, place.y + 20, place.width - 40, place.height - 40}.contains(press_.place);
    }
    if (!stops_ || hands_.presses() || now - hands_.movedAt() < 3 * Hands::FRAME) return;
    stops_ = false;
    if ((hands_.place() - press_.place).length() < 10) complain("ends autoplay, which goes on");
  }

  /// Finds out what the last movement of the hands has done, and whether he can have meant it.
  void judge() {
    if (!hasRested_ && !AutoPlayController::ME->running()) {
      if (MainStats::ME->cash() < greens_) complain("taps on and pays greens");
      bool known = DeviceClock::ME->steadySeconds() - enteredAt_ >= ARRIVAL;
      bool usual =
          paid_ > 0 ? !room_->round || room_->round->extrasDrawn() <= 0 || spent_ < 2 * paid_ : known;
      if (spent_ > 0 && !usual)
        complain("taps on and pays " + std::to_string(spent_) + " after " + std::to_string(paid_));
    }
    if (doubleClicksOnNews_ && !AutoPlayController::ME->running()) {
      using State = zavi::RoundMotion::State;
      auto* motion = zavi::RoundMotion::ME.get();
      auto state = motion ? motion->state() : State::IDLE;
      if (playback_ == State::OFFERING && state == State::COLLECTING)
        complain("presses twice and gives up the extra balls");
      if (playback_ == State::PICKING && state != playback_) complain("presses twice and picks a ball");
    }
    if (press_.before.account && LoginScreenController::ME->has(LoginScreenStates::REQUESTING))
      deeds_.emplace_back("gives up his account");
    if (pressesWhatHasCome_) {
      for (const auto& deed : deeds_) complain("presses twice and " + deed);
    }
    if (repeats_ && newQuestion_ && openQuestion() != newQuestion_)
      complain("presses twice and answers \"" + question_ + "\"");
  }
  void complain(const std::string& what) const {
    const auto& log = Utils::loggerImpl()->getBuffer();
    std::string by = press_.key ? SDL_GetScancodeName(press_.key)
                                : logText(press_.place.x) + "," + logText(press_.place.y);
    ADD_FAILURE() << "he " << what << ": " << by << ", " << pause_ << " seconds after the last press\n"
                  << log.substr(log.size() - std::min<std::size_t>(log.size(), 3000));
  }

  Sight lookAround() {
    Sight sight;
    for (auto* part = Layer::current()->stage().hitTest(hands_.place()); part && !sight.underHand;) {
      auto* button = dynamic_cast<TouchableComponent*>(part);
      if (button && !sight.there) sight.there = button;
      if (button && button->enabled()) sight.underHand = button;
      part = part->parent();
    }
    for (const auto* page : std::initializer_list<const domain::Screen*>{
             navigator()->primary(), navigator()->secondary(), navigator()->popup()}) {
      sight.pages += (page ? page->id : "") + ",";
    }
    auto* login = LoginScreenController::ME.peek();
    sight.account = login && login->screen() && login->shows(LoginScreenStates::REPLACE);
    if (sight.account) sight.pages += "account";
    sight.question = openQuestion();
    if (sight.question) question_ = Dialogs::ME->current()->title + ": " + Dialogs::ME->current()->body;
    return sight;
  }
  static int openQuestion() {
    const auto* dialog = Dialogs::ME->current();
    return dialog && dialog->buttons.size() > 1 ? dialog->number : 0;
  }

  const Hands& hands_;
  Sight sight_;                      ///< in the last frame
  Press press_;                      ///< the last one
  double pause_ = 0;                 ///< before it
  bool repeats_ = false;             ///< whether it is the second one at its place, or of its key
  bool pressesWhatHasCome_ = false;  ///< and has met something else than the first one
  bool doubleClicksOnNews_ = false;  ///< whether it is a double click, and only the second one has met this
  int newQuestion_ = 0;              ///< a dialog that has opened between the two
  std::string question_;             ///< the words of the last dialog
  std::vector<std::string> deeds_;   ///< what he has done since the last frame that cannot be taken back
  int greens_ = 0;                   ///< what he had in the last frame
  int spent_ = 0;                    ///< on balls since the last frame, in coins
  int paid_ = 0;                     ///< the last price that he has paid in this room
  Weak<zavi::ZaviEngine> room_;
  double enteredAt_ = 0;
  Offer offer_;
  double offeredAt_ = 0;
  double tappedAt_ = 0;
  bool hasRested_ = false;
  zavi::RoundMotion::State playback_{};  ///< in the last frame
  double stopUnseenAt_ = 0;              ///< when the button that ends autoplay was last not to be seen
  bool stops_ = false;                   ///< whether he has pressed it
  Object ear_;
};

}  // namespace varlo
