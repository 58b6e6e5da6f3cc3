#pragma once
// The base of the marriage page and the oath page: a wheel of levels, and the properties that the levels give.
#include <vector>

#include "ui/kit/windows/base_panel.h"

class WheelPanel : public BasePanel {
 protected:
  struct Look {
    std::string_view background, nodeLayout, lapFrame, description;
    std::string_view stageKeys;  // text key without the stage number at its end, which is counted from 1
    std::string_view pointsKey, costKey, topLevelKey, missingPointsKey;
  };
  explicit WheelPanel(const Look& look);

  void showDescription();  // for players without a ring or a token
  void showWheel(int level, int points);
  bool checkUpgrade(int level, int points) const;  // whether the next level can be reached; if not, tells the player why
  static int shownStage(int level);                // counted from 0; a new stage is shown after its first lap around the wheel

 private:
  void showWheelLayer(bool visible);  // in place of the description
  void showNodes(int level);
  void showProperties(int level);
  Look look_;
  std::vector<View*> nodes_;
};
