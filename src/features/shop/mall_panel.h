#pragma once
// The window that the mystical shop and the VIP mall share: eight offers, each bought from its tooltip.
#include <functional>

#include "ui/kit/windows/pop_up.h"

struct MallTemplateInfo;

class MallPanel : public PopUp {
 protected:
  static constexpr int SLOT_COUNT = 8;
  MallPanel(std::string_view titleKey, std::string_view buttonKey);

  // If `offer` is nullptr, the slot is emptied.
  void showOffer(int slotNumber, const MallTemplateInfo* offer, bool isBought, std::function<void()> buy);
};
