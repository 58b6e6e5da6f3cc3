#include "features/companions/talent_board.h"

#include "core/paths.h"
#include "core/texts.h"
#include "data/static/goods/goods_template.h"
#include "features/companions/companion_tabs.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/shared/attribute_rows.h"

TalentBoard::TalentBoard(int kind, const Words& words)
    : RaisingScreen("talentPanel"),
      companion_(models::companions->of(kind)),
      upgrade_(words.upgrade),
      attributes_(put<AttributeRows>("attributes", companion_.facts.attributes)) {
  picture("bg_image", paths::getUISource(words.background));
  set("title_label", texts(words.title));
  attributes_.rename(words.columns);
  set("hintLabel", texts("TalentPanel.hint"));
  set("talentBtn", texts(words.back));
  onTap("start_btn", [this] { upgrade(); });
  onTap("atrrTips", [this] { showSuit(); });
  onTap("talentBtn", [kind] { openCompanionPage(kind); }, Click::Silent);
}

void TalentBoard::addPlace(int place, std::string name, int itemId, int descriptionId) {
  constexpr int MIDDLE = 8;
  auto& cell = put<View>(filled("cell_view%s", place ? place : MIDDLE), "talentItem");
  auto& icon = cell.put<BaseGrid>("iconCell");
  icon.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(itemId));
  icon.setClickHandler([this, place] {
    tapped();
    select(place);
  });
  places_[place] = {&cell, std::move(name), itemId, descriptionId};
}

void TalentBoard::showLevel(int place, int level) {
  auto& shown = places_.at(place);
  shown.cell->set("names", shown.name, " Lv.", level);
  shown.cell->show("overImg", level == 0);
}

void TalentBoard::showTotals(const std::vector<PropertyInfo>& values, int64_t fight) {
  attributes_.showValues(values);
  set("fight_label", fight);
}

void TalentBoard::select(int place) {
  selected_ = place;
  for (auto& [each, shown] : places_) shown.cell->show("select_light", each == place);
  update();
}

void TalentBoard::update() {
  auto& place = places_.at(selected_);
  Step step = nextStep(selected_);
  int64_t owned = models::goodsInfoList->getGoodsCount(step.item);
  attributes_.showGains(step.gains);
  showReward(*this, "materialCell", {step.item ? step.item : place.itemId, 1});
  set("placeLabel", place.name);
  set("countLabel", step.item ? filled("%s/%s", owned, step.need) : "");
  set("start_btn", texts(step.item ? upgrade_ : "SkillPanel.text4"));
  lookUsable(at<Button>("start_btn"), step.item != 0);
  at<Label>("countLabel").tint(owned < step.need ? palette::vermilion : palette::ink);
  set("desLabel", descriptions(std::to_string(place.descriptionId)));
}
