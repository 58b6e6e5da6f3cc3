#pragma once
// What a stage of something that grows gives, and, once it is reached, what the next one will.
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
    std::optional<int64_t> fight = {};  // where it is not what the properties are worth
  };
  enum class Titles { withState, plain };  // "（已激活）" or "（未激活）" after them, or nothing

  explicit StageTip(float width = 400) : BaseTip(width) {}
  // The whole tip. `next`: none at the top.
  void showStages(const Stage& stage, bool active, const std::optional<Stage>& next, Titles titles = Titles::withState);

  void addTitle(const std::string& title, bool active, Titles titles = Titles::withState);
  int64_t addPropertys(const std::vector<PropertyInfo>& propertys, Colour colour);  // gives their combat power

 private:
  int64_t addStage(const Stage& stage, bool active, Titles titles);
};
