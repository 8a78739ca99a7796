#pragma once

#include <string>
#include <vector>

#include <sys/types.h>

#include "platform/core/singleton.h"

namespace platform {

/// Opens pages outside of the program.
class Links : public Object {
 public:
  static inline Singleton<Links> ME;

  /// Opens a web page in the user's browser. When no browser starts, a dialog shows the address. A page of
  /// the app store (`market://details?id=…`) also shows a dialog, because this device has no store. Returns
  /// false for anything but these and `http://` and `https://` addresses.
  bool open(const std::string& address);
  /// Whether this device has an app store.
  virtual bool hasStore() const { return false; }

 protected:
  /// Opens an address that `open` has checked. Tests override this function, so that no browser starts.
  virtual void launch(const std::string& address);

 private:
  /// A system program that opens the browser.
  struct Opener {
    pid_t process;
    std::string address;
    double began;  ///< by the steady clock
  };
  void poll();
  static void tell(const std::string& address);

  std::vector<Opener> openers_;
  bool polled_ = false;
};

}  // namespace platform
