#include "features/home/home_panel.h"

#include <cmath>

#include "core/events/home.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/people/friend_list.h"
#include "data/model/system_date_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/scene/label.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

namespace {
struct HomeSite {
  Building building;
  const char* name;
};
constexpr HomeSite HOME_SITES[] = {{Building::pool, "pool"},
                                   {Building::farm, "farm"},
                                   {Building::factory, "factory"},
                                   {Building::smithy, "smithy"},
                                   {Building::tower, "tower"}};
}  // namespace

template <Building WHICH>
void HomePanel::openBuilding() {
  if (!visited_) tapBuilding(WHICH);
}

HomePanel::HomePanel() : BasePanel("HomePanel"), nextWatering_(at<Label>("timeLabel")) {
  using namespace GlobalEventType;
  setCaptions(*this, {{"growthCaption", "TaoYuanPanel.text1"},
                      {"hintLabel", "HomePanel.hint"},
                      {"backBtn", "HomePanel.text13"},
                      {"helpFriendsBtn", "HomePanel.text14"}});
  for (auto& site : HOME_SITES)  // captions can be tapped, too, because a site shows nothing else until it is built
    for (auto& part : {std::string(site.name), filled("%sLabel", site.name)}) onTap(part, [this, site] { tapBuilding(site.building); });
  onTap("hall", [this] { levelUp_.open(); });
  onTap("tree", [this] { tapTree(); });
  onTap("helpFriendsBtn", [this] { helpFriends(); });
  onTap("backBtn", [] { openPage(PanelTab::home); });
  onHelpTap(*this, "helpBtn", "10045", WIDE_HELP);
  models::homeInfo->addEventListener(home_infoUpdate, &HomePanel::updateView, this);
  bus().addEventListener(friendHome_infoUpdate, &HomePanel::friendInfoUpdate, this);
  bus().addEventListener(farm_openFarmPanel, &HomePanel::openBuilding<Building::farm>, this);
  bus().addEventListener(farm_openFactoryExchangePanel, &HomePanel::openBuilding<Building::factory>, this);
  bus().addEventListener(factory_exchange_panel, &HomePanel::openBuilding<Building::factory>, this);
  bus().addEventListener(openDemonPanel, &HomePanel::openBuilding<Building::tower>, this);
  bus().addEventListener(openTieJiangPanel, &HomePanel::openBuilding<Building::smithy>, this);
  ticks().addTick(&HomePanel::tick, this);
  if (globalManager.uiPanelContainer->getTabCount() > 1) HomeMessageSender::getLuckTreeInfo();
  updateView();
}

void HomePanel::dispose() {
  [](auto&... slots) { (slots.close(), ...); }(levelUp_, friendList_, farm_, smithy_, factory_, tower_, pool_);
  nextWatering_.stop();
  BasePanel::dispose();
}

void HomePanel::showWishAwardPanel(int pool) {
  if (pool_) pool_->showAwards(pool);
}

void HomePanel::friendInfoUpdate(const FriendHome& home) {
  visited_ = home;
  updateView();
}

void HomePanel::updateView() {
  bool own = !visited_;
  for (auto name : {"treeBoard", "helpFriendsBtn", "harvestMark", "upArrow"}) show(name, own);
  show("backBtn", !own);
  auto owner = own ? nullptr : models::friendList->getPlayer(visited_->userId);
  set("ownerLabel", owner ? texts("HomePanel.owner", owner->info->nick) : "");
  at<Widget>("hall").touchable(own);
  nextWatering_.stop();
  auto* hall = allTemplates::homeTemplateList->getTemplate(own ? models::homeInfo->hallLevel : visited_->hallLevel);
  if (!hall) return;
  set("hallLabel", texts("HomePanel.hall", hall->hallLevel));
  set("treeLabel", texts("HomePanel.tree", hall->luckTreeLevel));
  for (auto [building, name] : HOME_SITES) {
    int level = hall->levelOf(building);
    at<Widget>(name).visible(level > 0);
    at<Widget>(name).touchable(own);
    at<Widget>(filled("%sLabel", name)).touchable(own);
    set(filled("%sLabel", name), texts(filled("HomePanel.%s", name)), level > 0 ? filled(" Lv.%s", level) : texts("HomePanel.unbuilt"));
  }
  if (own) showOwnTree();
  else show("waterMark", !refusalOfHelp());
}

