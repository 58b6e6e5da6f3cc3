// The badge of a VIP level, 120 x 64 points: put<VipIconView>("vipIconLayer").setLevel(3);
#pragma once
#include "ui/kit/view.h"

class VipIconView : public View {
 public:
  enum Type { Plain, Inviting };  // Inviting: asks players without a VIP level to buy gold
  explicit VipIconView(Type type = Plain) : View("VipIconView"), type_(type) { touchable(true); }
  void setLevel(int level);

 private:
  Type type_;
};
