#pragma once
// Downloads and installs update packets one by one. A finished download is recorded until it is unpacked, so an interruption never causes a
// second download.
#include <functional>
#include <string>
#include <string_view>

#include "engine/services/services.h"

class PacketInstaller : public Owner {
 public:
  explicit PacketInstaller(std::string_view key) : key_(key) {}  // under which the storage keeps the note
  std::function<void(int percent)> onDownload;
  std::function<void()> onUnpack, onInstalled;
  std::function<void(PacketUpdater::Error)> onError;  // the same packet may be installed again

  void install(std::string_view name, std::string_view url);

  static void forgetFetched();  // the file and every note of it

 private:
  void begin(std::string_view name, std::string_view url);
  void advance(PacketUpdater::Status status);
  std::string key_, name_;
};
