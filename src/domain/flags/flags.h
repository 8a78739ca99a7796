#pragma once

#include <string>

#include "domain/base.h"
#include "engine/data/dto.h"
#include "qorbin/collections/hashtable.h"
#include "qorbin/events/gates.h"

namespace domain {

/// All integer flags of the player, from the server.
class IFlags : public ReplyDto {
 public:
  void fields(Fields& f) override;
  std::string toString() override { return "IFlags[" + std::to_string(hash.size()) + "]"; }
  std::string dump() const { return hash.toString(); }

  Hashtable<std::int32_t, std::int32_t> hash;
};

/// All flags of the player that hold a text, from the server.
class SFlags : public ReplyDto {
 public:
  void fields(Fields& f) override;
  std::string toString() override { return "SFlags[" + hash.toString() + "]"; }

  Hashtable<std::int32_t, std::string> hash;
};

/// Sets an integer flag. -1 removes it.
class IFlagWrite : public RequestDto,
                   public CheckPidNullDto,
                   public Resendable,
                   public Syncable,
                   public Overwritable {
 public:
  static constexpr std::int32_t REMOVED = -1;
  explicit IFlagWrite(std::int32_t id = 0, std::int32_t value = 0) : id(id), value(value) {}

  std::int64_t target() const override { return id; }
  void fields(Fields& f) override;
  void answered() override;

  std::int32_t id;
  std::int32_t value;
};

/// Sets a text flag. Null removes it.
class SFlagWrite : public RequestDto, public CheckPidNullDto, public Resendable, public Overwritable {
 public:
  explicit SFlagWrite(std::int32_t id = 0, std::optional<std::string> value = {})
      : id(id), value(std::move(value)) {}

  std::int64_t target() const override { return id; }
  void fields(Fields& f) override;

  std::int32_t id;
  std::optional<std::string> value;
};

/// The player's integer flags. They store numbers that must survive the session and are neither money nor
/// part of the stats. Each change is sent to the server at once. A missing flag reads 0. Ids begin at 1.
class IFlagsController : public Object {
 public:
  static inline Singleton<IFlagsController> ME;

  /// Replaces all flags by the server's. Changes that the server has not confirmed are kept, because it may
  /// not have known them yet.
  void execute(const Ref<IFlags>& flags);
  /// Call this before another player's flags arrive. Drops the unconfirmed changes, because they would count
  /// for the new player. Their waiters are never called.
  void disown();
  /// This gate opens when the server has sent the player's flags for the first time. Until then every flag
  /// reads 0.
  Semaphore ARRIVED{"IFlags"};

  int retrieve(int id) const { return id > 0 ? hash_.get(id) : 0; }
  /// Sets a flag, and calls `arrived` when the server has confirmed it. The value 0 removes the flag; then
  /// `arrived` is never called.
  bool persist(int id, int value, Callback<> arrived = {});
  /// Removes a flag and returns its old value.
  int remove(int id);
  int add(int id, int value);
  int increment(int id, int value = 1) { return add(id, value); }
  /// Subtracts `amount` from a flag. If the flag is smaller than `amount`, sets it to 0 and returns false.
  bool decrement(int id, int amount = 1);

  std::string toString() const { return "IFlagsController[IFlags[" + std::to_string(hash_.size()) + "]]"; }

  /// Calls the waiter when the server has confirmed every change made until now.
  void whenDelivered(Callback<> waiter);
  /// Call this when a session has ended. When the server sends the flags of the next one, the waiter hears whether
  /// this flag has more than now, because the last use of it has not arrived.
  void whenRenewed(int id, Callback<bool> waiter) { used_.push_back({id, retrieve(id), std::move(waiter)}); }
  /// The server has confirmed the new value of a flag. Calls everybody who waits for it.
  void answered(const IFlagWrite& write);

 private:
  /// A change that the server has not confirmed yet.
  struct Change {
    std::int32_t id;
    /// number of the request that has sent the value; the answer to an older request does not confirm it
    std::uint64_t write;
    Callback<> arrived;
  };
  struct Waiter {
    std::uint64_t write;  ///< number of the last request that must be answered before the call
    Callback<> call;
  };
  /// A flag of a session that has ended.
  struct Used {
    int id;
    int left;
    Callback<bool> call;
  };
  bool send(int id, int value, Callback<> arrived = {});

  Hashtable<std::int32_t, std::int32_t> hash_;
  std::vector<Change> underWay_;  ///< in the order in which they were made
  std::vector<Waiter> waiters_;
  std::vector<Used> used_;
};

/// All text flags of the player. Each change is sent to the server at once, but nobody can wait until it has
/// arrived. A missing flag reads "".
class SFlagsController : public Object {
 public:
  static inline Singleton<SFlagsController> ME;

  void execute(const Ref<SFlags>& flags) { hash_ = flags->hash; }

  std::string retrieve(int id) const { return id > 0 ? hash_.get(id) : ""; }
  bool persist(int id, const std::string& text);
  std::string remove(int id);

  std::string toString() const { return "SFlagsController[SFlags[" + hash_.toString() + "]]"; }

 private:
  bool send(int id, std::optional<std::string> text);

  Hashtable<std::int32_t, std::string> hash_;
};

}  // namespace domain
