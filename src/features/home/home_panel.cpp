/*
 * Draws the home and opens its buildings, either for the player or for a friend. visited_ decides
 * which: it is empty for the player's own home and holds the friend's record otherwise, and nearly
 * every action looks at it first. Events from the model, and a friend's record when it arrives,
 * lead to updateView, which redraws the scene and then hands the tree to showOwnTree or
 * findHelpObstacle. Taps send requests, and buildings open in panel slots after a check of their
 * level.
 */
#include "features/home/home_panel.h"

#include <cmath>

#include "core/events/home.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/people/friend_list.h"
#include "data/model/system_date_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/scene/label.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

namespace {
// The name does several jobs: it is the id of the site's widget, the start of its label's id and
// the end of its text key. A new site needs all three.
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

// A listener method takes no building, so the template makes one method for each. While a friend's
// home is shown these events are ignored, since the buildings they ask for are the player's.
template <Building BUILDING>
void HomePanel::openOwnBuilding() {
  if (!visited_) openBuilding(BUILDING);
}

HomePanel::HomePanel() : BasePanel("HomePanel"), nextWateringCountDown_(at<Label>("timeLabel")) {
  using namespace GlobalEventType;
  setCaptions(*this, {{"growthCaption", Word::growth},
                      {"hintLabel", "HomePanel.hint"},
                      {"backBtn", "HomePanel.text13"},
                      {"helpFriendsBtn", "HomePanel.text14"}});
  for (auto& site : HOME_SITES)  // captions can be tapped, too, because a site shows nothing else until it is built
    for (auto& part : {std::string(site.name), formatText("%sLabel", site.name)})
      onTap(part, [this, site] { openBuilding(site.building); });
  onTap("hall", [this] { levelUp_.open(); });
  onTap("tree", [this] { onTapTree(); });
  onTap("helpFriendsBtn", [this] { helpFriends(); });
  onTap("backBtn", [] { openPage(PanelTab::home); });
  onHelpTap(*this, "helpBtn", "10045", WIDE_HELP_WIDTH);
  models::homeInfo->addEventListener(home_infoUpdate, &HomePanel::updateView, this);
  bus().addEventListener(friendHome_infoUpdate, &HomePanel::friendInfoUpdate, this);
  bus().addEventListener(farm_openFarmPanel, &HomePanel::openOwnBuilding<Building::farm>, this);
  bus().addEventListener(farm_openFactoryExchangePanel, &HomePanel::openOwnBuilding<Building::factory>, this);
  bus().addEventListener(factory_exchange_panel, &HomePanel::openOwnBuilding<Building::factory>, this);
  bus().addEventListener(openDemonPanel, &HomePanel::openOwnBuilding<Building::tower>, this);
  bus().addEventListener(openTieJiangPanel, &HomePanel::openOwnBuilding<Building::smithy>, this);
  ticks().addTick(&HomePanel::tick, this);
  if (globalManager.uiPanelContainer->getTabCount() > 1) HomeMessageSender::getLuckTreeInfo();
  updateView();
}

void HomePanel::showWishAwardPanel(int pool) {
  if (pool_) pool_->showAwards(pool);
}

// The record is copied and marks the panel as showing a friend's home. It isn't put into
// models::homeInfo, which holds only the player's own data.
void HomePanel::friendInfoUpdate(const HomeRecord& home) {
  visited_ = home;
  updateView();
}

void HomePanel::updateView() {
  bool isOwnHome = !visited_;
  for (auto name : {"treeBoard", "helpFriendsBtn", "harvestMark", "upArrow"}) show(name, isOwnHome);
  show("backBtn", !isOwnHome);
  auto owner = isOwnHome ? nullptr : models::friendList->getPlayer(visited_->userId);
  set("ownerLabel", owner ? texts("HomePanel.owner", owner->info->nick) : "");
  at<Widget>("hall").touchable(isOwnHome);
  // Has to stop before the home is drawn. Otherwise a countdown for the player's own tree would go
  // on writing its time while a friend's home is shown.
  nextWateringCountDown_.stop();
  auto* hall = allTemplates::homeTemplateList->getTemplate(isOwnHome ? models::homeInfo->hallLevel : visited_->hallLevel);
  if (!hall) return;
  set("hallLabel", texts("HomePanel.hall", hall->hallLevel));
  set("treeLabel", texts("HomePanel.tree", hall->luckTreeLevel));
  for (auto [building, name] : HOME_SITES) {
    int level = hall->levelOf(building);
    // An unbuilt site loses its picture but keeps its label, which says so and can still be tapped
    // to learn the needed hall level.
    at<Widget>(name).visible(level > 0);
    at<Widget>(name).touchable(isOwnHome);
    at<Widget>(formatText("%sLabel", name)).touchable(isOwnHome);
    set(formatText("%sLabel", name), texts(formatText("HomePanel.%s", name)),
        level > 0 ? formatText(" Lv.%s", level) : texts("HomePanel.unbuilt"));
  }
  // findHelpObstacle reads visited_ without a test, so it may be called only when a friend's home
  // is shown.
  if (isOwnHome) showOwnTree();
  else show("waterMark", !findHelpObstacle());
}

void HomePanel::showOwnTree() {
  auto& home = *models::homeInfo;
  // When the waiting time is over, the player has at least one watering, even before the server
  // reports it. A larger number from the server is kept.
  if (home.secondsToWatering() <= 0) home.hasWaterCount = std::max(1, home.hasWaterCount);
  bool hasWater = home.hasWaterCount > 0;
  show("upArrow", home.canUpgrade());
  show("harvestMark", home.isTreeRipe());
  // A ripe tree is to be harvested first, so the mark for water gives way to the one for the
  // harvest.
  show("waterMark", hasWater && !home.isTreeRipe());
  set("progressLabel", home.waterCount, "/", home.hall().treeWaterCount);
  set("nextLabel", nextLevelText(Building::luckTree));
  set("waterLabel", texts(hasWater ? "HomePanel.text7" : "HomePanel.text8"));
  // The label has two uses: with water it shows how many waterings there are, without it the time
  // until the next one. The countdown is needed only in the second case.
  if (hasWater) return set("timeLabel", home.hasWaterCount);
  set("timeLabel", models::systemDateInfo->secondsToDateString8(home.secondsToWatering()));
  nextWateringCountDown_.start(static_cast<double>(home.secondsToWatering()), [this] {
    models::homeInfo->hasWaterCount = 1;
    updateView();
  });
}

// Gives the text key of the first reason against watering this friend's tree, or null if there is
// none. The order decides which tip the player sees: a tree with 20 of 20 waterings is reported as
// full even if its limit of helpers is reached as well. Needs visited_ to be set.
const char* HomePanel::findHelpObstacle() const {
  auto owner = models::friendList->getPlayer(visited_->userId);
  auto* hall = allTemplates::homeTemplateList->getTemplate(visited_->hallLevel);
  if (!owner || !hall) return "MenuManager.text6";
  if (owner->isWater > 0) return "HomePanel.text5";
  if (visited_->waterCount >= hall->treeWaterCount) return "HomePanel.text11";
  return visited_->helpWaterCount >= hall->treeHelpCount ? "HomePanel.text4" : nullptr;
}

void HomePanel::onTapTree() {
  auto& home = *models::homeInfo;
  if (visited_) {
    if (auto* obstacleKey = findHelpObstacle()) return notice().showTip(texts(obstacleKey));
    // findHelpObstacle covers only the friend's side. The player's own daily limit is checked
    // here, after it.
    if (home.helpOthersCount >= HomeInfo::MAX_HELPS_PER_DAY) return notice().showTip(texts("HomePanel.text12"));
    home.hasRequestedHelp = true;
    HomeMessageSender::sendWaterFriendTree(visited_->userId);
    // Hidden at once, without waiting for the server's answer.
    show("waterMark", false);
  } else if (home.isTreeRipe()) {
    HomeMessageSender::sendGetTreeAward();
  } else if (home.hasWaterCount > 0) {
    home.hasRequestedWatering = true;
    HomeMessageSender::sendWaterTree();
  } else {
    notice().showTip(texts("HomePanel.text2"));
  }
}

void HomePanel::helpFriends() {
  HomeOwners candidates;
  for (auto& player : models::friendList->getOnlineList())
    if (player->isWater == 0 && player->info->level >= NewModuleLevelConfig::home) candidates.userIds.push_back(player->info->userId);
  if (candidates.userIds.empty()) notice().showTip(texts("HomePanel.text15"));
  else HomeMessageSender::getCanWaterFriendList(candidates);
}

void HomePanel::openBuilding(Building building) {
  // An unbuilt site leads to a tip with the hall level that brings it. If the table names no such
  // level, the tap has no effect.
  if (models::homeInfo->hall().levelOf(building) <= 0) {
    auto neededHallLevel = allTemplates::homeTemplateList->getHallLevel(models::homeInfo->hallLevel, building);
    if (neededHallLevel) notice().showTip(texts("HomePanel.text6", *neededHallLevel));
  } else if (building == Building::pool) pool_.open();
  else if (building == Building::farm) farm_.open();
  else if (building == Building::factory) factory_.open();
  else if (building == Building::smithy) smithy_.open();
  else tower_.open();
}

void HomePanel::tick() {
  constexpr float SWING_DISTANCE = 10, FRAMES_PER_RADIAN = 35;
  ++tickCount_;
  // Swings the marks 10 units up and down around 0. A full swing takes 2 * pi * 35, about 220
  // ticks: at tick 55 the sine is close to 1 and y close to 10, and at tick 110 it is back near 0.
  at<Widget>("marks").y(SWING_DISTANCE * std::sin(static_cast<float>(tickCount_) / FRAMES_PER_RADIAN));
}
