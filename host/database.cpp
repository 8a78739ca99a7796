#include "host/database.h"

#include <algorithm>
#include <fstream>
#include <limits>
#include <memory>
#include <ranges>

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>

#include "host/secrets.h"
#include "platform/core/error.h"

namespace host {

namespace {

void bind(sqlite3_stmt* statement, int place, const Database::Cell& cell) {
  if (auto* number = std::get_if<std::int64_t>(&cell)) {
    sqlite3_bind_int64(statement, place, *number);
  } else if (auto* text = std::get_if<std::string>(&cell)) {
    sqlite3_bind_text(statement, place, text->data(), static_cast<int>(text->size()), SQLITE_TRANSIENT);
  } else {
    sqlite3_bind_null(statement, place);
  }
}

Database::Cell cellAt(sqlite3_stmt* statement, int column) {
  switch (sqlite3_column_type(statement, column)) {
    case SQLITE_NULL:
      return nullptr;
    case SQLITE_INTEGER:
      return sqlite3_column_int64(statement, column);
    default:
      return std::string(reinterpret_cast<const char*>(sqlite3_column_text(statement, column)),
                         static_cast<std::size_t>(sqlite3_column_bytes(statement, column)));
  }
}

/// Whether the disk has refused the file, for example because it is full. Other failures come from the
/// statement.
bool isTrouble(int result) {
  int kind = result & 0xFF;
  return kind == SQLITE_FULL || kind == SQLITE_IOERR || kind == SQLITE_READONLY || kind == SQLITE_CANTOPEN;
}

/// Whether the file itself is at fault.
bool isDamage(int result) {
  int kind = result & 0xFF;
  return kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB;
}

/// The files that belong to a database: itself, and what the library keeps beside it, such as a change that is
/// under way.
constexpr const char* ENDINGS[] = {"", "-journal", "-wal", "-shm"};

/// An earlier version that was killed has left its last changes in a "-wal" file. The library would write them into any
/// database that has been copied there since. One of this version never has such a file: its byte 18 is 1.
void dropForeignChanges(const std::string& file) {
  if (std::ifstream(file, std::ios::binary).seekg(18).get() == 1) ::unlink((file + "-wal").c_str());
}

/// Makes the database's file readable only for its owner. The library gives the files that it creates beside
/// it the same rights.
void keepPrivate(const std::string& file) {
  constexpr mode_t OWNER = S_IRUSR | S_IWUSR;
  if (int made = ::open(file.c_str(), O_CREAT | O_EXCL | O_CLOEXEC, OWNER); made >= 0) ::close(made);
  for (const char* ending : ENDINGS) ::chmod((file + ending).c_str(), OWNER);
}

}  // namespace

std::int64_t Database::Row::number(std::size_t column) const {
  auto* held = std::get_if<std::int64_t>(&at(column));
  return held ? *held : 0;
}

std::string Database::Row::text(std::size_t column) const {
  auto* held = std::get_if<std::string>(&at(column));
  return held ? *held : "";
}

Database::Database(const std::string& file) {
  if (!file.empty()) {
    dropForeignChanges(file);
    keepPrivate(file);
  }
  if (sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &handle_) != SQLITE_OK) {
    std::string reason = sqlite3_errmsg(handle_);
    sqlite3_close(handle_);
    throw platform::Error("the players' file cannot be opened: " + reason);
  }
  sqlite3_busy_timeout(handle_, 2000);
  try {
    // All changes are in the file itself, so that it has everything also after a game that was killed. Faster
    // modes do not notice when somebody copies another file over this one, and destroy it.
    run("PRAGMA journal_mode = TRUNCATE");
    // each change waits until it is on the disk, so that confirmed changes survive a power cut
    run("PRAGMA synchronous = FULL");
  } catch (...) {
    close();
    throw;
  }
}

void Database::close() {
  for (const auto& [text, statement] : prepared_) sqlite3_finalize(statement);
  sqlite3_close(handle_);
}

std::string Database::content() {
  sqlite3_int64 size = 0;
  std::unique_ptr<unsigned char, decltype(&sqlite3_free)> bytes(sqlite3_serialize(handle_, "main", &size, 0),
                                                                sqlite3_free);
  if (!bytes) throw platform::Error("the players' file cannot be copied");
  return {bytes.get(), bytes.get() + size};
}

