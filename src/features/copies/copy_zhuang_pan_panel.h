#pragma once
// The prize wheel at the end of a dungeon. The server has chosen the prize; a light runs around the six slots and stops on it.
#include "core/count_down.h"
#include "ui/kit/windows/pop_up.h"

struct CopyWheel;

class CopyZhuangPanPanel : public PopUp {
 public:
  explicit CopyZhuangPanPanel(const CopyWheel& wheel);
  bool canOpenByItself() const override { return true; }

 private:
  int fillSlots(const CopyWheel& wheel);  // returns the number of the slot with the prize; 0 if there is none
  void roll();
  void moveLight();
  void claimAndLeave();
  void onCopyLeft() { hasLeftCopy_ = true; }

  bool hasLeftCopy_ = false;         // the server has ended the dungeon, and the hero may be in the next one
  std::vector<int> litSlotNumbers_;  // one for each frame
  size_t frame_ = 0;
  CountDown countDown_;
};
