#pragma once
// A tooltip with the bonuses of a stage and, once the stage is reached, those of the next stage.
#include <optional>
#include <string>
#include <vector>

#include "data/static/hero/property_info.h"
#include "ui/tips/base_tip.h"

class StageTip : public BaseTip {
 protected:
  struct Stage {
    std::string title;
    std::vector<PropertyInfo> propertys;
    std::optional<int64_t> fight = {};  // combat power, if it differs from the sum of the properties
  };
  enum class Titles { withState, plain };  // withState: adds "（已激活）" or "-未激活" to the titles

  explicit StageTip(float width = 400) : BaseTip(width) {}
  // Builds the whole tooltip. `next` is nullopt at the highest stage.
  void showStages(const Stage& stage, bool isActive, const std::optional<Stage>& next, Titles titles = Titles::withState);

  void addTitle(const std::string& title, bool isActive, Titles titles = Titles::withState);
  int64_t addPropertys(const std::vector<PropertyInfo>& propertys, Colour colour);  // returns their combat power
  const char* valuePrefix_ = "：+";

 private:
  int64_t addStage(const Stage& stage, bool isActive, Titles titles);
};
