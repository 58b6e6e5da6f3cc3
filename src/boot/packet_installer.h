#pragma once
// Downloads and installs update packets one by one. A finished download is recorded until it is unpacked, so an interruption never causes a
// second download.
#include <functional>
#include <string>
#include <string_view>

#include "engine/services/services.h"

class PacketInstaller : public Owner {
 public:
  explicit PacketInstaller(std::string_view key) : key_(key) {}  // storage key that records a finished download
  std::function<void(int percent)> onDownload;
  std::function<void()> onUnpack, onInstalled;
  std::function<void(PacketUpdater::Error)> onError;  // install() may then be called again for the same packet

  void install(std::string_view name, std::string_view url);

  static void forgetDownload();  // deletes the downloaded file and its records

 private:
  void startInstall(std::string_view name, std::string_view url);
  void onStatus(PacketUpdater::Status status);
  std::string key_, name_;
};
