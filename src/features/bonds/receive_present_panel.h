#pragma once
// Announces flowers or fireworks that a friend has given.
#include "features/bonds/present_kind.h"
#include "ui/kit/windows/pop_up.h"

class ReceivePresentPanel : public PopUp {
 public:
  ReceivePresentPanel(const PresentKind& kind, const ReceivedPresent& present, std::function<void()> onChatOpened);
  bool canOpenByItself() const override { return true; }
};
