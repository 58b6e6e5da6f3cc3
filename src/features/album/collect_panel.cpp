/*
 * Fills the album page from the templates and from the looks that the player has collected. The
 * constructor builds the buttons and look views and asks for the collection; setData() stores it
 * and selects a series. setIndex() then redraws everything that depends on the selection. Counts,
 * bonuses and combat power all come from the size of the sets in jiHuoList_.
 */
#include "features/album/collect_panel.h"

#include <algorithm>

#include "core/texts.h"
#include "data/static/hero/property_info.h"
#include "data/static/hero/property_type.h"
#include "engine/base/find.h"
#include "engine/base/text.h"
#include "engine/scene/label.h"
#include "engine/scene/scroll.h"
#include "features/album/collect_item_view.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/view.h"

CollectPanel::CollectPanel()
    : BasePanel("CollectPanel"),
      seriesButtons_(at<ListView>("seriesList"), [this](int64_t id) { return makeSeriesButton(static_cast<int>(id)); }) {
  setCaptions(*this, {{"headingLabel", "CollectPanel.text1"}, {"hintLabel", "CollectPanel.text2"}});
  for (int number = 1; number <= TuJianTemplateInfo::LOOKS; ++number)
    lookViews_.push_back(&put<CollectItemView>(formatText("look%s", number)));
  std::vector<int64_t> ids;
  for (auto& series : allTemplates::tuJianTemplateList->getTemplates()) ids.push_back(series.templateId);
  // The buttons appear in the order of the ids, whatever the order of the templates.
  std::ranges::sort(ids);
  seriesButtons_.show(std::move(ids));
  CommonMessageAdder::sendGetCollectInfo();
}

void CollectPanel::setData(const CollectInfo& collected) {
  jiHuoList_.clear();
  for (auto [series, record] : numbered(collected.series)) {
    auto& lookNumbers = jiHuoList_[series];
    // The size of the set counts as progress, so numbers out of range must stay out, and repeated
    // ones count once. If LOOKS is 6, the numbers 0, 2, 2, 7 leave only 2, a count of 1.
    for (int lookNumber : record.lookNumbers)
      if (lookNumber >= 1 && lookNumber <= TuJianTemplateInfo::LOOKS) lookNumbers.insert(lookNumber);
  }
  // New data also leads back to series 1, even if another one was selected.
  setIndex(1);
}

Ref<Widget> CollectPanel::makeSeriesButton(int series) {
  auto button = make<View>("CollectBtnView");
  // Needs no check for null, because the ids of the buttons were taken from this same list.
  button->set("nameLabel", allTemplates::tuJianTemplateList->getTemplate(series)->name);
  button->onTap("board", [this, series] {
    if (series != selectedSeries_) setIndex(series);
  });
  updateSeriesButton(*button, series);
  return button;
}

void CollectPanel::updateSeriesButton(View& button, int series) {
  // A series without data gets an empty set here and counts as 0.
  auto collected = std::ssize(jiHuoList_[series]);
  bool isComplete = collected == TuJianTemplateInfo::LOOKS;
  button.show("selectLight", series == selectedSeries_);
  button.showFrame("board", isComplete ? "board/ui_yellowBoard.png" : "board/card.png");
  for (auto* label : {"nameLabel", "countLabel"}) button.showColour(label, isComplete ? palette::ink : palette::clay);
  button.set("countLabel", collected, "/", TuJianTemplateInfo::LOOKS);
}

void CollectPanel::setIndex(int id) {
  auto* series = allTemplates::tuJianTemplateList->getTemplate(id);
  if (!series) return;
  // Has to be set before the loop, because updateSeriesButton() compares with it. All buttons are
  // updated, so that the earlier one loses its light.
  selectedSeries_ = id;
  for (int64_t each : seriesButtons_.ids())
    if (auto* button = seriesButtons_.find<View>(each)) updateSeriesButton(*button, static_cast<int>(each));
  for (auto [lookNumber, view] : numbered(lookViews_)) view->setData(*series, lookNumber, jiHuoList_[id].contains(lookNumber));
  updatePropertys(*series);
  double total = 0;
  for (auto& each : allTemplates::tuJianTemplateList->getTemplates()) total += calculateFight(each);
  set("totalFight", total);
  set("seriesFight", calculateFight(*series));
}

void CollectPanel::updatePropertys(const TuJianTemplateInfo& series) {
  constexpr std::string_view LOCKED_BONUS_KEYS[] = {"CollectPanel.text3", "CollectPanel.text4", "CollectPanel.text5"};
  auto& list = at<ListView>("propertyList");
  list.removeAll();
  // The tier is the number of unlocked groups. With tier 2, groups 0 and 1 are jade, while group 2
  // is clay and ends with the text of "CollectPanel.text5". A fourth group would need a fourth
  // key.
  size_t tier = TuJianTemplateInfo::tierOf(jiHuoList_[series.templateId].size());
  for (size_t group = 0; group < series.groups().size(); ++group) {
    for (auto& property : *series.groups()[group]) {
      auto line = make<Label>();
      line->fontSize(17);
      line->text(formatText("%s  +%s%s", PropertyType::getNameByType(property.propertyId), property.propertyValue,
                            group < tier ? "" : texts(LOCKED_BONUS_KEYS[group])));
      line->tint(group < tier ? palette::jade : palette::clay);
      list.push(*line);
    }
  }
}

// Counts only the bonus for the looks collected so far. Not const, because looking up a series
// without data adds an empty set.
double CollectPanel::calculateFight(const TuJianTemplateInfo& series) {
  return combatPowerOf(series.bonusFor(jiHuoList_[series.templateId].size()));
}
