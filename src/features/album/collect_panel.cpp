#include "features/album/collect_panel.h"

#include <algorithm>

#include "core/texts.h"
#include "data/static/hero/property_info.h"
#include "data/static/hero/property_type.h"
#include "engine/base/text.h"
#include "engine/scene/label.h"
#include "engine/scene/scroll.h"
#include "features/album/collect_item_view.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/view.h"

CollectPanel::CollectPanel()
    : BasePanel("CollectPanel"), buttons_(at<ListView>("seriesList"), [this](int64_t id) { return buildButton(static_cast<int>(id)); }) {
  setCaptions(*this, {{"headingLabel", "CollectPanel.text1"}, {"hintLabel", "CollectPanel.text2"}});
  for (int slot = 1; slot <= TuJianTemplateInfo::LOOKS; ++slot) cells_.push_back(&put<CollectItemView>(filled("look%s", slot)));
  std::vector<int64_t> ids;
  for (auto& series : allTemplates::tuJianTemplateList->getTemplates()) ids.push_back(series.templateId);
  std::ranges::sort(ids);
  buttons_.show(std::move(ids));
  CommonMessageAdder::sendGetCollectInfo();
}

void CollectPanel::setData(const CollectInfo& collected) {
  jiHuoList_.clear();
  int series = 0;
  for (auto& record : collected.series) {
    auto& slots = jiHuoList_[++series];
    for (int slot : record.slots)
      if (slot >= 1 && slot <= TuJianTemplateInfo::LOOKS) slots.insert(slot);
  }
  setIndex(1);
}

Ref<Widget> CollectPanel::buildButton(int series) {
  auto button = make<View>("CollectBtnView");
  button->set("nameLabel", allTemplates::tuJianTemplateList->getTemplate(series)->name);
  button->onTap("board", [this, series] {
    if (series != selected_) setIndex(series);
  });
  updateButton(*button, series);
  return button;
}

void CollectPanel::updateButton(View& button, int series) {
  auto collected = std::ssize(jiHuoList_[series]);
  bool whole = collected == TuJianTemplateInfo::LOOKS;
  button.show("selectLight", series == selected_);
  button.frame("board", whole ? "board/ui_yellowBoard.png" : "board/card.png");
  for (auto* label : {"nameLabel", "countLabel"}) button.at<Widget>(label).tint(whole ? palette::ink : palette::clay);
  button.set("countLabel", collected, "/", TuJianTemplateInfo::LOOKS);
}

void CollectPanel::setIndex(int id) {
  auto* series = allTemplates::tuJianTemplateList->getTemplate(id);
  if (!series) return;
  selected_ = id;
  for (int64_t each : buttons_.ids())
    if (auto* button = buttons_.find<View>(each)) updateButton(*button, static_cast<int>(each));
  for (int slot = 1; auto* cell : cells_) {
    cell->setData(*series, slot, jiHuoList_[id].contains(slot));
    ++slot;
  }
  updatePropertys(*series);
  double total = 0;
  for (auto& each : allTemplates::tuJianTemplateList->getTemplates()) total += calculateFight(each);
  set("totalFight", total);
  set("seriesFight", calculateFight(*series));
}

void CollectPanel::updatePropertys(const TuJianTemplateInfo& series) {
  constexpr std::string_view UNLOCKED_BY[] = {"CollectPanel.text3", "CollectPanel.text4", "CollectPanel.text5"};
  auto& list = at<ListView>("propertyList");
  list.removeAll();
  size_t tier = TuJianTemplateInfo::tierOf(jiHuoList_[series.templateId].size());
  for (size_t group = 0; group < series.groups().size(); ++group) {
    for (auto& property : *series.groups()[group]) {
      auto line = make<Label>();
      line->fontSize(17);
      line->text(filled("%s  +%s%s", PropertyType::getNameByType(property.propertyId), property.propertyValue,
                        group < tier ? "" : texts(UNLOCKED_BY[group])));
      line->tint(group < tier ? palette::jade : palette::clay);
      list.push(*line);
    }
  }
}

double CollectPanel::calculateFight(const TuJianTemplateInfo& series) {
  return combatOf(series.bonusFor(jiHuoList_[series.templateId].size()));
}
