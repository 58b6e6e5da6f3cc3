#pragma once
// The page that most activities of the game's operators use: rules, awards, and a button that leads to the activity.
#include "data/static/activities/operate_template.h"
#include "features/promotions/activity_window.h"

class BaseOperateActiveView : public OpenPage {
 public:
  explicit BaseOperateActiveView(const OperateActiveTemplateInfo& info);
};
