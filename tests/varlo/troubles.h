#pragma once

#include <atomic>
#include <filesystem>
#include <fstream>

#include "host/local_host.h"
#include "platform/files/file.h"
#include "platform/texture/bitmap.h"
#include "platform/zip/unpack.h"
#include "support/files.h"
#include "support/zip.h"
#include "varlo/base.h"

namespace varlo {

/// Spoils what a program needs for its start, at the host and on the disk.
class Saboteur {
 public:
  /// `content` is the folder of the program's content on the host.
  Saboteur(host::LocalHost& local, const std::string& content)
      : local(local),
        VERSION(content + "version.txt"),
        BASE(content + "m1x1/_base.zip"),
        ROOM(content + "m1x1/zavi.zip") {}

  host::LocalHost& local;
  const std::string VERSION, BASE, ROOM, EFFECTS = "/mobile/commons/zavi/_snds.zip";

  static const std::filesystem::path& disk() { return Folders::ME->storage; }

  /// Makes the host send `body` instead of the file at `path`. `heal` brings the file back.
  void spoil(const std::string& path, std::string body, int status = 200) {
    spoilt_ = true;
    local.server.page(path, [this, path, body, status](const auto&) {
      if (spoilt_) return host::Server::Page{body, "application/zip", status};
      return host::Server::Page{fileOf(path), "application/zip"};
    });
  }
  void heal() {
    auto held = local.server.hold();
    spoilt_ = false;
    local.server.gateway.edit({});
    held.unlock();
    local.server.faults.none();
    local.maintenance(false);
  }

  /// Makes the host answer with the real archive, but with `content` in all files with the given ending.
  void spoilFiles(const std::string& path, std::string_view ending, const std::string& content) {
    auto archive = readFile(STATIC + path);
    ByteView rest = archive;
    Zip zip;
    unpack([&] { return std::exchange(rest, {}); }, {},
           [&](ArchiveEntry& entry) {
             zip.add(entry.name, entry.name.ends_with(ending) ? content : std::string(textOf(entry.content)));
             return true;
           });
    spoil(path, zip.text());
  }
  /// Lets `change` edit the answers to the greeting.
  void spoilWelcome(std::string greeting, std::function<void(Value::List& answers)> change) {
    auto held = local.server.hold();
    local.server.gateway.edit([greeting, change](const host::Request& request, host::Reply& reply) {
      if (request.message->alias() == greeting) change(reply.objects);
    });
  }

  static std::string fileOf(const std::string& path) { return std::string(textOf(readFile(STATIC + path))); }

  /// Undoes all that was spoiled, at the host and on the disk.
  void mend() {
    heal();
    for (const auto& place : {disk(), disk() / "caches", disk() / "sounds"}) {
      if (std::filesystem::is_regular_file(place)) std::filesystem::remove(place);
    }
    if (std::filesystem::is_directory(disk() / "csv.info")) std::filesystem::remove(disk() / "csv.info");
  }

 private:
  static inline const std::string STATIC = SOURCE_DIR "/build/content/static";
  std::atomic<bool> spoilt_ = false;
};

/// A fault that a test simulates at the first start of the game, such as a server that does not answer.
struct Trouble {
  const char* name;
  void (*make)(Saboteur&);
};
inline void PrintTo(const Trouble& trouble, std::ostream* out) { *out << trouble.name; }

/// With each of these troubles, the first start fails. The player is told, and can try again.
inline const Trouble SERIOUS_TROUBLES[] = {
    {"nobody answers", [](auto& t) { t.local.server.faults.some(host::Fault::REJECTED, 1); }},
    {"every answer is cut off", [](auto& t) { t.local.server.faults.some(host::Fault::CUT, 1); }},
    {"maintenance", [](auto& t) { t.local.maintenance(true); }},
    {"no base pack", [](auto& t) { t.spoil(t.BASE, "", 404); }},
    {"half of the base pack",
     [](auto& t) {
       std::string pack = t.fileOf(t.BASE);
       t.spoil(t.BASE, pack.substr(0, pack.size() / 2));
     }},
    {"a damaged room",
     [](auto& t) {
       std::string pack = t.fileOf(t.ROOM);
       t.spoil(t.ROOM, pack.replace(pack.size() / 2, 5000, 5000, 'x'));
     }},
    {"a page instead of the room", [](auto& t) { t.spoil(t.ROOM, "<!DOCTYPE HTML PUBLIC>"); }},
    {"pictures that are none",
     [](auto& t) {
       Zip zip;
       for (auto* name : {"zavi0", "zavi1", "zavi2"}) {
         zip.add("zavi/" + std::string(name) + "_M1.xml", "<atlas/>")
             .add("zavi/" + std::string(name) + "_M1_E.atf", "?");
       }
       t.spoil(t.ROOM, zip.text());
     }},
    {"a room without its pictures", [](auto& t) { t.spoil(t.ROOM, Zip().add("zavi/readme", "").text()); }},
    {"a room of empty atlases", [](auto& t) { t.spoilFiles(t.ROOM, ".xml", "<atlas/>"); }},
    {"a base of empty atlases", [](auto& t) { t.spoilFiles(t.BASE, ".xml", "<atlas/>"); }},
    {"pictures that are too large together",
     [](auto& t) {
       auto picture = Bitmap(2048, 1024, true, 0).encodePng();
       t.spoilFiles(t.BASE, ".atf", std::string(textOf(picture)));
     }},
    {"an archive without effects", [](auto& t) { t.spoil(t.EFFECTS, Zip().text()); }},
    {"effects of no length", [](auto& t) { t.spoilFiles(t.EFFECTS, ".mp3", ""); }},
    {"no place for the packs", [](auto& t) { std::ofstream(t.disk() / "caches") << "in the way"; }},
    {"no place at all",
     [](auto& t) {
       std::filesystem::remove_all(t.disk());
       std::ofstream(t.disk()) << "in the way";
     }},
};

/// Faults that a test simulates at the first start. The game must open in spite of them.
inline const Trouble SMALL_TROUBLES[] = {
    {"no number of the content", [](auto& t) { t.spoil(t.VERSION, "", 404); }},
    {"a page instead of the number", [](auto& t) { t.spoil(t.VERSION, "<!DOCTYPE HTML PUBLIC>"); }},
    {"late answers",
     [](auto& t) {
       t.local.server.faults.delay(30);
       t.local.server.faults.some(host::Fault::LATE, 1);
     }},
    {"every answer twice", [](auto& t) { t.local.server.faults.some(host::Fault::TWICE, 1); }},
    {"no effects", [](auto& t) { t.spoil(t.EFFECTS, "", 404); }},
    {"no place for sounds", [](auto& t) { std::ofstream(t.disk() / "sounds") << "in the way"; }},
    {"a damaged record of the content", [](auto& t) { std::ofstream(t.disk() / "csv.info") << "%%=&&zavi"; }},
    {"no place for the record", [](auto& t) { std::filesystem::create_directory(t.disk() / "csv.info"); }},
};

}  // namespace varlo
