/*
 * Runs the two pages for a child's looks, one for costumes and one for circles. updateView() takes
 * the looks of the page's kind from the child model, sorts them, shows their cards and restores
 * the selection through select(), which redraws the details. The two derived pages supply the
 * cards and the details through virtual methods. The buttons act on selectedLook_ and send
 * requests, and the page is redrawn when the model announces childInfoUpdate.
 */
#include "features/child/child_look_panel.h"

#include "core/events/child.h"
#include "core/events/companions.h"
#include "core/events/outfits.h"
#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/outfit_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/look_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/outfit_template.h"
#include "data/static/hero/property_type.h"
#include "engine/base/find.h"
#include "engine/scene/scroll.h"
#include "features/child/child_parts.h"
#include "ui/kit/companions/hua_xing_item_view.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/effects/effect.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/people/fashion_view_item.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

// Only the first entry of the next step's item list counts as the material. The cost label, the
// check before sending and the circle cards all take it from here.
static GoodsEntry materialOf(const OutLookInfo& look) { return entryAt(look.nextStep()->itemList, 0); }

// Each derived constructor calls updateView() itself, as its last step. It cannot be called here,
// because it reaches pure virtual methods such as makeCard(), and the derived overrides are not in
// effect while the base is being constructed.
ChildLookPanel::ChildLookPanel(std::string_view layout, ChildOutLookTemplateInfo::Type kind, Click click)
    : BasePanel(layout), kind_(kind), cards_(at<ListView>("lookList"), [this](int64_t id) { return buildCard(id); }) {
  put<View>("valuesArea", "childLookValues");
  setCaptions(*this, {{"activateBtn", Word::activate}, {"wearBtn", Word::wear}});
  for (auto button : {"activateBtn", "raiseBtn"}) onTap(button, [this] { activateOrUpgrade(); }, click);
  onTap("wearBtn", [this] { wear(); }, click);
  onTap("getBtn", [this] { goToSource(); }, click);
  models::childInfo->addEventListener(GlobalEventType::childInfoUpdate, &ChildLookPanel::updateView, this);
}

// The selection is carried over by id, because looks_ is replaced and sorting can move a look.
// Without an earlier selection the first look is taken. With no looks at all, select() finds no
// match and hides the details.
void ChildLookPanel::updateView() {
  looks_ = models::childInfo->getOutLookInfo(kind_);
  int selectedId = 0;
  if (selectedLook_) selectedId = selectedLook_->row->id;
  else if (!looks_.empty()) selectedId = looks_[0].row->id;
  sortLooks();
  std::vector<int64_t> ids;
  for (auto& look : looks_) ids.push_back(look.row->id);
  // select() looks the cards up by id, so they have to be shown first.
  cards_.show(ids);
  select(selectedId);
}

// `id` must be in looks_, because the search result is dereferenced at once. updateView() takes
// its ids from there.
Ref<Widget> ChildLookPanel::buildCard(int64_t id) {
  auto& look = *std::ranges::find(looks_, id, [](auto& each) { return each.row->id; });
  auto card = makeCard(look);
  refreshCard(*card, look, selectedLook_ && selectedLook_->row->id == id);
  return card;
}

// Refreshes each card found, so that the former selection loses its mark as the new one gains it.
// An id that matches no look leaves selectedLook_ empty and hides the details.
void ChildLookPanel::select(int id) {
  selectedLook_.reset();
  for (auto& look : looks_) {
    if (auto* card = cards_.find<Widget>(look.row->id)) refreshCard(*card, look, look.row->id == id);
    if (look.row->id == id) selectedLook_ = look;
  }
  show("details", selectedLook_.has_value());
  if (!selectedLook_) return;
  // Stars up to the look's level are gold and the others are stone: at level 2 of 5, stars 1 and 2
  // are gold.
  for (int star = 1; star <= maxLookLevel(kind_); ++star) {
    auto& label = at<Widget>(formatText("details/star%s", star));
    label.enabled(selectedLook_->isActive);
    label.tint(star <= selectedLook_->row->level ? palette::brightGold : palette::stone);
  }
  show("activateBtn", !selectedLook_->isActive);
  showAttributeLines("value", selectedLook_->row->atrrList, selectedLook_->nextStep()->atrrList, selectedLook_->isActive, true);
  showDetails(*selectedLook_);
  // This runs last, because the lines above and showDetails() decide which buttons are visible.
  lineUp(at<Widget>("buttons"), 30, Align::Centre);
}

