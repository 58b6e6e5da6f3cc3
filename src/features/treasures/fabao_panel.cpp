/*
 * Shows six treasure cards with the details of the selected one and sends the request to raise its
 * level. select() stores the choice and update() redraws everything from it, taking levels from
 * the shared model and pieces from the bag. Nothing is raised locally: updateItem only sends a
 * request, and the model's event then leads to onRaised. The details are drawn only while a
 * treasure is selected, and the helpers for properties and pieces depend on that.
 */
#include "features/treasures/fabao_panel.h"

#include <algorithm>
#include <cmath>

#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/fabao_info.h"
#include "data/static/goods/fabao_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "engine/base/find.h"
#include "features/treasures/treasure_rules.h"
#include "protocol/treasures.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/controls/percent.h"

namespace {
constexpr int CARD_COUNT = 6, PROPERTY_LINE_COUNT = 4;
constexpr int PIECES_PER_LEVEL = FabaoTemplateInfo::PIECES_PER_LEVEL;

// Rounds down after multiplying, so fractions add up over the levels: 2.5 per level gives 2 at
// level 1 and 5 at level 2.
int64_t getProByLevel(double value, int64_t level) { return static_cast<int64_t>(std::floor(value * static_cast<double>(level))); }
}  // namespace

// Without a treasure the card is a placeholder with a fixed text, so info_ may be null for its
// whole life.
FabaoItemView::FabaoItemView(const FabaoTemplateInfo* info) : View("fabaoItemView"), info_(info) {
  set("name_label", info ? info->name : texts("FabaoItemView.text1"));
  if (info) showPicture("fabao_icon", paths::getFabaoImgPath(info->showPath));
  else showColour("name_label", palette::readable(palette::stone, palette::ink));
}

void FabaoItemView::updateInfo(bool isSelected) {
  int level = info_ ? models::fabaoInfo->getLevel(info_->id) : 0;
  set("level_label", info_ ? formatText("Lv.%s", level) : "");
  // Level 0 means not yet activated, and a placeholder counts as level 0 too.
  showGrey("fabao_icon", level == 0);
  // When nothing is selected, a placeholder's null equals the null selection in update(), so info_
  // is tested here to keep it unlit.
  show("select_light", info_ && isSelected);
  show("up_icon", info_ && canUpgrade(*info_));
}

FabaoPanel::FabaoPanel() : RaisingScreen("fabaoPanel"), pieceCell_(put<BaseGrid>("item_cell")) {
  auto& treasures = allTemplates::fabaoTemplateList->getTemplates();
  for (int number = 1; number <= CARD_COUNT; ++number) {
    // Gives null once the table has run out; the card is still created but gets no tap handler.
    auto* treasure = findNth(treasures, number);
    std::string card = formatText("card%s", number);
    cards_.push_back(&put<FabaoItemView>(card, treasure));
    if (treasure)
      onTap(card, [this, treasure] {
        onSelectedByPlayer();
        select(treasure);
      });
  }
  set("proName_label1_Copy0", texts("FabaoPanel.text10"));
  onTap("okBtn", [this] { updateItem(); }, Click::Silent);
  models::fabaoInfo->addEventListener(GlobalEventType::playerInfo_fabaoInfo, &FabaoPanel::onRaised, this);
  // This event has the same effect as a tap on the button, for whichever treasure is selected at
  // that moment.
  bus().addEventListener(GlobalEventType::newly_fabaoActi, &FabaoPanel::updateItem, this);
  selectNext();
}

void FabaoPanel::selectNext() {
  auto upgradable = std::ranges::find_if(cards_, [](auto* card) { return card->getInfo() && canUpgrade(*card->getInfo()); });
  // The first card that can be raised wins, otherwise the first card. That one may be a
  // placeholder, in which case nothing is selected. cards_ is never empty here, as the constructor
  // adds six before calling this.
  select((upgradable != cards_.end() ? *upgradable : cards_.front())->getInfo());
}

void FabaoPanel::select(const FabaoTemplateInfo* treasure) {
  selected_ = treasure;
  update();
}

void FabaoPanel::update() {
  for (auto* card : cards_) card->updateInfo(card->getInfo() == selected_);
  set("fight_label", models::fabaoInfo->totalLevels() * FabaoTemplateInfo::FIGHT_PER_LEVEL);
  show("details", selected_ != nullptr);
  // showProperties and showPieces use selected_ unchecked, so they must stay behind this test.
  if (!selected_) return;
  set("details/name_label", selected_->name);
  set("info_label", selected_->infoStr);
  showProperties();
  showPieces();
}

void FabaoPanel::showProperties() {
  int64_t level = models::fabaoInfo->getLevel(selected_->id);
  for (int line = 1; line <= PROPERTY_LINE_COUNT; ++line) {
    auto* property = findNth(selected_->propertys, line);
    show(formatText("property%s", line), property);
    if (!property) continue;
    int64_t value = getProByLevel(property->propertyValue, level);
    // Subtracts two rounded values instead of rounding the gain, so that value plus gain is what
    // the next level shows. At 2.5 per level, going from 1 to 2 gains 5 - 2 = 3 and going from 2
    // to 3 gains 7 - 5 = 2.
    int64_t gain = std::max<int64_t>(0, getProByLevel(property->propertyValue, level + 1) - value);
    set(formatText("proName_label%s", line), PropertyType::getNameByType(property->propertyId), "：");
    set(formatText("value_label%s", line), value);
    set(formatText("plus_label%s", line), hasMaxLevel(*selected_) ? "" : std::to_string(gain));
    show(formatText("up_icon%s", line), !hasMaxLevel(*selected_));
  }
}

void FabaoPanel::showPieces() {
  bool isAtMaxLevel = hasMaxLevel(*selected_);
  int64_t pieces = countPiecesInBag(*selected_);
  pieceCell_.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(selected_->needItemId));
  // At the highest level the bar is full whatever the bag holds, since further pieces no longer
  // count towards anything here.
  showPercent("expBar", isAtMaxLevel ? 100 : percentOf(pieces, PIECES_PER_LEVEL));
  set("expBar/txt", isAtMaxLevel ? "max" : formatText("%s/%s", pieces, PIECES_PER_LEVEL));
  set("okBtn", texts(models::fabaoInfo->getLevel(selected_->id) == 0 ? Synonym::activate : "FabaoPanel.text4"));
  showUsable("okBtn", !isAtMaxLevel);
}

void FabaoPanel::updateItem() {
  // The button is hidden with the details, but the event can also call this while nothing is
  // selected.
  if (!selected_) return;
  int64_t pieces = countPiecesInBag(*selected_);
  // Having no pieces at all gets its own tip; the other one covers the remaining reasons.
  if (!canUpgrade(*selected_)) return notice().showTip(texts(pieces == 0 ? "FabaoPanel.text1" : "FabaoPanel.text2"));
  // Sends only whole levels' worth of pieces and leaves the rest in the bag: if a level took 10, a
  // bag of 37 would send 30. One request can therefore cover several levels.
  CommonMessageAdder::sendFabaoAdv(selected_->id, static_cast<int>(pieces - pieces % PIECES_PER_LEVEL));
}
