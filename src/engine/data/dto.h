#pragma once

#include "engine/base.h"
#include "engine/data/fields.h"
#include "platform/amf/amf.h"
#include "qorbin/log/print.h"

namespace engine {

/// The base of all messages. A message names its fields once, in the order in which they are sent:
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
/// Reading, writing, printing and hiding secrets all use that list.
class Dto : public Externalizable, public MorveskObject {
 public:
  virtual void fields(Fields& f) {}

  void writeExternal(AmfOutput& output) override;
  void readExternal(AmfInput& input) override;
  /// Called when the answer to this request has arrived, before the messages in the answer are handled.
  virtual void answered() {}
  /// Called when the server has refused this request, because its session had ended. For a `Lasting` request
  /// this is called instead of `answered`.
  virtual void refused() {}
  /// Called when this request got no valid answer. The server may have received the request all the same.
  virtual void failed() {}
  /// The class and its fields for the log. Secret fields print as "*".
  std::string toString() override;
  std::vector<FieldText> fieldTexts() final;

  /// The player whose request this is, from its making until it has ended. 0 when he is not known yet.
  /// `DeliveryOrder` sets this.
  std::int32_t owner = 0;
};

/// A message from the client to the server. The client never receives one, so reading it throws an error.
class RequestDto : public Dto {
 public:
  void readExternal(AmfInput& input) final;
};

/// A request that consists of its arguments only. They have no names, only places.
class DirectRequestDto : public RequestDto {
 public:
  template <class... Args>
  explicit DirectRequestDto(Args&&... args) : args_{Value(std::forward<Args>(args))...} {}

  template <class... Args>
  void setArgs(Args&&... args) {
    (args_.emplace_back(std::forward<Args>(args)), ...);
  }
  /// The argument at that place. Null when there are fewer.
  const Value& getObject(std::size_t index) const;

  void fields(Fields& f) override;

 protected:
  /// Whether the argument at `place` is a secret, which prints as "*".
  virtual bool isSecret(std::size_t place) const { return false; }

 private:
  std::vector<Value> args_;
};

/// A message from server to client. Writing one throws.
class ReplyDto : public Dto {
 public:
  void writeExternal(AmfOutput& output) final;
};

/// A message that both the client and the server can send.
class RequestReplyDto : public Dto {};

// Each of these markers says how a message is handled. A message class inherits the markers that apply to it.
struct Discardable {};      ///< the request is dropped while another one of its class waits or is being sent
struct HighPriority {};     ///< the request goes to the front of the queue, in programs that have one
struct Syncable {};         ///< the request waits for the answers to all earlier ones, up to 25 seconds
struct CheckPidNullDto {};  ///< the request waits until the player's id is known
struct Resendable {};       ///< the request is sent again after a failed delivery
/// the request is sent again in the next session when the server refuses it because the session has ended
struct Lasting {};
/// the request is sent even if another player has signed in since it was made
struct ForWhoeverPlays {};
struct Dumpable : Resendable {};  ///< marks a request whose failed delivery is reported as an error
struct LogIgnore {};              ///< left out of the log
struct IgnoreCommandFailure {};   ///< the message may be ignored: it is no error when no command handles it
/// the request is never sent by the program with one room, whose server does not know it
struct SinglesInterceptable {};
/// the request carries no data, so a second one is not queued while one of its class waits
struct WithoutContent {};

/// Marks a class whose requests the server gets in order. Each waits until the one before it has arrived,
/// even if that one must be sent again.
struct Ordered {};

/// Marks a request that changes the player's money, or is answered with his new balance. Such requests are
/// sent one after the other, so it is clear which changes a balance from the server contains.
struct ChangesMoney : Ordered {};

/// A request that sets the value with the id `target`. Requests for the same value are sent one after the
/// other. When there is a newer one, an older one is not sent any more.
class Overwritable {
 public:
  /// The id of what is set.
  virtual std::int64_t target() const = 0;
  /// The request's number. Each new request gets a higher one, so the numbers tell which of two requests is
  /// newer.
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

/// A message that can check whether its content is complete.
struct Validatable {
  virtual bool validate() const = 0;

 protected:
  ~Validatable() = default;
};

}  // namespace engine
