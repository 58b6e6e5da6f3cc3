#include "features/companions/wing_rune_panel.h"

#include "core/events/companion.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/companions/wing_rune_template.h"
#include "features/companions/companion_checks.h"
#include "protocol/companions.h"
#include "ui/tips/template_tips.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr int SIDE_RUNES = WingRuneTemplateInfo::SIDE_RUNES;
constexpr int MAIN_RUNE_DESCRIPTION = 260672;  // id of the main rune's description; the other runes have the next ids
}  // namespace

WingRunePanel::WingRunePanel()
    : TalentBoard(CompanionKind::wing,
                  {"outPic/ui_fuwenBg.png", "XiaofeiPanel.text53", "RiderTalentPanel.text19", "RiderTalentPanel.text18"}) {
  for (int place = Runes::MAIN; place <= SIDE_RUNES; ++place)
    addPlace(place, texts(filled("WingRunePanel.text%s", place == Runes::MAIN ? SIDE_RUNES + 1 : place)), Runes{}.item(place),
             MAIN_RUNE_DESCRIPTION + place);
  infoUpdate();
  companion_.addEventListener(GlobalEventType::companion_info, &WingRunePanel::infoUpdate, this);
}

void WingRunePanel::infoUpdate() {
  Runes runes = ownRunes();
  for (int place = Runes::MAIN; place <= SIDE_RUNES; ++place) showLevel(place, runes.level(place));
  auto total = runes.total();
  showTotals(total, static_cast<int64_t>(combatOf(total)));
  rose();
}

int WingRunePanel::worthRaising() const {
  if (selected_ >= Runes::MAIN && canRaiseRune(selected_)) return selected_;
  for (int place = 1; place <= SIDE_RUNES; ++place)
    if (canRaiseRune(place)) return place;
  return Runes::MAIN;
}

TalentBoard::Step WingRunePanel::nextStep(int place) const {
  Runes runes = ownRunes();
  return {runes.item(place), runes.price(place, 1), runes.gains(place)};
}

void WingRunePanel::upgrade() {
  Runes runes = ownRunes();
  int count = runes.affordableLevels(selected_, models::goodsInfoList->getGoodsCount(runes.item(selected_)));
  if (count > 0) CommonMessageAdder::wingRuneLevle(selected_, count);
  else if (!runes.nextRow(selected_)) notice().tip(texts("WingRunePanel.text10"));
  else notice().tip(texts(runes.isHeldBack(selected_) ? "WingRunePanel.text12" : "WingRunePanel.text11"));
}

void WingRunePanel::showSuit() {
  int stage = suitStage(companion_.runeList);
  globalManager.tipsManager->open<WingRuneTip>(std::max(stage, 1), stage > 0, companion_.runeList);
}
