#pragma once
// Brings the resources up to date before the game begins. Whatever fails, the player learns why and may try again or play
// with what is there; the next start goes on where this one stopped.
#include <functional>
#include <string>
#include <vector>

#include "boot/packet_installer.h"
#include "boot/update_list.h"

class UpdateView;

class GameUpdate : public Owner {
 public:
  GameUpdate(UpdateView& view, std::function<void()> complete);
  GameUpdate(const GameUpdate&) = delete;

  // What earlier runs installed. A build that ships newer resources drops it: old files would hide the new ones.
  // So does a start after one of its files was found broken: it is fetched again.
  static void readInstalledVersion();

  void checkUpdate();
  bool installed() const { return installed_; }  // files have changed

 private:
  void loadVersion();
  void versionLoaded(const std::string& file);
  void updateNext();
  void packetInstalled();
  void showDownload(int percent);
  void showUnpacking();
  void fail(std::string_view why, std::function<void()> again);
  void updateComplete();
  const std::string& address() const;
  int place() const;

  UpdateView* view_;
  std::function<void()> complete_;
  PacketInstaller installer_;
  std::vector<UpdatePacket> packets_;  // of this run; before `next_` they are installed
  size_t next_ = 0;
  int failures_ = 0;  // since the last success
  bool installed_ = false;
};