// Values that the child does not have yet are shown as 0, so that the gain is the whole value of the next step.
void ChildLookPanel::showAttributeLines(std::string_view block, const ChildProperties& properties, const ChildProperties& nextProperties,
                                        bool isOwned, bool isHighlighted) {
  constexpr int LINE_COUNT = 3;
  for (int number = 1; number <= LINE_COUNT; ++number) {
    std::string line = formatText("%s%s", block, number);
    // A block with fewer than three properties hides its spare lines.
    auto* property = findNth(properties, number);
    show(line, property);
    if (!property) continue;
    double value = isOwned ? property->propertyValue : 0;
    // The next step's value is found by property id, not by position. With 100 now and 130 at the
    // next step, an owned look shows 100 and "+30", and one not owned shows 0 and "+130".
    double gain = propertyOf(nextProperties, property->propertyId) - value;
    set(line + "/nameText", PropertyType::getNameByType(property->propertyId));
    set(line + "/valueText", value);
    set(line + "/gainText", gain > 0 ? formatText("+%s", gain) : "");
    showColour(line + "/nameText", isHighlighted ? palette::brightGold : palette::ivory);
    showColour(line + "/gainText", isHighlighted ? palette::brightLeaf : palette::ivory);
  }
}

// A negative suit level means that the suit is inactive. The lines compare the current level with
// the one after it, such as 1 with 2. For an inactive suit the costume page still shows the
// current values, while the circle page counts them as 0.
void ChildLookPanel::showSuit(bool showsValuesWhileInactive) {
  int level = selectedLook_->suitListLevel;
  bool isActive = level >= 0;
  show("suitBlock", !selectedLook_->suitAt(level).empty());
  set("suitLabel", texts(isActive ? "ChildLookPanel.suit" : "ChildLookPanel.noSuit"));
  showAttributeLines("suit", selectedLook_->suitAt(level), selectedLook_->suitAt(level + 1), isActive || showsValuesWhileInactive,
                     isActive);
}

// With 3 owned and 5 needed, the label ends in "(3/5)" and is vermilion; from 5 owned it is ink.
// Goods without a template leave the name blank.
void ChildLookPanel::showMaterial() {
  auto need = materialOf(*selectedLook_);
  auto* goods = allTemplates::goodsTemplateList->getTemplate(need.goodsTemplateId);
  int64_t owned = models::goodsInfoList->getGoodsCount(need.goodsTemplateId);
  show("materialLabel", !selectedLook_->atTop());
  set("materialLabel", goods ? goods->name : "", "(", owned, "/", need.count, ")");
  showColour("materialLabel", owned < need.count ? palette::vermilion : palette::ink);
}

// Serves both activateBtn and raiseBtn, and isActive tells the two apart. Activation sends level
// 0, and an upgrade sends the level to reach: an active look at level 2 sends 3. Too little
// material ends in a tip, and nothing is sent.
void ChildLookPanel::activateOrUpgrade() {
  auto need = materialOf(*selectedLook_);
  if (models::goodsInfoList->getGoodsCount(need.goodsTemplateId) < need.count) return notice().showTip(texts(Word::notEnoughMaterials));
  ChildMessageSender::childOutActiveOrLevelUp(
      {{selectedLook_->row->id, kind_}, selectedLook_->isActive ? selectedLook_->row->level + 1 : 0});
}

// Works as a toggle: a worn look is taken off, and another one is put on. Nothing is redrawn here,
// because the page follows childInfoUpdate.
void ChildLookPanel::wear() {
  if (selectedLook_->isEquip) ChildMessageSender::childOutLookDown();
  else ChildMessageSender::childHuanhua({selectedLook_->row->id, kind_});
}

void ChildLookPanel::goToSource() {
  auto& sourceLink = selectedLook_->row->deploy;
  if (sourceLink.empty()) return notice().showTip(texts(Word::notAvailableYet));
  // The container closes before the link is followed, since closing it afterwards could also close
  // what the link has opened.
  globalManager.uiPanelContainer->close();
  triggers().handlerList(sourceLink);
}

static void goToOwnCostumes() {
  globalManager.uiPanelContainer->close();
  modules().open(GlobalEventType::scene_showFashionPanel, Ref<FashionInfo>(models::fashionInfo.get()), baseCareer(), selfInfo().userId);
}

