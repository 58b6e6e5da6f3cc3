#pragma once
// Hands over the player's first companion of a kind: asks the server for it, shows it, and closes after five seconds or at a touch.
#include "core/count_down.h"
#include "features/tutorial/tutorial_parts.h"
#include "ui/kit/windows/pop_up.h"

class GuideAcceptView : public PopUp {
 public:
  explicit GuideAcceptView(CompanionKind::Kind kind, std::function<void()> onClosed = {});
  void hideFormClickContainer() override { closeUnlessJustOpened(); }
  bool canOpenByItself() const override { return true; }

 private:
  void showCompanion(CompanionKind::Kind kind);
  void closeUnlessJustOpened();
  void close();
  std::function<void()> onClosed_;
  CountDown countDown_;
};
