#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;

namespace host {

/// A small SQL database in one file. Values always travel as parameters, never in the text of a statement.
class Database {
 public:
  using Cell = std::variant<std::nullptr_t, std::int64_t, std::string>;
  using Row = std::vector<Cell>;

  /// Without a file it lives in memory.
  explicit Database(const std::string& file = "");
  ~Database();
  Database(const Database&) = delete;

  /// Runs one statement, its `?` filled in order. Throws when it fails.
  std::vector<Row> run(const std::string& statement, const Row& parameters = {});
  /// All that the work changes, or nothing when it throws.
  void together(const std::function<void()>& work);

 private:
  sqlite3* handle_ = nullptr;
};

}  // namespace host
