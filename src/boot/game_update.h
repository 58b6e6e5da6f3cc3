#pragma once
// Updates the resources before the game begins. If something fails, the player sees the reason, and can try again or play with the
// installed files. The next start of the game continues where the update stopped.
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

  // Reads which version earlier runs have installed. Deletes the installed update if this build ships newer resources, because the old
  // files would hide them. Also deletes it if one of its files was broken, so that it is downloaded again.
  static void readInstalledVersion();

  void checkUpdate();
  bool hasInstalledUpdate() const { return hasInstalledUpdate_; }  // whether this run has installed an update

 private:
  void loadVersion();
  void onVersionLoaded(const std::string& file);
  void updateNext();
  void onPacketInstalled();
  void showDownload(int percent);
  void showUnpacking();
  void retryLater(std::string_view reason, std::function<void()> retry);
  void updateComplete();
  const std::string& serverAddress() const;
  int packetNumber() const;

  UpdateView* view_;
  std::function<void()> onComplete_;
  PacketInstaller installer_;
  std::vector<UpdatePacket> packets_;  // update packets to install; those before `next_` are done
  size_t next_ = 0;
  int failuresInRow_ = 0;
  bool hasInstalledUpdate_ = false;
};
