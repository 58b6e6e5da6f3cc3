#pragma once
// What the pages of the marriage and of the oath share: a wheel of levels, and the properties that they give.
#include <vector>

#include "ui/kit/windows/base_panel.h"

class WheelPanel : public BasePanel {
 protected:
  struct Look {
    std::string_view background, nodeLayout, lapFrame, description;
    std::string_view stageKeys;  // followed by the stage, from 1
    std::string_view pointsKey, costKey, atTopKey, shortKey;
  };
  explicit WheelPanel(const Look& look);

  void showDescription();                     // to who has neither ring nor token
  void showWheel(int level, int points);      // to all others
  bool mayRise(int level, int points) const;  // else the player is told why not
  static int stageOf(int level);              // from 0; it changes when the first lap of the next one is complete

 private:
  void showLayer(bool wheel);
  void showNodes(int level);
  void showPropertys(int level);
  Look look_;
  std::vector<View*> nodes_;
};
