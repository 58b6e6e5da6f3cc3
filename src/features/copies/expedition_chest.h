#pragma once
// What lies in the chest at the end of a chapter, and the button that takes it.
#include "ui/kit/windows/pop_up.h"

struct Expedition;

class CopyExpeditionAwardPanel : public PopUp {
 public:
  explicit CopyExpeditionAwardPanel(const Expedition& run);
  void hideFormClickContainer() override { dispose(); }
};
