#pragma once
// The chaos battle (three against three) that is being fought: its state, its score board and its result.

#include "data/model/model.h"
#include "features/arena/arena_pop_ups.h"
#include "hud/copies/copy_follow_panel.h"
#include "protocol/chaos.h"

class CopyChaosInfo : public CopyInfoBase {
 public:
  WarInfo3V3 battle;
  int awardCount = 0;  // daily awards that can be claimed in the lobby
  void setInfo(const WarInfo3V3& message);
  void clear() override;
  void clearAllData() {
    battle = {};
    awardCount = 0;
  }
};

namespace models {
extern Model<CopyChaosInfo> copyChaosInfo;
}

class ChaosFollowPanel : public CopyFollowPanel {
 public:
  ChaosFollowPanel();

 private:
  void showCaptions();
  void followUpdate();
  void showMate(int row, const WarInfo3V3::Mate& mate);
  void reportMate(int row);

  int64_t reportedAtMs_ = 0;  // of the latest report; 0 = never
  bool hasShowTips_ = false;
};

class ChaosResultPanel : public BriefResultPanel {
 public:
  explicit ChaosResultPanel(const ResultInfo3V3& result);
};
