#pragma once
// Downloads the pictures that a small edition of the game lacks, one pack after the other, when the player asks for them.
#include "boot/packet_installer.h"
#include "boot/update_view.h"
#include "ui/kit/windows/panel_slot.h"

class ResourceUpdateUtil : public Owner {
 public:
  ResourceUpdateUtil();
  ResourceUpdateUtil(const ResourceUpdateUtil&) = delete;

 private:
  void checkUpdate();
  void installNext();
  void onPackInstalled();
  void onError(PacketUpdater::Error error);
  std::string packName() const;  // name of the current pack, with its position among the packs to download, such as "p3(2/3)"
  void showProgress(const std::string& text, int percent);

  PanelSlot<UpdateView> view_;
  PacketInstaller installer_;
  int installedPack_;  // number of the latest installed pack
  int firstPack_ = 0;  // number of the first pack to download
  int retriesLeft_ = 0;
};
