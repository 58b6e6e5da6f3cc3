#pragma once
// The HUD during a ranked duel, with both fighters along the upper edge, and the pop-up with its result.

#include <array>

#include "hud/copies/copy_follow_panel.h"
#include "protocol/duel.h"
#include "ui/kit/windows/pop_up.h"
#include "world/objects/scene_player_info.h"

class ZhanXianHeadView : public CopyFollowPanel {
 public:
  ZhanXianHeadView();
  void dispose() override;

 private:
  void findFighters();
  void updateBars();
  void showStartCount(int secondsLeft);

  std::array<WeakRef<ScenePlayerInfo>, 2> fighters_;  // first the local player, then the opponent
  CountDownLabel fightCountDown_;
  CountDown startCountDown_;
};

class ZhanXianResultPanel : public PopUp {
 public:
  explicit ZhanXianResultPanel(const ZxQuitInfo& fight);
  bool canOpenByItself() const override { return true; }
};
