#pragma once

#include <string>
#include <vector>

#include "host/local_host.h"

namespace varlo {

/// Somebody else at the host: a device that says what the test makes it say. It needs no app, and takes no time.
///
///   Person bea(local, "Bea", 2);                    // signed up, with a name and a picture
///   auto answer = bea.send("zl");                   // any message of any channel, by the host's names of its fields
///   EXPECT_EQ(answer.aliases(), "zrp zcs");
///   auto chats = answer["zcs"]["chats"];
///
/// Nothing is coded on the way: name every list of a message, also an empty one.
class Person {
 public:
  using Value = platform::Value;

  /// What came back.
  struct Answer {
    std::vector<platform::Ref<host::Message>> messages;

    std::vector<platform::Ref<host::Message>> all(std::string_view alias) const {
      auto found = messages;
      std::erase_if(found, [&](const auto& message) { return message->alias() != alias; });
      return found;
    }
    bool has(std::string_view alias) const { return !all(alias).empty(); }
    /// The first of that alias; throws when there is none.
    host::Message& operator[](std::string_view alias) const {
      if (!has(alias)) throw platform::Error("no " + std::string(alias) + " in: " + aliases());
      return *all(alias).front();
    }
    std::string aliases() const {
      std::string text;
      for (const auto& message : messages) text += (text.empty() ? "" : " ") + std::string(message->alias());
      return text;
    }
  };

  /// A device that the host has never heard of.
  explicit Person(host::LocalHost& local) : device("device " + std::to_string(++count_)), local_(local) {}
  /// A player with a profile.
  Person(host::LocalHost& local, const std::string& name, int picture = 1) : Person(local) {
    signUp();
    takeProfile(name, picture);
  }

  /// In the name of `id` and `session`; a welcome sets both.
  Answer send(std::string_view alias, const Value::Record& fields = {}) {
    auto held = local_.server.hold();
    auto header = make("p", {{"uinfo", make("u", {{"pid", id}})}, {"sessionId", session}});
    std::string target;
    auto list = local_.server.gateway.handle(
        make("c", {{"player", header}, {"request", make(alias, fields)}}), target);
    Answer answer;
    for (const auto& one : *of(list)["dtos"].list()) answer.messages.push_back(one.object<host::Message>());
    if (answer.has("wme")) {
      id = of(answer["p"]["uinfo"])["pid"].toInt();
      session = answer["p"]["sessionId"].toText();
    }
    return answer;
  }
  /// A message to put inside another.
  platform::Ref<host::Message> make(std::string_view alias, const Value::Record& fields = {}) const {
    return local_.server.gateway.vocabulary.make(alias, fields);
  }
  /// The message that a field holds; throws when it holds none.
  static host::Message& of(const Value& field) {
    if (auto message = field.object<host::Message>()) return *message;
    throw platform::Error("the field holds no message");
  }

  /// With more fields of the hello, if need be.
  Answer hello(Value::Record fields = {}) {
    fields.push_back({"welcome", make("crh", {{"hid", device}})});
    fields.push_back({"locale", "en_US"});
    return send("he", fields);
  }
  /// As a guest.
  Answer signUp() { return hello({{"signup", true}}); }
  Answer takeProfile(const std::string& name, int picture, const std::string& lastName = "null") {
    return send("pmp",
                {{"props", Value::List{Value::List{"pix", std::to_string(picture)}, Value::List{"name", name},
                                       Value::List{"lastName", lastName}}}});
  }

  std::string device;
  int id = 0;
  std::string session = "0";

 private:
  static inline int count_ = 0;
  host::LocalHost& local_;
};

}  // namespace varlo
