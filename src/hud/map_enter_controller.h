#pragma once
// Puts the display in order each time the player has arrived on a map: what was waiting for the map runs, and the pieces that
// belong to it appear, those of the old one go.
#include "engine/base/ref.h"

class CopyFollowPanel;
class Display;
class ExitCopyBtn;
class ShowHideBtn;

class MapEnterController : public Owner {
 public:
  explicit MapEnterController(Display& display);
  ~MapEnterController();
  void setCopyTime(double seconds);  // left in the copy, below the exit button
  CopyFollowPanel* copyFollowPanel() const { return followPanel_.get(); }

 private:
  void mapInitComplete();
  void runWhatWaited();
  void showFollowPanel(int here, float offset);
  void dropFollowPanel();
  void beginCopy(int copyId);
  void showExitBtn(bool shown);
  void showHideBtn(bool shown);
  void showCopyInfo(bool shown);

  Display& display_;
  Ref<CopyFollowPanel> followPanel_;
  Ref<ExitCopyBtn> exitBtn_;
  Ref<ShowHideBtn> showHideBtn_;
};
