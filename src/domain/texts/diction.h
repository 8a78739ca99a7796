#pragma once

#include <string>

#include "domain/base.h"
#include "engine/data/dto.h"
#include "qorbin/events/event.h"

namespace domain {

/// Texts from the server. Reading this message adds them to the game's dictionary.
class Diction : public ReplyDto {
 public:
  void fields(Fields& f) override;
  std::string toString() override { return "Diction[" + std::to_string(keyCount_) + "]"; }

 private:
  int keyCount_ = 0;
};

class DictionCommand : public Object {
 public:
  static inline Singleton<DictionCommand> ME;

  void execute(const Ref<Diction>&);

  /// Whether the server's texts have arrived. The event `CALLBACK` is dispatched each time they arrive.
  bool everLoaded = false;
  SingleEvent<> CALLBACK{"DictionCommand"};
};

/// Requests the texts in the player's language.
class DictionRequest : public DirectRequestDto {
 public:
  DictionRequest();
};

/// Reports keys whose texts were never used.
class DictionUseDump : public DirectRequestDto, public SinglesInterceptable {
 public:
  explicit DictionUseDump(const std::string& unused = "") : DirectRequestDto(unused) {}
  std::string toString() override { return "DictionUseDump[]"; }
};

}  // namespace domain
