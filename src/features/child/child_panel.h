#pragma once
// The page on which the player raises a child, and the pop-up for naming the child.
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/panel_slot.h"

class EditBox;

class ReChildNamePanel : public PopUp {
 public:
  ReChildNamePanel();  // names a new child, or renames the child

 private:
  void confirm();
  bool isRenaming_;
  EditBox* input_ = nullptr;
};

class ChildPanel : public BasePanel {
 public:
  explicit ChildPanel(std::function<void()> showSkills);

 private:
  void initView();  // also called after each change
  void showAttributes();
  void showLevelTimer();
  void activateOrTeach();
  void askToLevelUp();

  CountDownLabel levelTimer_;
  int shownCostume_ = -1;  // -1 = none yet
  ScreenPanelSlot<ReChildNamePanel> naming_{*this};
};
