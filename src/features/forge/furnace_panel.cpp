/*
 * Runs the forge window as a table of tabs, of which one at a time is attached and listening.
 * Choosing a tab silences and detaches the previous view, makes the new one if needed, and then
 * lets it listen and draw itself. Views are kept after they are hidden, so each is made once and
 * must refresh itself in setup(). Level changes and red dot changes go to the tab buttons, and
 * clicks on equipment go to the current tab.
 */
#include "features/forge/furnace_panel.h"

#include <utility>

#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/events/icons.h"
#include "core/events/player.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/child/child_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/red_dots.h"
#include "data/static/goods/category_type.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/base/find.h"
#include "features/forge/child_tabs.h"
#include "features/forge/equip_advanced_view.h"
#include "features/forge/equip_baoshi_view.h"
#include "features/forge/equip_strength_view.h"
#include "features/forge/equip_wuhun_view.h"
#include "ui/kit/windows/tab_button.h"
#include "ui/kit/windows/tab_group.h"

namespace {
// As a template, this yields one plain function per tab class, all with the same signature, so
// that the constexpr table can hold pointers to them.
template <class Tab>
Ref<ForgeTab> makeTab() {
  return make<Tab>();
}
template <int LEVEL>
bool hasLevel() {
  return selfInfo().level >= LEVEL;
}

// The first row of the child's equipment table sets the level that opens all three child tabs.
bool canChildWearEquipment() { return models::childInfo->level >= CategoryType::CHILDEQUIPMENT[0].level; }

struct TabRow {
  std::string_view labelKey;
  Ref<ForgeTab> (*make)();
  bool (*isOpen)();
  PopType::Type popType = PopType::none;  // of the tab's red dot; none = never shows one
};
// In the order of ForgePage.
constexpr TabRow TABS[] = {
    {Word::strengthen, makeTab<EquipStrengthView>, hasLevel<NewModuleLevelConfig::strengthLevel>, PopType::strength},
    {Word::gem, makeTab<EquipBaoshiView>, hasLevel<NewModuleLevelConfig::baoshiLevel>, PopType::baoshi},
    {Word::wuhun, makeTab<EquipWuhunView>, hasLevel<NewModuleLevelConfig::wuhunLevel>},
    {"common.btnlabel29", makeTab<EquipAdvancedView>, hasLevel<NewModuleLevelConfig::advancedLevel>},
    {"FurnacePanel.refine", makeTab<ChildEquipStrengthView>, canChildWearEquipment},
    {"FurnacePanel.inlay", makeTab<ChildLingShiSetView>, canChildWearEquipment},
    {"FurnacePanel.stones", makeTab<ChildLingShiOperateView>, canChildWearEquipment},
};
}  // namespace

FurnacePanel::FurnacePanel() : BasePanel("FurnacePanel"), tabGroup_(put<TabGroup>("tabs", TabGroup::Column)) {
  bus().addEventListener(GlobalEventType::playerInfo_furnaceGridClick, &FurnacePanel::furnaceidClickHandler, this);
  bus().addEventListener(GlobalEventType::newly_furnaceTab, &FurnacePanel::jumpToTab, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &FurnacePanel::updateLevel, this);
  redDots().addEventListener(GlobalEventType::quickIcon_popData, &FurnacePanel::popDataUpdate, this);

  std::vector<std::string> labels;
  for (auto& tab : TABS) labels.push_back(texts(tab.labelKey));
  tabGroup_.setData(labels, [this](int tabNumber) { setIndex(tabNumber); });
  for (int number = 1; number <= std::ssize(TABS); ++number) tabGroup_.button(number).name(formatText("forgeTab%s", number));
  // The buttons exist only after setData(), so their state is filled in here and not left to the
  // first event.
  updateLevel();
  popDataUpdate();
}

void FurnacePanel::dispose() {
  for (auto& [number, view] : subViews_) view->dispose();  // hidden tabs are not children of the panel, so it does not dispose of them
  BasePanel::dispose();
}

void FurnacePanel::jumpToTab(int tabNumber) {
  // Numbers outside the table are ignored; with seven rows, 0 and 8 leave the current tab as it
  // is.
  if (tabNumber >= 1 && tabNumber <= std::ssize(TABS)) tabGroup_.setIndex(tabNumber);
}

void FurnacePanel::setIndex(int tabNumber) {
  if (currentTab_) {
    // The old tab must stop listening and repeating before it is detached, or it would go on
    // reacting and upgrading out of sight.
    currentTab_->removeEvent();
    currentTab_->stopTick();
    currentTab_->detach();
  }
  // The map creates an empty entry for a new number, and the view is made into it. The map owns
  // the view; currentTab_ merely points to it, so entries must not be erased while the panel is in
  // use.
  auto& view = subViews_[tabNumber];
  if (!view) view = TABS[tabNumber - 1].make();
  currentTab_ = view.get();
  at<Widget>("tabArea").add(*view);
  // Listening comes before drawing, as ForgeTab requires.
  view->initEvent();
  view->setup();
}

void FurnacePanel::updateLevel() {
  for (auto [number, tab] : numbered(TABS)) tabGroup_.setTabEnable(number, tab.isOpen());
}

void FurnacePanel::popDataUpdate() {
  for (auto [number, tab] : numbered(TABS)) tabGroup_.button(number).setShowPop(redDots().count(tab.popType) > 0);
}

void FurnacePanel::furnaceidClickHandler(const Ref<GoodsInfo>& goods) { currentTab_->setSelectGoods(goods); }
