#pragma once
// Inside the guild war: the leading guilds, the own score, the stone, the own guard, and the skills that the war lends.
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
  void submit(int value) { CommonMessageAdder::bangZhanSubmit(value); }

  std::map<int, std::unique_ptr<SceneSkillItemView>> skills_;  // by slot; none where the player lacks the skill
  int shownScore_ = 0;
  PanelSlot<BangZhanPlayerRankView> players_;
};
