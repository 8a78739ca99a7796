#pragma once

#include <string>

#include "domain/base.h"
#include "engine/data/dto.h"
#include "qorbin/events/event.h"

namespace domain {

/// Texts from the server. They are in force as soon as they are read.
class Diction : public ReplyDto {
 public:
  void fields(Fields& f) override;
  std::string toString() override { return "Diction[" + std::to_string(keyCount_) + "]"; }

 private:
  int keyCount_ = 0;
};

class DictionCommand : public Object {
 public:
  static inline One<DictionCommand> ME;

  void execute(const Ref<Diction>&);

  /// Whoever needs the server's texts goes on at once when this is set, and else waits for the event.
  bool everLoaded = false;
  SingleEvent<> CALLBACK{"DictionCommand"};
};

/// Asks for the texts in the player's language.
class DictionRequest : public DirectRequestDto {
 public:
  DictionRequest();
};

/// The keys that the server sends for nothing.
class DictionUseDump : public DirectRequestDto, public SinglesInterceptable {
 public:
  explicit DictionUseDump(const std::string& unused = "") : DirectRequestDto(unused) {}
  std::string toString() override { return "DictionUseDump[]"; }
};

}  // namespace domain
