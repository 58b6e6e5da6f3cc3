#pragma once
// The first companion of its kind: asks the server for it, shows it, and goes after five seconds or at a touch.
#include "core/count_down.h"
#include "ui/kit/windows/pop_up.h"

class GuideAcceptView : public PopUp {
 public:
  explicit GuideAcceptView(int giftKind, std::function<void()> closed = {});
  void hideFormClickContainer() override;
  bool comesByItself() const override { return true; }

 private:
  void showCompanion(int giftKind);
  void close();
  std::function<void()> closed_;
  CountDown count_;
};
