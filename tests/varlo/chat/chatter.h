#pragma once

#include "varlo/person.h"

namespace varlo {

/// A simulated player with whom a test chats.
class Chatter : public Person {
 public:
  enum Action { READ = 1, MUTE, UNMUTE, CLEAR, BLOCK, UNBLOCK, QUIT, ADD, EDIT, REJOIN, SETTINGS = 15 };

  Chatter(host::LocalHost& local, const std::string& name, int picture = 1) : Person(local, name, picture) {
    send("zl");
  }

  Value user(int player) const { return make("z2", {{"uinfo", make("u", {{"pid", player}})}}); }
  static int idOf(const Value& user) { return of(of(user)["uinfo"])["pid"].toInt(); }

  /// Tells the host that this player has come to the game by an invitation link of `owner`.
  void follow(int owner) {
    send("afa", {{"installId", std::to_string(owner) + "," + std::to_string(owner)}});
  }
  bool invite(int player, const std::string& text = "hello") {
    auto invitation = make("zi", {{"invitee", user(player)}, {"message", text}});
    return send("ziv", {{"invite", invitation}})["zir"]["passed"].toBoolean();
  }
  void answer(int chat, bool accept = true) { send("zia", {{"chat", chat}, {"accept", accept}}); }
  /// Makes the two players friends. Returns the id of their chat.
  int befriend(Chatter& other) {
    other.follow(id);
    int chat = chatWith(other.id);
    answer(chat);
    return chat;
  }
  Answer post(int chat, const std::string& text) { return send("zs", {{"chat", chat}, {"text", text}}); }
  Answer act(int chat, Action action, int target = 0) {
    return send(
        "zca",
        {{"chat", chat}, {"code", int{action}}, {"user", user(target)}, {"name", "Ours"}, {"icon", 3}});
  }
  /// Creates a group. Returns its id, or 0 if the host refuses.
  int openGroup(const std::vector<int>& players, const std::string& name = "Beach", int icon = 1) {
    Value::List users;
    for (int player : players) users.push_back(user(player));
    for (const auto& item : newsOf(send("zng", {{"name", name}, {"icon", icon}, {"users", users}}))) {
      if (of(item).alias() == "zg") return of(item)["chat"].toInt();
    }
    return 0;
  }

  // --- what he knows

  static Value::List newsOf(const Answer& answer) {
    const auto* list = answer["zu"]["activities"].list();
    return list ? *list : Value::List();
  }
  /// Joins chat messages into one text that a test can compare, such as "hello|!|". The "!" stands for an
  /// event, such as a new member of the group.
  static std::string textsOf(const Value::List& items) {
    std::string texts;
    for (const auto& item : items) {
      if (of(item).alias() == "ze") texts += of(item)["text"].toText() + "|";
      if (of(item).alias() == "zem") texts += "!|";
    }
    return texts;
  }
  std::string poll() { return textsOf(newsOf(send("zp"))); }

  Value::List chats() { return *send("zl")["zcs"]["chats"].list(); }
  Value chat(int wanted) {
    for (const auto& one : chats()) {
      if (of(one)["chat"].toInt() == wanted) return one;
    }
    return {};
  }
  std::string history(int wanted) {
    Value found = chat(wanted);
    return found.isNull() ? "no chat" : textsOf(*of(found)["messages"].list());
  }
  /// Returns a value that the chat `wanted` stores about its member `player`. `field` is the value's name.
  Value about(int wanted, int player, std::string_view field) {
    Value found = chat(wanted);
    for (const auto& member : *of(found)["members"].list()) {
      if (idOf(of(member)["user"]) == player) return of(member)[field];
    }
    return "no member";
  }
  int chatWith(int player) {
    for (const auto& one : chats()) {
      for (const auto& member : *of(one)["members"].list()) {
        if (of(one).alias() == "zc" && idOf(of(member)["user"]) == player) return of(one)["chat"].toInt();
      }
    }
    return 0;
  }
};

}  // namespace varlo
