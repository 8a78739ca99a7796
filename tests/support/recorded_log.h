/*
 * Takes the place of the game's logger and sorts what it gets into lists that a test can read:
 * lines, errors and remote texts. Tags and dumps are dropped.
 */
#pragma once

#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "qorbin/log/utils.h"

/// Replaces the game's log as long as it exists, and keeps all entries.
class RecordedLog : public qorbin::Logger {
 public:
  RecordedLog() { qorbin::Utils::setLogger(this); }

  void logRemote(const std::string& text) override { remote.push_back(text); }
  void log(const std::string& line, const std::string&) override { lines.push_back(line); }
  // A fatal error "x" is kept as "fatal x", others as "x", so a test can tell them apart by text
  // alone.
  void logError(const std::exception& error, const std::string&, bool fatal, qorbin::Dumps*) override {
    errors.push_back(std::string(fatal ? "fatal " : "") + error.what());
  }
  void connectLogReceiver(qorbin::LogReceiver&) override {}
  void disconnectLogReceiver() override {}
  void console(const std::string& title, const std::string& body, const std::string&,
               qorbin::Callback<>) override {
    // Console output joins the ordinary lines: title "a" and body "b" give "console a/b".
    lines.push_back("console " + title + "/" + body);
  }
  const std::string& getBuffer() const override { return buffer; }

  // Searches within single lines, so a text that spans two entries is not found.
  bool contains(std::string_view part) const {
    for (const auto& line : lines) {
      if (line.find(part) != std::string::npos) return true;
    }
    return false;
  }

  std::vector<std::string> lines;
  std::vector<std::string> errors;  ///< reported errors; fatal ones have "fatal " in front
  std::vector<std::string> remote;
  std::string buffer = "so far";
};
