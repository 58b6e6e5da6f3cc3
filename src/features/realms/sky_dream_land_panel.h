#pragma once
// The realms that are open, a card for each. A tap on a card leads in.
#include <array>

#include "data/static/copies/sky_dream_land_template.h"
#include "features/realms/sky_dream_land_award_panel.h"
#include "protocol/realms.h"
#include "ui/kit/windows/panel_slot.h"

class SkyDreamLandPanel : public PopUp {
 public:
  SkyDreamLandPanel();
  void hideFormClickContainer() override { dispose(); }
  void dispose() override;

 private:
  void updateView();
  void addCard();
  void choose(int64_t realmId, int minFight);
  void enter(int64_t realmId);

  std::vector<SkydreamlandInfo::Realm> realms_;  // that the table knows
  size_t cards_ = 0;
  std::array<int, SkyDreamLandTemplateInfo::HARDEST> numbers_{};  // of the last card of each difficulty
  PanelSlot<SkyDreamLandAwardPanel> awardPanel_;
};
