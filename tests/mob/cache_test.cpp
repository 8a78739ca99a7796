/*
 * Checks that a phone's items survive a restart of the program, and what the cache does when they
 * can't be read or written. Items pass from Cache::ME through its localDataSource to the disk. A
 * test restarts the cache by resetting the singleton and calling initiate(), or first puts its own
 * data source in between to watch or break single calls. The last test follows cached reports
 * until they are sent.
 */
#include "mob/cache/cache.h"

#include "domain/varlo_statics.h"
#include "engine/data/reports.h"
#include "mob/device/network_controller.h"
#include "mob/services.h"
#include "platform/device/dialogs.h"
#include "platform/files/encrypted_store.h"
#include "platform/files/file.h"
#include "qorbin/properties.h"
#include "support/model.h"

using namespace mob;

namespace {

class CacheTest : public Model {
 protected:
  /// Opens the cache as at the next start of the program.
  static Cache& start() {
    // Letting go of the object forces the next one to read from the disk. A reference from an
    // earlier start() must not be used after this.
    Cache::ME.reset();
    Cache::ME->initiate();
    return *Cache::ME;
  }
  // Writes past the cache, so its items in memory stay whole and only the next start meets the bad
  // bytes.
  static void damage(const char* key) { EncryptedStore::ME->set(key, Bytes{10, 7, 9, 200, 1}); }
};

TEST_F(CacheTest, KnowsTheInstallationAgain) {
  EXPECT_EQ(MobServices::ME->mid(), "");
  auto& first = start();
  std::string mid = first.pprops()->mid();
  EXPECT_EQ(mid.size(), 36);
  EXPECT_EQ(Utils::props().asString("mid"), mid);
  EXPECT_EQ(MobServices::ME->mid(), mid);
  EXPECT_TRUE(first.cachedProps()->musicEnabled());
  EXPECT_FALSE(first.cachedProps()->translationLocale());
  first.cachedProps()->translationLocale("pt_BR");
  first.cachedProps()->fxEnabled(false);
  first.pprops()->lastAccessDate({5000});
  first.initiate();  // starting the cache a second time must change nothing
  first.flushAll();
  damage("MobPlayerProps");  // while the game runs, which still knows everything
  // Nothing has changed since the first flush, yet this one must write the item again and so
  // replace the damaged bytes.
  first.flushAll();

  // The setting is emptied to show that the cache itself puts the id back at the start.
  Utils::props().put("mid", "");
  auto& second = start();
  EXPECT_EQ(second.pprops()->mid(), mid);
  EXPECT_EQ(Utils::props().asString("mid"), mid);
  EXPECT_EQ(second.pprops()->registerDate()->time, clock().wall);
  EXPECT_EQ(second.pprops()->lastAccessDate()->time, 5000);
  EXPECT_EQ(second.cachedProps()->translationLocale(), "pt_BR");
  EXPECT_FALSE(second.cachedProps()->fxEnabled());
}

TEST_F(CacheTest, ADamagedItemCostsThatItem) {
  std::string mid = start().pprops()->mid();
  Cache::ME->cachedProps()->groupLocale("es_LA");
  Cache::ME->flushAll();
  int version = VersionTag::ME->version();

  for (const char* other : {"VersionTag", "CachedUserDumps"}) {
    damage(other);
    auto& cache = start();
    EXPECT_EQ(cache.pprops()->mid(), mid) << other;
    EXPECT_EQ(cache.cachedProps()->groupLocale(), "es_LA") << other;
    EXPECT_EQ(VersionTag::ME->version(), version) << other;
  }
  // This item holds the id of the installation, so a new id is made, while the language in the
  // other item stays.
  damage("MobPlayerProps");
  auto& cache = start();
  EXPECT_NE(cache.pprops()->mid(), mid);
  EXPECT_EQ(cache.cachedProps()->groupLocale(), "es_LA");
  bool kept = false;  // the game must keep a copy of the damaged file, so that its data is not lost
  for (const auto& file : File::storage("store").list()) kept |= file.name().ends_with(".aside");
  EXPECT_TRUE(kept);
}

TEST_F(CacheTest, OldItemsAreReadInTheirVersionAndTheProgramKeepsItsOwn) {
  // Passes every call on to the real source, and notes which version was set at the moment an item
  // was read.
  struct Watched : LocalDataSource {
    void reset() override {}
    void writeDto(const std::string& key, Dto& item, const Callback<>& failed) override {
      store->writeDto(key, item, failed);
    }
    Ref<Dto> readDto(const std::string& key) override {
      versions[key] = VersionTag::ME->version();
      return store->readDto(key);
    }
    bool hasDto(const std::string& key) override { return store->hasDto(key); }
    void setAside(const std::string& key) override { store->setAside(key); }
    Ref<LocalDataSource> store;
    std::map<std::string, int> versions;
  };
  start().cachedProps()->groupLocale("es_LA");
  // The items are flushed under version 20, and then the program goes back to 23 in memory only.
  // The next start must read with 20 and end with 23.
  VersionTag::ME->version(VersionTag::VERSION_20);
  Cache::ME->flushAll();
  VersionTag::ME->version(VersionTag::VERSION_23);
  damage("CachedUserDumps");

  Cache::ME.reset();
  auto watched = make<Watched>();
  // The exchange puts the watcher in and hands it the source that was there. This must come before
  // initiate(), which does the reading.
  watched->store = std::exchange(Cache::ME->localDataSource, watched);
  Cache::ME->initiate();
  EXPECT_EQ(watched->versions["CachedProps"], VersionTag::VERSION_20);
  EXPECT_EQ(Cache::ME->cachedProps()->groupLocale(), "es_LA");
  EXPECT_EQ(VersionTag::ME->version(), VersionTag::VERSION_23);
}

TEST_F(CacheTest, WhatCannotBeReadNowIsLeftAlone) {
  // One item exists but can be neither read nor set aside; the others read as null.
  struct Stuck : LocalDataSource {
    void reset() override {}
    void writeDto(const std::string& key, Dto&, const Callback<>&) override { written += key + " "; }
    Ref<Dto> readDto(const std::string& key) override {
      if (key == "MobPlayerProps") throw Error("the disk is busy");
      return nullptr;
    }
    bool hasDto(const std::string&) override { return true; }
    void setAside(const std::string&) override { throw Error("the disk is busy"); }
    std::string written;
  };
  auto disk = std::make_shared<Stuck>();
  Cache::ME->localDataSource = disk;
  Cache::ME->initiate();
  EXPECT_EQ(Cache::ME->pprops()->mid().size(), 36);
  // MobPlayerProps is missing in this list: the new id lives in memory only, so that the file,
  // which may be readable later, is not overwritten.
  EXPECT_EQ(disk->written, "VersionTag CachedUserDumps CachedProps ");
}

TEST_F(CacheTest, SaysOnceThatTheDiskIsFull) {
  struct Full : TestServices {
    bool nativeOKPopup(const std::string&, const std::string&, const std::string&, Callback<>) override {
      ++warnings;
      return true;
    }
    int warnings = 0;
  } phone;
  MorveskContext::ME->platformServices(&phone);
  std::filesystem::remove_all(Folders::ME->storage);
  // A plain file now has the name of the storage folder, so nothing can be written below it.
  File(Folders::ME->storage).write("no folder any more");
  int problems = 0;
  EncryptedLocalStoreSource::Events::ME->PROBLEM_EVENT.listen({&phone, [&] { ++problems; }});
  start();
  pass(10);
  EXPECT_EQ(phone.warnings, 1);
  // Four failed writes are reported, but the player sees a single popup.
  EXPECT_EQ(problems, 4);
  // The file must go, or the folder could not be made again.
  std::filesystem::remove(Folders::ME->storage);
}

TEST_F(CacheTest, ReportsWaitForTheNetwork) {
  MobServices::ME->controllersBuilt = true;
  start();
  // Six reports are cached and five are sent, as the cache holds no more.
  for (int i = 0; i < 6; ++i) Cache::ME->cacheUserDump(std::make_shared<UserDump>());
  // No flush comes before this start, so the reports must have been stored when they were cached.
  start();
  login().take();
  NetworkController::ME->check();
  int sent = 0;
  for (const auto& request : login().all) sent += dynamic_cast<UserDump*>(request.get()) != nullptr;
  EXPECT_EQ(sent, 5);
  login().take();
  // Reports that were sent must not come back after a restart.
  start();
  NetworkController::ME->check();
  EXPECT_EQ(login().take(), "");
}

}  // namespace
