#pragma once
// The window of the sky dream land, with a card for each of its realms that is open. A tap on a card enters the realm.
#include <array>

#include "data/static/copies/sky_dream_land_template.h"
#include "features/realms/sky_dream_land_award_panel.h"
#include "protocol/realms.h"
#include "ui/kit/windows/panel_slot.h"

class SkyDreamLandPanel : public PopUp {
 public:
  SkyDreamLandPanel();
  void hideFormClickContainer() override { dispose(); }

 private:
  void updateView();
  void addCard();
  void confirmEntry(int64_t realmId, int minFight);
  void enter(int64_t realmId);

  std::vector<SkydreamlandInfo::Realm> realms_;  // only realms that exist in the table
  size_t shownCardCount_ = 0;
  std::array<int, SkyDreamLandTemplateInfo::MAX_DIFFICULTY> lastNumbers_{};  // for each difficulty, the number on the latest card
  ScreenPanelSlot<SkyDreamLandAwardPanel> awardPanel_{*this};
};
