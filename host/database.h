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
  /// A cell that is asked for what it does not hold reads as 0, or as the empty text.
  struct Row : std::vector<Cell> {
    using vector::vector;
    std::int64_t number(std::size_t column) const;
    int integer(std::size_t column) const { return static_cast<int>(number(column)); }
    std::string text(std::size_t column) const;
  };

  /// Without a file it lives in memory.
  explicit Database(const std::string& file = "");
  ~Database();
  Database(const Database&) = delete;

  /// Runs one statement, its `?` filled in order. Throws when it fails.
  std::vector<Row> run(const std::string& statement, const Row& parameters = {});
  /// The first cell that a question finds; 0 when it finds none.
  std::int64_t number(const std::string& question, const Row& parameters = {});
  /// Runs a statement that writes, and answers how many rows it has touched.
  int change(const std::string& statement, const Row& parameters = {});
  /// Makes a table unless it is there: "jars(player INTEGER PRIMARY KEY, coins INTEGER)".
  void table(const std::string& description) { run("CREATE TABLE IF NOT EXISTS " + description); }
  /// All that the work changes, or nothing when it throws. It may be part of a larger one.
  void together(const std::function<void()>& work);

 private:
  std::vector<Row> read(const std::string& statement, const Row& parameters, std::size_t most);

  sqlite3* handle_ = nullptr;
};

}  // namespace host
