#pragma once
// A small edition ships without some pictures. This fetches them, pack after pack, when the player wants them.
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
  void installed();
  void fail(PacketUpdater::Error error);
  std::string packName() const;  // of the one under way, with its place in this run
  void tell(const std::string& words, int percent);

  PanelSlot<UpdateView> view_;
  PacketInstaller installer_;
  int pack_;                     // the last one that is installed
  int first_ = 0, retries_ = 0;  // of this run
};
