// Shows the benefits of a VIP level: its gifts, its privileges, and the main reward.
#pragma once
#include "ui/kit/view.h"

struct VipTemplateInfo;

class VipDesView : public View {
 public:
  VipDesView();
  void setLevel(const VipTemplateInfo& vip);

 private:
  int level_ = 0;
};
