#pragma once
// The panel for dungeons in which monsters are killed against the clock. Each dungeon has its own texts and numbers:
//
//   copyPanels().add<CopyKillsPanel>(CopyId::TAOYUAN,
//                                    CopyKillsPanel::Options{.kills = "CopyTYFollowPanel.text1", .leaveDelayFrames = 180});
#include "engine/base/handler.h"
#include "hud/copies/copy_follow_panel.h"
#include "ui/kit/text/time_add_label.h"

class CopyKillsPanel : public CopyFollowPanel {
 public:
  using CopyFollowPanel::RED_FROM_SECONDS, CopyFollowPanel::Wait;
  struct Options {
    // Text keys of the captions. With `exp`, there is also a line for the experience gained.
    std::string_view kills = "WorldBossVipFollowPanel.text1", clock = "WorldBossVipFollowPanel.text2", exp = {};
    bool boxes = false;  // also counts the dropped boxes, beside the experience
    int redFrom = 0;
    int leaveDelayFrames = 200;  // frames after the last monster until the player leaves the dungeon
    Wait wait = Wait::Continues;
    std::function<void()> onLeft = {};  // called when the player is outside again
  };

  explicit CopyKillsPanel(Options options);
  void onCopyLeft() override { onCopyLeft_(); }

 private:
  void showGains(const Options& options);
  void updateExp();
  void updateBoxes();
  Handler<> onCopyLeft_;
  std::optional<TimeAddLabel> exp_, boxes_;
};
