#pragma once
// The contents of the chest at the end of a chapter, and the button to claim them.
#include "ui/kit/windows/pop_up.h"

struct Expedition;

class CopyExpeditionAwardPanel : public PopUp {
 public:
  explicit CopyExpeditionAwardPanel(const Expedition& run);
  void hideFormClickContainer() override { dispose(); }
};
