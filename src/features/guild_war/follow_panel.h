#pragma once
// The panel inside the guild war: leading guilds, the player's score, the stone's holder, the guild's guard monster, and the war skills.
#include "features/guild_war/player_rank_view.h"
#include "hud/copies/copy_follow_panel.h"
#include "hud/scene_skill_item_view.h"
#include "ui/kit/windows/panel_slot.h"

class BangZhanCopyFollowPanel : public CopyFollowPanel {
 public:
  BangZhanCopyFollowPanel();

 private:
  void addSkills();
  void updateSkills();
  void bangZhanInfoUpdate();
  void bangZhanClubUpdate();
  void showStone();
  void moveToGuard(int value) { CommonMessageAdder::bangZhanSubmit(value); }

  std::map<int, std::unique_ptr<SceneSkillItemView>> skills_;  // by slot number; a slot is missing if the player lacks its skill
  int shownScore_ = 0;
  ScreenPanelSlot<BangZhanPlayerRankView> playerRanking_{*this};
};
