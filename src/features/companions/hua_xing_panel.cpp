/*
 * Shows the looks that one kind of companion can have and lets the player unlock, star up or wear
 * the selected one. select stores the choice in selectedLook_, and refreshLook redraws cells,
 * buttons, title, attributes and price from the companion and the templates. The buttons for these
 * actions merely send requests; the page changes when the companion's events or a goods update
 * come back. Price and star rows are looked up on demand, so no copy of them can go stale.
 */
#include "features/companions/hua_xing_panel.h"

#include "core/events/companions.h"
#include "core/events/goods.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/companion_template.h"
#include "data/static/companions/look_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "engine/scene/scroll.h"
#include "protocol/companions.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/companions/companion_stand.h"
#include "ui/kit/companions/hua_xing_item_view.h"
#include "ui/kit/controls/attribute_rows.h"
#include "ui/kit/controls/place.h"
#include "ui/tips/tips_manager.h"

HuaXingPanel::HuaXingPanel(Companion& companion)
    : PopUp("huaxingPanel"),
      companion_(companion),
      stand_(put<CompanionStand>("stand", companion.kind, selfInfo().career, "outPic/huaxing_bg.png")),
      attributes_(put<AttributeRows>("attributes")),
      cells_(at<ListView>("lookList"), [this](int64_t id) { return makeCell(static_cast<int>(id)); }) {
  set("active_btn", texts(Word::activate));
  for (auto part : {"material", "active_btn", "starUp_btn", "usedLabel", "huanhua_btn", "attr_btn"}) show(part, false);
  addCells();
  // A kind without looks leaves the panel blank, with no tap handlers or listeners set here. The
  // other methods rely on this, as they use selectedLook_ without a null check.
  if (!selectedLook_) return;

  show("attr_btn", true);
  onTap("attr_btn", [this] { showBaseAttributes(); });
  onTap("get_btn", [this] { goToSource(); });
  onTap("active_btn", [this] { unlockOrAddStar(); });
  onTap("starUp_btn", [this] { unlockOrAddStar(); });
  onTap("huanhua_btn", [this] { CommonMessageAdder::changeHuanhua(companion_.kind, selectedLook_->id); });

  using namespace GlobalEventType;
  for (auto event : {companion_huaXing, companion_jinHua, companion_huanhua, companion_info})
    companion.addEventListener(event, &HuaXingPanel::refreshLook, this);
  models::goodsInfoList->addEventListener(playerInfo_goodsUpdate, &HuaXingPanel::showMaterial, this);
  bus().addEventListener(pop_to_huaxing, &HuaXingPanel::select, this);
}

void HuaXingPanel::addCells() {
  std::vector<int64_t> ids;
  for (auto* look : allTemplates::huaxingTemplateList->ofKind(companion_.kind)) ids.push_back(look->id);
  if (ids.empty()) return;
  // The selection comes before the cells, because markCell reads selectedLook_ while a cell is
  // being made.
  select(static_cast<int>(ids.front()));
  cells_.show(std::move(ids));
}

Ref<Widget> HuaXingPanel::makeCell(int id) {
  // The lookup is dereferenced unchecked because the ids come from this kind's own template list.
  auto& look = *allTemplates::huaxingTemplateList->getTemplate(companion_.kind, id);
  auto cell = make<HuaXingItemView>(entryAt(look.itemList, 0).goodsTemplateId, [this, id] { select(id); });
  markCell(*cell, id);
  return cell;
}

void HuaXingPanel::markCell(HuaXingItemView& cell, int id) const {
  cell.setSelected(id == selectedLook_->id);
  cell.setHuaXingColor(companion_.huaXing.contains(id));
}

void HuaXingPanel::select(int id) {
  auto* look = allTemplates::huaxingTemplateList->getTemplate(companion_.kind, id);
  // An unknown id, which pop_to_huaxing could bring, and a second tap on the same look change
  // nothing.
  if (!look || look == selectedLook_) return;
  selectedLook_ = look;
  stand_.showFigure(id, {static_cast<float>(look->offX), static_cast<float>(look->offY)});
  refreshLook();
}

bool HuaXingPanel::isOwned() const { return companion_.huaXing.contains(selectedLook_->id); }

int HuaXingPanel::starCount() const { return isOwned() ? companion_.starsOf(selectedLook_->id) : 0; }

// Null covers both ends: level 0, meaning a look without stars, and the level after the last. For
// the next level, callers read null as fully starred.
const HuaXingStarTemplateInfo* HuaXingPanel::findStarRow(int level) const {
  if (level < 1 || level > HuaXingStarTemplateInfo::MAX_LOOK_STARS) return nullptr;
  return allTemplates::huaXingStarTemplateList->getTemplate(companion_.kind, selectedLook_->id, level);
}

