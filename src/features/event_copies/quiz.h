#pragma once
// The quiz: a player answers by standing on the left or on the right half of the map.
#include "hud/copies/copy_follow_panel.h"

class CopyDTFollowPanel : public CopyFollowPanel {
 public:
  CopyDTFollowPanel();

 private:
  void updateTimu();
  void updateInfo();
  void showResult(bool isRight);
  void moveHandler();

  CountDownLabel clock_;
  bool hasMarkerEffect_ = false;
};

void addQuiz();
