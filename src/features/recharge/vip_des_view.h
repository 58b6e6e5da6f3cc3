// What a VIP level brings: its gifts, its privileges, and the reward that it is known for.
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
