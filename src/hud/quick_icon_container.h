#pragma once
// The small icons that are shown only while something is waiting for the player: mail, requests, private messages, reminders and offers.
// The row grows to the left. In dungeons it is hidden but still updates its counts.
#include <array>

#include "hud/pay_pre_panel.h"
#include "hud/response_panel.h"
#include "hud/update_alert.h"
#include "ui/kit/windows/panel_slot.h"

class Button;

class QuickIconContainer : public Widget {
 public:
  QuickIconContainer();

 private:
  enum Kind { plus, mail, reminders, friends, team, chat, pay, KINDS };  // in order from the right
  void addIcon(Kind kind, std::string_view name, std::string_view picture, std::function<void()> open);
  void showIcon(Kind kind, bool shown);
  void setCount(Kind kind, size_t count);
  void update();  // places the visible icons

  void mailIconUpdate();
  void warmIconUpdate();
  void friendIconUpdate();
  void teamIconUpdate();
  void chatIconUpdate();
  void payIconUpdate(bool isOffered);
  void levelUpdate();
  void showQuickBtn(bool inCopy) { enabled(!inCopy); }  // hides the icons in dungeons
  void showResponsePanel(ResponseKind::Kind kind);
  void reConnect();  // called when the hero leaves the game or the connection is lost

  std::array<Ref<Button>, KINDS> icons_;
  bool isShowPay_ = false;
  PanelSlot<ResponsePanel> responsePanel_;
  PanelSlot<UpdateAlert> updateAlert_;
  PanelSlot<PayPrePanel> payPrePanel_;
};
