#pragma once
// Shows the wave and the time in the five dungeons where a new player wins a companion. The companion comes when all monsters are dead.
#include "features/tutorial/tutorial_parts.h"
#include "hud/copies/copy_follow_panel.h"

class Tutorial;

class CopyNewlyFollowPanel : public CopyFollowPanel {
 public:
  explicit CopyNewlyFollowPanel(Tutorial* tutorial);
  void onCopyLeft() override;

 private:
  void monsterBallUpdate();
  void updateMonsterHandler();
  Tutorial& tutorial_;
  CompanionKind::Kind companion_;
  bool hasLastWaveBegun_ = false;
  bool isCompanionGiven_ = false;
};
