#pragma once
// Shows what the chest at the end of an expedition chapter contains, with a button to claim it.
#include "ui/kit/windows/pop_up.h"

struct Expedition;

class CopyExpeditionAwardPanel : public PopUp {
 public:
  explicit CopyExpeditionAwardPanel(const Expedition& expedition);
  void hideFormClickContainer() override { dispose(); }
};
