#pragma once

#include "engine/base.h"
#include "engine/data/fields.h"
#include "platform/amf/amf.h"
#include "qorbin/log/print.h"

namespace engine {

/// The base of every wire object. A message is its alias and its fields, named once, in wire order:
///
///   struct IFlagWrite : RequestDto, Syncable, Resendable {
///     int id = 0;
///     int value = 0;
///     void fields(Fields& f) override {
///       f.int32("id", id);
///       f.int32("value", value);
///     }
///   };
///
/// Reading, writing, printing and the hiding of secrets all come from that list.
class Dto : public Externalizable, public MorveskObject {
 public:
  virtual void fields(Fields& f) {}

  void writeExternal(AmfOutput& output) override;
  void readExternal(AmfInput& input) override;
  /// A request hears that its answer has come, before the objects in it are handled.
  virtual void answered() {}
  /// Its call has failed. It may have reached the server all the same, and may be sent again.
  virtual void failed() {}
  /// The class and its fields, as the log shows them; secret ones as "*".
  std::string toString() override;
  std::vector<FieldText> fieldTexts() final;
};

/// Client to server: reading one throws.
class RequestDto : public Dto {
 public:
  void readExternal(AmfInput& input) final;
};

/// A request that is nothing but its arguments, told apart by their places.
class DirectRequestDto : public RequestDto {
 public:
  template <class... Args>
  explicit DirectRequestDto(Args&&... args) : args_{Value(std::forward<Args>(args))...} {}

  template <class... Args>
  void setArgs(Args&&... args) {
    (args_.emplace_back(std::forward<Args>(args)), ...);
  }
  /// Null when there are not that many.
  const Value& getObject(std::size_t index) const;

  void fields(Fields& f) override;

 protected:
  /// Whether the argument at that place prints as "*".
  virtual bool isSecret(std::size_t place) const { return false; }

 private:
  std::vector<Value> args_;
};

/// Server to client: writing one throws.
class ReplyDto : public Dto {
 public:
  void writeExternal(AmfOutput& output) final;
};

/// Travels both ways.
class RequestReplyDto : public Dto {};

// Markers: a message class opts into a policy by inheriting one.
struct Discardable {};            ///< dropped while one of its class is waiting or in transit
struct HighPriority {};           ///< goes to the head of the serial queue
struct Syncable {};               ///< sent only when nothing is in transit
struct CheckPidNullDto {};        ///< held back until the player id is known
struct Resendable {};             ///< sent again after a failed delivery
struct Dumpable : Resendable {};  ///< the failure is reported too
struct LogIgnore {};              ///< left out of the request and reply log lines
struct IgnoreCommandFailure {};   ///< may arrive where nobody handles it
struct SinglesInterceptable {};   ///< never sent by a program that opens one room: only other servers know it
struct WithoutContent {};         ///< one of its class says as much as many: only one is held back

/// Each waits until the one of its class before it has arrived, however often that must be sent again.
struct Ordered {};

/// Changes the player's balance, or is answered with a new one. All of these go one after the other, whatever
/// their class: so a new balance holds every change that has left and none that has not.
struct ChangesMoney : Ordered {};

/// Sets something that a later request of its class may set anew; then the older one is needless. Those that
/// set the same thing go one after the other.
class Overwritable {
 public:
  /// What it sets: an id.
  virtual std::int64_t target() const = 0;
  /// Which of two is newer.
  std::uint64_t made() const { return made_; }

 protected:
  ~Overwritable() = default;

 private:
  static inline std::uint64_t count_ = 0;
  std::uint64_t made_ = ++count_;
};

template <class Marker>
bool isMarked(const Dto& dto) {
  return dynamic_cast<const Marker*>(&dto);
}

/// Answers whether the received content is complete.
struct Validatable {
  virtual bool validate() const = 0;

 protected:
  ~Validatable() = default;
};

}  // namespace engine
