#pragma once

namespace host {

class Database;

/// Converts a players' file of an earlier version, so that all other code finds it as the present version
/// writes it. Call this before anything else uses the file.
///
/// The file's number, SQLite's `user_version`, is that of the version that has opened it last. When a player
/// goes back to an earlier version for a while, what that one writes is converted at his return.
void migrate(Database& players);

}  // namespace host
