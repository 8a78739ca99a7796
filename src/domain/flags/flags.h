#pragma once

#include <string>

#include "domain/base.h"
#include "engine/data/dto.h"
#include "qorbin/collections/hashtable.h"
#include "qorbin/events/gates.h"

namespace domain {

/// All integer flags of the player, as the server keeps them.
class IFlags : public ReplyDto {
 public:
  void fields(Fields& f) override;
  std::string toString() override { return "IFlags[" + std::to_string(hash.size()) + "]"; }
  std::string dump() const { return hash.toString(); }

  Hashtable<std::int32_t, std::int32_t> hash;
};

/// All text flags of the player.
class SFlags : public ReplyDto {
 public:
  void fields(Fields& f) override;
  std::string toString() override { return "SFlags[" + hash.toString() + "]"; }

  Hashtable<std::int32_t, std::string> hash;
};

/// One integer flag has a new value; -1 removes it.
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

/// One text flag has a new value; null removes it.
class SFlagWrite : public RequestDto, public CheckPidNullDto, public Resendable, public Overwritable {
 public:
  explicit SFlagWrite(std::int32_t id = 0, std::optional<std::string> value = {})
      : id(id), value(std::move(value)) {}

  std::int64_t target() const override { return id; }
  void fields(Fields& f) override;

  std::int32_t id;
  std::optional<std::string> value;
};

/// The player's integer flags: what must outlive the session and is neither money nor part of the stats. Each
/// change is written back at once. A flag that is not there reads 0; ids below 1 do not exist.
class IFlagsController : public Object {
 public:
  static inline One<IFlagsController> ME;

  /// The server's flags replace all that is here, except a value that it cannot know yet and somebody waits for.
  void execute(const Ref<IFlags>& flags);
  /// Opens with the first of them. Before, every flag reads 0 whatever the server holds.
  Semaphore ARRIVED{"IFlags"};

  int retrieve(int id) const { return id > 0 ? hash_.get(id) : 0; }
  /// Whether the server was told of a change. Throws for -1, which no flag can hold. `arrived` runs once the server
  /// has answered for this value or a newer one; only a value above 0 can be waited for.
  bool persist(int id, int value, Callback<> arrived = {});
  /// Answers the old value.
  int remove(int id);
  int add(int id, int value);
  int increment(int id, int value = 1) { return add(id, value); }
  /// Never goes below 0; answers whether the flag held that much.
  bool decrement(int id, int amount = 1);

  std::string toString() const { return "IFlagsController[IFlags[" + std::to_string(hash_.size()) + "]]"; }

  /// The server has answered it.
  void answered(const IFlagWrite& write);

 private:
  struct Waiter {
    std::int32_t id;
    std::uint64_t write;  ///< when that was made
    int player;
    Callback<> arrived;
  };

  Hashtable<std::int32_t, std::int32_t> hash_;
  std::vector<Waiter> waiters_;
};

/// The same for texts. A flag that is not there reads "".
class SFlagsController : public Object {
 public:
  static inline One<SFlagsController> ME;

  void execute(const Ref<SFlags>& flags) { hash_ = flags->hash; }

  std::string retrieve(int id) const { return id > 0 ? hash_.get(id) : ""; }
  bool persist(int id, const std::string& text);
  std::string remove(int id);

  std::string toString() const { return "SFlagsController[SFlags[" + hash_.toString() + "]]"; }

 private:
  Hashtable<std::int32_t, std::string> hash_;
};

}  // namespace domain
