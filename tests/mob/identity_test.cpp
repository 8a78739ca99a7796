/*
 * Checks how the program makes an id for the device it runs on. A fake DeviceInfo supplies the
 * facts, setHardwareId() reads them and leaves the result in the "hardwareId" setting, where id()
 * finds it. The id has three parts, or starts with "$" when none of them is known, and it must be
 * the same at each start. The last test reads a text of system properties into a tree.
 */
#include <gmock/gmock.h>

#include "domain/context/context.h"
#include "mob/device/android_utils.h"
#include "platform/device/device_info.h"
#include "platform/files/encrypted_store.h"
#include "platform/files/file.h"
#include "qorbin/properties.h"
#include "support/isolated_test.h"
#include "support/recorded_log.h"

using namespace mob;

namespace {

class Phone : public DeviceInfo {
 public:
  std::string os() const override { return system; }
  int phoneStatePermission() const override { return permission; }
  void requestPhoneState(Callback<int> answer) override {
    ++questions;
    // The question stays open until the test calls answer(), just as a player takes time to reply.
    answer_ = std::move(answer);
  }
  std::optional<std::string> imei() const override { return number; }
  std::optional<std::string> serial() const override { return serialNumber; }
  std::vector<std::string> hardwareAddresses() const override { return addresses; }
  std::string androidId() const override {
    if (broken) throw Error("no id");
    return "a1b2";
  }
  // The callback is taken out before it runs, so a question asked from inside it would not be
  // lost. There must be an open question.
  void answer(int code) { std::exchange(answer_, {})(code); }

  std::string system = "android";
  // In these tests 1 lets the IMEI be read, 2 makes the program ask first, and 0 means doing
  // without.
  int permission = 0;
  std::optional<std::string> number;
  std::optional<std::string> serialNumber = "0";
  std::vector<std::string> addresses;
  bool broken = false;
  int questions = 0;

 private:
  Callback<int> answer_;
};

class IdentityTest : public IsolatedTest {
 protected:
  IdentityTest() { DeviceInfo::ME.use<Phone>(); }
  ~IdentityTest() override { DeviceInfo::ME.use<DeviceInfo>(); }

  // The cast holds only between the constructor and the destructor, while the fake is in place.
  Phone& phone() { return static_cast<Phone&>(*DeviceInfo::ME); }
  static std::string resolve() {
    CommonAndroidUtils::ME->setHardwareId();
    return id();
  }
  static std::string id() { return Utils::props().asString("hardwareId"); }

  RecordedLog log;
};

TEST_F(IdentityTest, TellsDevicesApart) {
  using Text = std::optional<std::string>;
  // The parts are IMEI, serial number and hardware address, with "0" for an unknown one. In the
  // fourth case the empty address and "00:00" are passed over and the colons dropped. A serial
  // number that just counts upwards is no better than none, so the Android id steps in.
  struct {
    int permission;
    Text imei, serial;
    std::vector<std::string> addresses;
    const char* id;
  } const cases[] = {
      {1, "490154203237518", "R58M", {}, "490154203237518+R58M+0"},
      {1, "490154203237518", "0", {}, "490154203237518+0+0"},
      {0, "490154203237518", "R58M", {}, "0+R58M+0"},
      {0, {}, "0", {"", "a4:5e:60:e8:11:22", "00:00"}, "0+0+a45e60e81122"},
      {0, {}, "0", {}, "$a1b2"},
      {0, {}, "0123456789ABCDEF", {}, "$a1b2"},
      {1, {}, "0", {}, "$a1b2"},
  };
  for (const auto& c : cases) {
    phone().permission = c.permission;
    phone().number = c.imei;
    phone().serialNumber = c.serial;
    phone().addresses = c.addresses;
    EXPECT_EQ(resolve(), c.id);
  }
  EXPECT_TRUE(MorveskContext::ME->SYSTEM_PROPS_PERMISSION.released());
  EXPECT_EQ(phone().questions, 0);
  for (const auto& line : log.lines) {
    for (const char* secret : {"490154", "R58M", "a45e", "a1b2"}) {
      EXPECT_EQ(line.find(secret), std::string::npos) << "a login in the log: " << line;
    }
  }
}

TEST_F(IdentityTest, AsksForThePermissionOnce) {
  phone().permission = 2;
  phone().number = "490154203237518";
  CommonAndroidUtils::ME->setHardwareId();
  EXPECT_FALSE(MorveskContext::ME->SYSTEM_PROPS_PERMISSION.released());
  phone().answer(1);
  EXPECT_EQ(id(), "490154203237518+0+0");
  EXPECT_TRUE(CommonAndroidUtils::ME->canCollectIMEI);

  // The fake still says 2, but the program doesn't ask again and takes the Android id.
  EXPECT_EQ(resolve(), "$a1b2");
  EXPECT_EQ(phone().questions, 1);
}

TEST_F(IdentityTest, DevicesThatTellNothingAreNotOnePlayer) {
  std::string first;
  // The first round is a system that isn't Android, the second an Android whose id can't be read.
  // Both must use the id that the first round made and stored.
  for (bool broken : {false, true}) {
    phone().broken = broken;
    phone().system = broken ? "android" : "toaster";
    std::string own = resolve();
    EXPECT_TRUE(own.starts_with("$") && own.size() > 30) << own;
    if (!broken) first = own;
    EXPECT_EQ(own, first) << "the same player at the next start";
  }
  EncryptedStore::ME->reset();
  EXPECT_EQ(resolve(), first) << "the id outlives the program's memory";
  File::storage().remove();
  EXPECT_NE(resolve(), first) << "another installation is another player";
}

TEST_F(IdentityTest, ReadsTheSystemsProperties) {
  // Covers a comment, both line ends, an empty line, a line without "=", and a last line without
  // an end. The "odd" entry lies below a name that already has a value, and must not replace it.
  auto tree = CommonAndroidUtils::parseProperties(
      "# "
      "begin\r\nro.build.version.release=9\n\na.b=c=d\nflag\nro.build.version.release.odd=1\nro.debuggable="
      "0");
  EXPECT_EQ(tree["ro"]["build"]["version"]["release"].toText(), "9");
  EXPECT_EQ(tree["a"]["b"].toText(), "c");
  EXPECT_EQ(tree["ro"]["debuggable"].toText(), "0");
  EXPECT_TRUE(tree["flag"].isNull());
  EXPECT_TRUE(CommonAndroidUtils::ME->systemInfo().isNull());
}

}  // namespace
