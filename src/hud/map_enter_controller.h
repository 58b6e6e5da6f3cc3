#pragma once
// Updates the HUD after each map change: runs the actions that were waiting for the end of a dungeon, shows the widgets for the new map
// and removes those of the old one.
#include "engine/base/ref.h"

class CopyFollowPanel;
class Display;
class ExitCopyBtn;
class ShowHideBtn;

class MapEnterController : public Owner {
 public:
  explicit MapEnterController(Display& display);
  ~MapEnterController();
  void setCopyTime(double seconds);                                        // shows the time left in the dungeon below the exit button
  CopyFollowPanel* copyFollowPanel() const { return followPanel_.get(); }  // unused

 private:
  void mapInitComplete();
  void runLeaveCopyTriggers();
  void showFollowPanel(int here, float offset);
  void onConnectionLost();
  void removeFollowPanel();
  void onCopyEntered(int copyId);
  void showExitBtn(bool shown);
  void showHideBtn(bool shown);
  void showCopyInfo(bool shown);

  Display& display_;
  Ref<CopyFollowPanel> followPanel_;
  Ref<ExitCopyBtn> exitBtn_;
  Ref<ShowHideBtn> showHideBtn_;
};