// A locked look costs the first item of its template; an owned one with 1 star costs the first
// item of star row 2.
GoodsEntry HuaXingPanel::nextPrice() const {
  if (!isOwned()) return entryAt(selectedLook_->itemList, 0);
  auto* next = findStarRow(starCount() + 1);
  return next ? entryAt(next->amountList, 0) : GoodsEntry{};
}

void HuaXingPanel::refreshLook() {
  for (int64_t id : cells_.ids())
    if (auto* cell = cells_.find<HuaXingItemView>(id)) markCell(*cell, static_cast<int>(id));
  show("active_btn", !isOwned());
  show("starUp_btn", isOwned() && findStarRow(starCount() + 1));
  bool isWorn = isOwned() && companion_.huanhua == selectedLook_->id;
  show("usedLabel", isWorn);
  show("huanhua_btn", isOwned() && !isWorn);
  lineUp(at<Widget>("buttons"), 40, Align::Centre);
  showTitle();
  showAttributes();
  showMaterial();
}

void HuaXingPanel::showTitle() {
  auto* row = companion_.facts.stageRow(selectedLook_->id);
  stand_.showName(row ? nameWithStars(row->name, starCount()) : "", row ? row->quality : 0);
  // nullopt marks a locked look, which differs from an owned look with 0 stars.
  stand_.showStars(isOwned() ? std::optional(starCount()) : std::nullopt, palette::brightGold);
}

// A look without a star row falls back on its template's attributes. While it is locked they
// appear as gains, meaning what unlocking would add. For an owned look the gain is the next row
// minus the current values: 100 now and 150 in the next row show a gain of 50.
void HuaXingPanel::showAttributes() {
  auto *currentRow = findStarRow(starCount()), *next = findStarRow(starCount() + 1);
  auto& currentAttributes = currentRow ? currentRow->attrList : selectedLook_->atrrList;
  stand_.showFight(currentRow ? currentRow->fightValue : selectedLook_->fight);
  attributes_.showNames(propertyIdsOf(currentAttributes));
  if (!isOwned()) return attributes_.showGains(currentAttributes);
  attributes_.showValues(currentAttributes);
  if (!next) return;
  auto gains = next->attrList;
  addProperties(gains, currentAttributes, -1);
  attributes_.showGains(gains);
}

void HuaXingPanel::showMaterial() {
  auto need = nextPrice();
  auto* item = allTemplates::goodsTemplateList->getTemplate(need.goodsTemplateId);
  show("material", item != nullptr);
  if (!item) return;
  int64_t owned = models::goodsInfoList->getGoodsCount(need.goodsTemplateId);
  showReward(*this, "materialCell", {need.goodsTemplateId, 1});
  showGoodsName(at<Label>("itemNameLabel"), *item);
  set("itemCountLabel", "(", owned, "/", need.count, ")");
  showColour("itemCountLabel", owned < need.count ? palette::vermilion : palette::ink);
}

// Serves both buttons; ownership decides which request goes out. The two requests take kind and
// look id in opposite order, so the arguments cannot be copied from one to the other.
void HuaXingPanel::unlockOrAddStar() {
  auto need = nextPrice();
  if (models::goodsInfoList->getGoodsCount(need.goodsTemplateId) < need.count) notice().showTip(texts(Word::notEnoughMaterials));
  else if (isOwned()) CommonMessageAdder::sendEvolutionInfo(selectedLook_->id, companion_.kind);
  else CommonMessageAdder::changeHuaXing(companion_.kind, selectedLook_->id);
}

// Two attributes per line, with the last pair at the top.
void HuaXingPanel::showBaseAttributes() {
  std::string text, line;
  auto& list = selectedLook_->atrrList;
  for (size_t i = 0; i < list.size(); ++i) {
    line += formatText("%s%s:%s", i % 2 ? "     " : "", PropertyType::getNameByType(list[i].propertyId), list[i].propertyValue);
    // A line closes at an odd index or at the end of the list and is then put before the earlier
    // text. Five attributes a to e give the lines "e", "c d", "a b".
    bool isLineComplete = i % 2 == 1 || i + 1 == list.size();
    if (!isLineComplete) continue;
    text = line + "\n" + text;
    line.clear();
  }
  globalManager.tipsManager->showString(companion_.kind == CompanionKind::pet ? text + texts("HuaXingPanel.text1") : text);
}

void HuaXingPanel::goToSource() {
  // The reference points into the template, not the panel, so the link can still be read after
  // dispose.
  auto& sourceLink = selectedLook_->deploy;
  if (sourceLink.empty()) return notice().showTip(texts(Word::notAvailableYet));
  dispose();
  triggers().handlerList(sourceLink);
}
