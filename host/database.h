#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace host {

/// A small SQL database in one file. Always pass values as parameters, never in the text of a statement. Only
/// one thread at a time can use it: while the host runs, that is whoever holds the server.
class Database {
 public:
  using Cell = std::variant<std::nullptr_t, std::int64_t, std::string>;
  /// A row. Reading a value of the wrong type gives 0 or "".
  struct Row : std::vector<Cell> {
    using vector::vector;
    std::int64_t number(std::size_t column) const;
    int integer(std::size_t column) const { return static_cast<int>(number(column)); }
    std::string text(std::size_t column) const;
  };

  /// Opens the database in that file. Without a file it is in memory.
  explicit Database(const std::string& file = "");
  ~Database() { close(); }
  Database(const Database&) = delete;

  /// Fills a new database with all that can be read of a file. False when parts are lost. Throws when a whole file
  /// cannot be read at the moment.
  bool take(const std::filesystem::path& file);
  /// What a file with this database would contain.
  std::string content();
  /// Gives the file a new number of its own, by which `isReplaced` knows it.
  void mark();
  /// Whether somebody else has written the file since it was opened, another one is in its place, or parts of it
  /// are lost.
  bool isReplaced();
  /// Renames a file, so that a new one can take its place. Returns its new path.
  static std::filesystem::path putAside(const std::filesystem::path& file);

  /// Runs a statement. The parameters replace each `?` in order. Throws when it fails.
  std::vector<Row> run(const std::string& statement, const Row& parameters = {});
  /// The first value of the result, or 0 when there is none.
  std::int64_t number(const std::string& question, const Row& parameters = {});
  /// Runs a statement that writes, and returns the number of changed rows.
  int change(const std::string& statement, const Row& parameters = {});
  /// Makes a table if it does not exist. `description` names the table and its columns, for example
  /// "jars(player INTEGER PRIMARY KEY, coins INTEGER)". Files that have the table already keep it as it is,
  /// so a change of its columns needs a conversion, too (host/migrations.cpp).
  void table(const std::string& description) { run("CREATE TABLE IF NOT EXISTS " + description); }
  /// Lowers a player's stored time to `latest`. A later one was stored while the computer's clock was ahead,
  /// and would keep him waiting for as long as it was ahead.
  void bringBack(const std::string& table, const std::string& column, int player, std::int64_t latest) {
    change("UPDATE " + table + " SET " + column + " = ?1 WHERE player = ?2 AND " + column + " > ?1",
           {latest, player});
  }
  /// Called when the disk refuses the file or the file is damaged, with the reason.
  std::function<void(const std::string& reason)> onTrouble;
  /// Runs the work as a transaction: if it throws, nothing is changed. Transactions can be nested.
  void together(const std::function<void()>& work);

 private:
  std::vector<Row> read(const std::string& statement, const Row& parameters, std::size_t most);
  void close();

  sqlite3* handle_ = nullptr;
  std::int64_t mark_ = 0;
  std::int64_t version_ = 0;  ///< of the file; own changes do not raise it
  bool damaged_ = false;
  bool leavesOut_ = false;  ///< whether statements leave out what cannot be read, instead of failing
  /// All statements that have run, ready to run again. Preparing one takes longer than most of them run.
  std::map<std::string, sqlite3_stmt*> prepared_;
};

}  // namespace host