void HomePanel::showOwnTree() {
  auto& home = *models::homeInfo;
  if (home.secondsToWatering() <= 0) home.hasWaterCount = std::max(1, home.hasWaterCount);
  bool hasWater = home.hasWaterCount > 0;
  show("upArrow", home.canUpgrade());
  show("harvestMark", home.treeIsRipe());
  show("waterMark", hasWater && !home.treeIsRipe());
  set("progressLabel", home.waterCount, "/", home.hall().treeWaterCount);
  set("nextLabel", nextLevelText(Building::luckTree));
  set("waterLabel", texts(hasWater ? "HomePanel.text7" : "HomePanel.text8"));
  if (hasWater) return set("timeLabel", home.hasWaterCount);
  set("timeLabel", models::systemDateInfo->secondsToDateString8(home.secondsToWatering()));
  nextWatering_.start(static_cast<double>(home.secondsToWatering()), [this] {
    models::homeInfo->hasWaterCount = 1;
    updateView();
  });
}

const char* HomePanel::refusalOfHelp() const {
  auto owner = models::friendList->getPlayer(visited_->userId);
  auto* hall = allTemplates::homeTemplateList->getTemplate(visited_->hallLevel);
  if (!owner || !hall) return "MenuManager.text6";
  if (owner->isWater > 0) return "HomePanel.text5";
  if (visited_->waterCount >= hall->treeWaterCount) return "HomePanel.text11";
  return visited_->helpWaterCount >= hall->treeHelpCount ? "HomePanel.text4" : nullptr;
}

void HomePanel::tapTree() {
  auto& home = *models::homeInfo;
  if (visited_) {
    if (auto* refusal = refusalOfHelp()) return notice().tip(texts(refusal));
    if (home.helpOthersCount >= HomeInfo::MOST_HELPS) return notice().tip(texts("HomePanel.text12"));
    HomeMessageSender::sendWaterFriendTree(visited_->userId);
    notice().tip(texts("HomePanel.text3"));
    show("waterMark", false);
  } else if (home.treeIsRipe()) {
    HomeMessageSender::sendGetTreeAward();
  } else {
    if (home.hasWaterCount > 0) HomeMessageSender::sendWaterTree();
    notice().tip(texts(home.hasWaterCount > 0 ? "HomePanel.text1" : "HomePanel.text2"));
  }
}

void HomePanel::helpFriends() {
  HomeOwners thirsty;
  for (auto& one : models::friendList->getOnlineList())
    if (one->isWater == 0 && one->info->level >= NewModuleLevelConfig::home) thirsty.userIds.push_back(one->info->userId);
  if (thirsty.userIds.empty()) notice().tip(texts("HomePanel.text15"));
  else HomeMessageSender::getCanWaterFriendList(thirsty);
}

void HomePanel::tapBuilding(Building building) {
  if (models::homeInfo->hall().levelOf(building) <= 0) {
    auto opens = allTemplates::homeTemplateList->getHallLevel(models::homeInfo->hallLevel, building);
    if (opens) notice().tip(texts("HomePanel.text6", *opens));
  } else if (building == Building::pool) pool_.open();
  else if (building == Building::farm) farm_.open();
  else if (building == Building::factory) factory_.open();
  else if (building == Building::smithy) smithy_.open();
  else tower_.open();
}

void HomePanel::tick() {
  constexpr float REACH = 10, FRAMES_A_RADIAN = 35;
  at<Widget>("marks").y(REACH * std::sin(static_cast<float>(++frames_) / FRAMES_A_RADIAN));
}
