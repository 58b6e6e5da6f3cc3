#pragma once
// The in-copy panel of all kinds in which monsters are slain against the clock. They differ in words and numbers only:
//
//   copyPanels().add<CopyKillsPanel>(CopyId::TAOYUAN, CopyKillsPanel::Kind{.kills = "CopyTYFollowPanel.text1", .leaveAfter = 180});
#include "hud/copies/copy_follow_panel.h"
#include "ui/kit/text/time_add_label.h"

class CopyKillsPanel : public CopyFollowPanel {
 public:
  using CopyFollowPanel::RED_FROM, CopyFollowPanel::Wait;
  struct Kind {
    // Keys of the captions. With the third there is a line for the experience that was gained.
    std::string_view kills = "WorldBossVipFollowPanel.text1", clock = "WorldBossVipFollowPanel.text2", exp = {};
    bool boxes = false;  // beside that line: counts what was dropped
    int redFrom = 0;
    int leaveAfter = 200;  // frames after the last monster
    Wait wait = Wait::GoesOn;
    std::function<void()> left = {};  // when the player is outside again
  };

  explicit CopyKillsPanel(Kind kind);
  void copyLeft() override;

 private:
  void showGains(const Kind& kind);
  void updateExp();
  void updateBoxes();
  std::function<void()> left_;
  std::optional<TimeAddLabel> exp_, boxes_;
};
