#pragma once

#include <string>
#include <vector>

#include "host/local_host.h"

namespace varlo {

/// Another player on the same host. The test sends this player's messages itself, without a second app.
///
///   Person bea(local, "Bea", 2);             // signed up, with a name and a picture
///   auto answer = bea.send("zl");            // sends the request "zl", which loads the chats
///   EXPECT_EQ(answer.aliases(), "zrp zcs");  // the answer contains two messages
///   auto chats = answer["zcs"]["chats"];     // the field `chats` of the second one
///
/// Set every list in a message, even if it is empty. Real messages always contain all lists, so the host does
/// not check for missing ones.
class Person {
 public:
  using Value = platform::Value;

  /// The host's answer to a request: a list of messages.
  struct Answer {
    std::vector<platform::Ref<host::Message>> messages;

    std::vector<platform::Ref<host::Message>> all(std::string_view alias) const {
      auto found = messages;
      std::erase_if(found, [&](const auto& message) { return message->alias() != alias; });
      return found;
    }
    bool has(std::string_view alias) const { return !all(alias).empty(); }
    /// Returns the first message in the answer that has this alias. Throws if there is none.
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

  /// A new person, who has no account on the host yet.
  explicit Person(host::LocalHost& local) : device("device " + std::to_string(++count_)), local_(local) {}
  /// A player with a profile.
  Person(host::LocalHost& local, const std::string& name, int picture = 1) : Person(local) {
    signUp();
    takeProfile(name, picture);
  }

  /// Sends a message as the player `id` in `session`. A welcome from the host sets both.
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
  /// Makes a message without sending it.
  platform::Ref<host::Message> make(std::string_view alias, const Value::Record& fields = {}) const {
    return local_.server.gateway.messages.make(alias, fields);
  }
  /// Returns the message inside a field of another message. Throws an error when the field has none.
  static host::Message& of(const Value& field) {
    if (auto message = field.object<host::Message>()) return *message;
    throw platform::Error("the field holds no message");
  }

  /// Logs in. `fields` are added to the message.
  Answer hello(Value::Record fields = {}) {
    fields.push_back({"welcome", make("crh", {{"hid", device}})});
    fields.push_back({"locale", "en_US"});
    return send("he", fields);
  }
  /// Signs up as a guest.
  Answer signUp() { return hello({{"signup", true}}); }
  Answer takeProfile(const std::string& name, int picture, const std::string& lastName = "null") {
    return send("pmp",
                {{"props", Value::List{Value::List{"pix", std::to_string(picture)}, Value::List{"name", name},
                                       Value::List{"lastName", lastName}}}});
  }

  /// Adds a mail address, or a phone number such as "55.11987654321", to the player's account. `sentCode` returns
  /// the last code that the host has sent.
  template <class Code>
  void attach(const std::string& address, Code sentCode) {
    bool email = address.find('@') != address.npos;
    Value::Record proof{{"device", device}, {"type", email ? "EMAIL" : "PHONE"}, {"payload", address}};
    send("crld", proof);
    proof.push_back({"code", sentCode()});
    send("crlv", proof);
    hello({{"associate", make(email ? "cre" : "crp", {{"payload", address}})}});
  }

  std::string device;
  int id = 0;
  std::string session = "0";

 private:
  static inline int count_ = 0;
  host::LocalHost& local_;
};

}  // namespace varlo
