#pragma once

#include <map>
#include <set>

#include "domain/money/main_stats.h"
#include "engine/data/protocol.h"
#include "engine/net/tally.h"
#include "varlo/features/missions/mission_services.h"

namespace engine {
class DataHandler;
}

namespace varlo {

class MissionKickProcessor;

/// The base of the four mission controllers. Each keeps the mission that the server has sent last, requests
/// news on the ticks of the ping timer and when a mission begins or ends, and reports what the player does.
/// The server counts the progress. Nothing is sent before `initiate`, which the program with one room never
/// calls.
class MissionKeeper : public Object {
 public:
  /// Starts to ask for this kind of mission. Call this once, after the player's welcome.
  void initiate();
  /// Requests the current mission with all its data.
  virtual void request() = 0;
  /// Requests the mission's data again if it may be out of date. Call this when the player opens the
  /// missions.
  virtual void checkRequest() = 0;

  // Questions about the current mission. The answer is false while the server has not sent one.
  virtual bool running() const = 0;
  /// Whether the mission has a task for the game with the name `category`, such as "zavi". The name must be
  /// in lower case.
  virtual bool hasCategory(std::string_view category) const = 0;

 protected:
  friend MissionKickProcessor;

  virtual void registerReplies(DataHandler& engine) = 0;
  /// Called on each tick of the ping, to request news of the mission if it is time. `tick` counts the ticks
  /// from 0.
  virtual void poll(int tick) = 0;
  /// Whether the mission has begun or ended since the server sent it, so that it must be requested again.
  virtual bool outdated() const = 0;
  /// The player has switched accounts. Forgets everything and requests the new account's missions.
  virtual void startOver() = 0;
  /// Called when the server has answered that it has nothing of the class `className`, for example no
  /// "Promo".
  virtual void onNone(std::string_view className) {}
  /// Tells `processor` for which of the mission's tasks it must count the player's actions.
  virtual void addKickers(MissionKickProcessor& processor) = 0;

  static MissionServices& services();
  static bool send(Ref<Dto> request);  ///< returns whether the request could be sent
  /// Sends a kick. With `tally`, it can be sent again when it gets lost. False for a blocked player, who cannot take
  /// part.
  static bool sendKick(const Ref<MissionKick>& kick, Tally* tally = nullptr);
  static void book(const StatsMoney& prize);

 private:
  void watchTime();
  void onReplace();
  void onAck(const Ref<Ack>& ack) { onNone(ack->acked); }

  /// The time since a new mission was last requested. If none arrives, the request is repeated after `pause_`
  /// seconds.
  Clock asked_;
  double pause_ = 0;
};

/// The prizes that the player collects from a controller's missions. The player requests a prize, the server
/// confirms it, and then the controller books it. The server may confirm a prize twice, or only after the
/// next mission has arrived. So this remembers former missions, and which prizes were booked.
template <class AMission>
class MissionPrizes : public Object {
 public:
  MissionPrizes() {
    ErrorDto::NOT_VALIDATED.listen({this, [this] {
                                      if (!RemoteContext::ME->answersFormerSession) onSessionLost();
                                    }});
  }

  void request(const Ref<AMission>& mission) { requested_[mission->id] = mission; }
  /// Call this when the server has confirmed the prize of a mission. Returns the mission if the prize must be
  /// booked now. Null if the prize was confirmed before, or was never requested.
  Ref<AMission> confirm(int missionId) {
    auto requested = requested_.extract(missionId);
    if (!requested) return nullptr;
    booked_.insert(missionId);
    return requested.mapped();
  }
  bool booked(int missionId) const { return booked_.contains(missionId); }

 private:
  /// The player has gone on with another device, and may collect the same prizes there. The next session
  /// offers those that the server has not booked. It begins only when all bookings have been answered.
  void onSessionLost() {
    requested_.clear();
    booked_.clear();
    // Send now what still waits, so that the server refuses it. In the next session it would be booked, even
    // if he has collected the prize on the other device.
    MainStats::ME->dispatched();
  }

  /// missions whose prize was requested but not confirmed yet, by mission id
  std::map<int, Ref<AMission>> requested_;
  std::set<int> booked_;
};

/// The base for missions that are announced before they start.
class ScheduledMissionKeeper : public MissionKeeper {
 public:
  bool running() const override { return held() && held()->running(); }
  bool imminent() const { return held() && held()->imminent(); }
  bool programmed() const { return held() && held()->programmed(); }
  bool hasCategory(std::string_view category) const override {
    return held() && held()->hasCategory(category);
  }

 protected:
  /// Promo, marathon and jamboree take turns in asking for news. Each of them has its turn once in this many
  /// ticks.
  static constexpr int CYCLE = 4;
  /// The longest pauses between two requests for a mission, in cycles of `CYCLE` ticks. `CYCLES_HELD` applies
  /// while the game has a mission, and `CYCLES_WITHOUT` while it has none.
  static constexpr int CYCLES_HELD = 3;
  static constexpr int CYCLES_WITHOUT = 5;

  bool outdated() const override { return held() && held()->outdated(); }
  virtual const ScheduledMission* held() const = 0;
};

}  // namespace varlo
