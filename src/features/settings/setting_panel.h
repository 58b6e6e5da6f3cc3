#pragma once
// The settings: the account, the switches of this device, and the buttons for returning to town and for signing out.
#include "features/settings/sign_out_tips_view.h"
#include "ui/kit/windows/panel_slot.h"

class SettingPanel : public PopUp {
 public:
  SettingPanel();

 private:
  void addToggles();
  void changeAccount();
  void contact();
  void closeWayToTown();
  void backToTown();
  PanelSlot<SignOutTipsView> signOutTips_;
};
