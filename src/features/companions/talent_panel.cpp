#include "features/companions/talent_panel.h"

#include "core/events/companion.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "features/companions/companion_checks.h"
#include "protocol/companions.h"
#include "ui/kit/shared/companion_figure.h"
#include "ui/tips/tips_manager.h"

const TalentBoard::Words& TalentPanel::wordsOf(int kind) {
  static constexpr std::string_view PET_COLUMNS[] = {"FabaoPanel.text7", "PetTalentPanel.text9",  "PetTalentPanel.text10",
                                                     "FabaoPanel.text9", "PetTalentPanel.text12", "PetTalentPanel.text13"};
  static constexpr std::string_view RIDER_COLUMNS[] = {"FabaoPanel.text6",        "FabaoPanel.text7",        "FabaoPanel.text8",
                                                       "RiderTalentPanel.text11", "RiderTalentPanel.text12", "RiderTalentPanel.text13"};
  static constexpr Words PET{"outPic/ui_petTanlentBg.png", "PetTalentPanel.text16", "PetTalentPanel.text20", "PetTalentPanel.text19",
                             PET_COLUMNS},
      RIDER{"outPic/ui_tianFu_Bg.png", "RiderTalentPanel.text16", "RiderTalentPanel.text19", "RiderTalentPanel.text18", RIDER_COLUMNS};
  return kind == CompanionKind::pet ? PET : RIDER;
}

TalentPanel::TalentPanel(int kind) : TalentBoard(kind, wordsOf(kind)), rules_(kind) {
  constexpr float FIGURE_SIZE = 0.8f;
  constexpr int DESCRIPTIONS = 100000;  // an item's description has the item's number plus this
  for (int place = 1; place <= std::ssize(companion_.talentList); ++place)
    addPlace(place, texts(filled("%sTalentPanel.text%s", isPet() ? "Pet" : "Rider", place)), rules_.item(place),
             DESCRIPTIONS + rules_.item(place));
  put<CompanionFigure>("show_panel", kind, companion_.stage, selfInfo().career).scale(FIGURE_SIZE);
  infoUpdate();
  companion_.addEventListener(GlobalEventType::companion_talents, &TalentPanel::infoUpdate, this);
}

void TalentPanel::infoUpdate() {
  auto& levels = companion_.talentList;
  for (int place = 1; place <= std::ssize(levels); ++place) showLevel(place, levelAt(place));
  showTotals(rules_.total(levels), TalentRules::fight(levels));
  rose();
}

int TalentPanel::worthRaising() const {
  int affordable = firstAffordableTalent(companion_);
  return affordable ? affordable : isPet() ? 1 : 2;
}

TalentBoard::Step TalentPanel::nextStep(int place) const {
  int next = levelAt(place) + 1;
  if (next > TalentRules::TOP_LEVEL) return {};
  return {rules_.item(place), TalentRules::getNeedCounts(next), rules_.gains(place, next)};
}

void TalentPanel::upgrade() {
  int level = levelAt(selected_),
      count = TalentRules::affordableLevels(level, models::goodsInfoList->getGoodsCount(rules_.item(selected_)));
  if (count > 0) CommonMessageAdder::promtTalentLevel(companion_.kind, selected_, count);
  else if (level < TalentRules::TOP_LEVEL) notice().tip(texts("HuaXingPanel.text3"));
  else notice().tip(texts(isPet() ? "PetTalentPanel.text14" : "RiderTalentPanel.text14"));
}

void TalentPanel::showSuit() { globalManager.tipsManager->open<TalentTip>(companion_); }

TalentTip::TalentTip(const Companion& companion) {
  auto stageOf = [&](int stage) {
    return Stage{filled("%s%s%s (%s/7) ", texts(companion.kind == CompanionKind::pet ? "TalentTip.text2" : "TalentTip.text1"), stage * 10,
                        texts("common.btnlabel48"), placesAtStage(companion.talentList, stage)),
                 TalentRules(companion.kind).suit(stage), TalentRules::getSuitFight(stage)};
  };
  int reached = suitStage(companion.talentList);
  showStages(stageOf(std::max(reached, 1)), reached > 0,
             reached < TalentRules::TOP_SUIT ? std::optional(stageOf(reached + 1)) : std::nullopt);
}
