#pragma once
// The first companion of its kind: asks the server for it, shows it, and goes after five seconds or at a touch.
#include "ui/kit/windows/pop_up.h"

class GuideAcceptView : public PopUp {
 public:
  explicit GuideAcceptView(int giftKind, std::function<void()> closed = {});
  void hideFormClickContainer() override;

 private:
  void showCompanion(int giftKind);
  void tick();
  void close();
  std::function<void()> closed_;
  int ticksLeft_;
};