ChildFashionViewPanel::ChildFashionViewPanel() : ChildLookPanel("childfashionViewPanel", ChildOutLookTemplateInfo::costume, Click::Silent) {
  onTap("topWearBtn", [this] { wear(); }, Click::Silent);
  onTap("ownBtn", goToOwnCostumes, Click::Silent);
  updateView();
}

// Moves the active looks to the front and keeps the order within both groups. Only active looks
// count towards the total: active ones worth 100 and 250 beside an inactive one worth 400 give
// 350.
void ChildFashionViewPanel::sortLooks() {
  std::ranges::stable_partition(looks_, &OutLookInfo::isActive);
  int64_t combatPower = 0;
  for (auto& look : looks_) combatPower += look.isActive ? look.row->fight : 0;
  set("fightLabel", combatPower);
}

Ref<Widget> ChildFashionViewPanel::makeCard(const OutLookInfo& look) {
  auto card = make<FashionViewItem>();
  // The handler captures the id and not the look, because looks_ is replaced on each update and a
  // reference into it would dangle.
  card->onTap("card", [this, id = look.row->id] { select(id); }, Click::Silent);
  return card;
}

void ChildFashionViewPanel::refreshCard(Widget& card, const OutLookInfo& look, bool selected) {
  // The cast holds because makeCard() of this class creates only FashionViewItem. The two methods
  // have to change together.
  auto& item = static_cast<FashionViewItem&>(card);
  item.setData({.name = look.row->name,
                .iconItem = look.row->id,
                .fight = look.row->fight,
                .star = look.row->level,
                .owned = look.isActive,
                .worn = look.isEquip});
  item.setSelected(selected);
}

void ChildFashionViewPanel::showDetails(const OutLookInfo& look) {
  set("lookLabel", look.row->name);
  showChildFigure(at<Widget>("figure"), look.row->id);
  showSuit(true);
  showMaterial();
  // At the top, topWearBtn takes the place of getBtn, raiseBtn and wearBtn. Below it, raising and
  // wearing also need an active look.
  show("getBtn", !look.atTop());
  show("topWearBtn", look.atTop());
  for (auto button : {"raiseBtn", "wearBtn"}) show(button, look.isActive && !look.atTop());
  for (auto button : {"wearBtn", "topWearBtn"}) set(button, texts(look.isEquip ? Word::hide : Word::wear));
}

static void goToOwnCircle(int id) {
  openPage(PanelTab::fazhen);
  bus().dispatch(GlobalEventType::openRiderHuaXingPanel);
  bus().dispatch(GlobalEventType::pop_to_huaxing, id);
}

ChildHuaXingPanel::ChildHuaXingPanel() : ChildLookPanel("childfazhenPanel", ChildOutLookTemplateInfo::circle, Click::Sound) {
  onTap("ownBtn", [this] { goToOwnCircle(selectedLook_->row->id); }, Click::Silent);
  updateView();
}

Ref<Widget> ChildHuaXingPanel::makeCard(const OutLookInfo& look) {
  return make<HuaXingItemView>(materialOf(look).goodsTemplateId, [this, id = look.row->id] { select(id); });
}

void ChildHuaXingPanel::refreshCard(Widget& card, const OutLookInfo& look, bool selected) {
  auto& cell = static_cast<HuaXingItemView&>(card);
  cell.setHuaXingColor(look.isActive);
  cell.setSelected(selected);
}

void ChildHuaXingPanel::showDetails(const OutLookInfo& look) {
  auto& row = *look.row;
  set("lookLabel", nameWithStars(row.name, row.level));
  set("fightLabel", row.fight);
  showPreview(row);
  showSuit(false);
  showMaterial();
  show("wearBtn", look.isActive && !look.isEquip);
  show("raiseBtn", look.isActive);
  // At the top these two buttons are marked as not usable, where the costume page hides them.
  for (auto button : {"raiseBtn", "getBtn"}) showUsable(button, !look.atTop());
}

void ChildHuaXingPanel::showPreview(const ChildOutLookTemplateInfo& row) {
  constexpr float CIRCLE_SCALE = 1.5f;
  // The child has to be drawn first, because showChildFigure() clears the area and would take the
  // circle with it.
  showChildFigure(at<Widget>("figure"), 0);
  auto circle = playEffectOn(at<Widget>("figure"), row.show, -1);
  if (!circle) return;
  circle->scale(CIRCLE_SCALE);
  circle->position(static_cast<float>(row.offX), static_cast<float>(row.offY));
}