bool Database::take(const std::filesystem::path& file) {
  dropForeignChanges(file);
  leavesOut_ = true;
  run("ATTACH ? AS file", {file.string()});
  // Else nothing could be read of a file that was cut short. A whole one is read as strictly as when it is played on.
  if (damaged_) run("PRAGMA writable_schema = ON"), run("ATTACH ? AS file", {file.string()});
  if (run("PRAGMA database_list").size() < 2) return false;
  auto check = run("PRAGMA integrity_check(1)");  // takes some fifteen milliseconds a megabyte
  damaged_ |= check.empty() || check[0].text(0) != "ok";
  for (std::string mark : {"user_version", "application_id"})
    run("PRAGMA " + mark + " = " + std::to_string(number("PRAGMA file." + mark)));
  // With a WHERE, the library makes the indexes anew. Else it would copy a wrong one.
  for (const auto& table :
       run("SELECT sql, format('INSERT OR IGNORE INTO \"%w\" SELECT * FROM file.\"%w\" WHERE 1', name, name)"
           " FROM file.sqlite_master"
           " WHERE type = 'table' AND name NOT LIKE 'sqlite_%' AND sql LIKE 'CREATE TABLE %'"))
    run(table.text(0)), run(table.text(1));
  return !damaged_;
}

void Database::mark() {
  mark_ = std::stoi(randomDigits(9));
  run("PRAGMA application_id = " + std::to_string(mark_));
  version_ = number("PRAGMA data_version");
}

bool Database::isReplaced() {
  // Else the library would take another file that was written as often for this one.
  sqlite3_db_release_memory(handle_);
  int moved = 0;
  sqlite3_file_control(handle_, "main", SQLITE_FCNTL_HAS_MOVED, &moved);
  return moved || damaged_ || number("PRAGMA application_id") != mark_ ||
         number("PRAGMA data_version") != version_;
}

std::filesystem::path Database::putAside(const std::filesystem::path& file) {
  std::filesystem::path aside;
  // What belongs to another lost file would destroy this one when somebody opens it.
  auto taken = [&](const char* ending) { return std::filesystem::exists(aside.string() + ending); };
  for (int number = 1; aside.empty() || std::ranges::any_of(ENDINGS, taken); ++number) {
    aside = file.parent_path() / (file.stem().string() + "-aside-" + std::to_string(number));
    aside += file.extension();
  }
  // The database itself comes last. If the program ends before that, the next start finds it damaged, too.
  for (const char* ending : std::views::reverse(ENDINGS)) {
    auto from = file, to = aside;
    from += ending;
    to += ending;
    if (std::filesystem::exists(from)) std::filesystem::rename(from, to);
  }
  return aside;
}

std::vector<Database::Row> Database::run(const std::string& statement, const Row& parameters) {
  return read(statement, parameters, std::numeric_limits<std::size_t>::max());
}

/// Runs a statement. A query returns at most `most` rows.
std::vector<Database::Row> Database::read(const std::string& text, const Row& parameters, std::size_t most) {
  auto& statement = prepared_[text];
  int result = statement ? SQLITE_OK : sqlite3_prepare_v2(handle_, text.c_str(), -1, &statement, nullptr);
  std::vector<Row> rows;
  if (result == SQLITE_OK) {
    for (std::size_t i = 0; i < parameters.size(); ++i)
      bind(statement, static_cast<int>(i) + 1, parameters[i]);
    while (result != SQLITE_DONE && (result = sqlite3_step(statement)) == SQLITE_ROW) {
      auto& row = rows.emplace_back();
      row.reserve(static_cast<std::size_t>(sqlite3_column_count(statement)));
      for (int i = 0; i < sqlite3_column_count(statement); ++i) row.push_back(cellAt(statement, i));
      if (rows.size() >= most && sqlite3_stmt_readonly(statement)) result = SQLITE_DONE;
    }
  }
  std::string reason = result == SQLITE_DONE ? "" : sqlite3_errmsg(handle_);
  if (statement) {
    sqlite3_reset(statement);
    sqlite3_clear_bindings(statement);
  }
  const bool damage = isDamage(result) || (leavesOut_ && result == SQLITE_ERROR);
  damaged_ |= damage;
  if ((isTrouble(result) || damage) && onTrouble) onTrouble(reason);
  if (result != SQLITE_DONE && !(damage && leavesOut_)) throw platform::Error("the players' file: " + reason);
  return rows;
}

std::int64_t Database::number(const std::string& question, const Row& parameters) {
  auto rows = read(question, parameters, 1);
  return rows.empty() ? 0 : rows[0].number(0);
}

int Database::change(const std::string& statement, const Row& parameters) {
  run(statement, parameters);
  return sqlite3_changes(handle_);
}

void Database::together(const std::function<void()>& work) {
  bool outermost = sqlite3_get_autocommit(handle_);
  run(outermost ? "BEGIN IMMEDIATE" : "SAVEPOINT part");
  try {
    work();
    run(outermost ? "COMMIT" : "RELEASE part");
  } catch (...) {
    // Ignore errors here. After a failure such as a full disk, the database may have undone the transaction
    // by itself, so that there is nothing to undo.
    sqlite3_exec(handle_, outermost ? "ROLLBACK" : "ROLLBACK TO part; RELEASE part", nullptr, nullptr,
                 nullptr);
    throw;
  }
}

}  // namespace host
