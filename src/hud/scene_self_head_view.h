#pragma once
// The local player at the top left: portrait, level, health, combat power and money. The target's portrait is beside it.
#include "ui/kit/view.h"

class VipIconView;

class SceneSelfHeadView : public View {
 public:
  SceneSelfHeadView();
  void addTargetIcon(Node& target);

 private:
  void onPortraitTap();
  void updateHP();
  void updateNick();
  void updateLevel();
  void updateCombat();
  void updateVip();
  void updateMoney();
  void setSelfComplete();  // called when the local player is on the map
  void selfInfoUpdate();
  void teamLeaderChangeHandler();
  VipIconView& vipIconView_;
  int currentHp_ = -1;  // -1 before the first update
};
