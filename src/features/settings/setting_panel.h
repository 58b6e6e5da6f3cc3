#pragma once
// The settings window: the account, this device's toggles, and buttons for returning to town, customer service and signing out.
#include "features/settings/sign_out_tips_view.h"
#include "ui/kit/windows/panel_slot.h"

class SettingPanel : public PopUp {
 public:
  SettingPanel();

 private:
  void addToggles();
  void changeAccount();
  void contactSupport();
  void returnToTown();
  ScreenPanelSlot<SignOutTipsView> signOutTips_{*this};
};
