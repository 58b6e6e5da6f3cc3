#pragma once
// Puts the display in order each time the player has arrived on a map: what was waiting for the map runs, and the pieces that
// belong to it appear, those of the old one go.
#include "engine/base/ref.h"

class Display;
class ExitCopyBtn;
class ShowHideBtn;
class View;

class MapEnterController : public Owner {
 public:
  explicit MapEnterController(Display& display);
  ~MapEnterController();
  void setCopyTime(double seconds);  // left in the copy, below the exit button
  View* copyFollowPanel() const { return followPanel_.get(); }

 private:
  void mapInitComplete();
  void runWhatWaited();
  void showFollowPanel(int here, float offset);
  void beginCopy(int copyId);
  void showExitBtn(bool shown);
  void showHideBtn(bool shown);
  void showCopyInfo(bool shown);

  Display& display_;
  Ref<View> followPanel_;
  Ref<ExitCopyBtn> exitBtn_;
  Ref<ShowHideBtn> showHideBtn_;
};
