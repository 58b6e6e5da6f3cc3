#include "features/tutorial/guide_new_module_view.h"

#include <algorithm>
#include <utility>

#include "core/events/hud.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/events/tutorial.h"
#include "core/global_data.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/companions/companions.h"
#include "data/model/hero/role_state_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/world/map_template.h"
#include "engine/app/app.h"
#include "engine/app/touches.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/services/services.h"
#include "protocol/companion_kind.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_panel_container.h"

namespace {

namespace Level = NewModuleLevelConfig;

struct FeatureRow {
  int openId, level;
  const char *picPath, *nameKey;
  CompanionKind::Kind companion = CompanionKind::none;  // that this feature upgrades
};
constexpr FeatureRow FEATURE_ROWS[] = {
    {NewModule::pet, Level::petLevel, "icon/mainmenu_in_btn10.png", "GuideNewModuleView.pet", CompanionKind::pet},
    {NewModule::rider, Level::riderLevel, "icon/mainmenu_in_btn11.png", "GuideNewModuleView.rider", CompanionKind::rider},
    {NewModule::furnace, Level::furnaceLevel, "icon/mainmenu_btn3.png", "GuideNewModuleView.furnace"},
    {NewModule::club, Level::clubLevel, "icon/mainmenu_btn6.png", "GuideNewModuleView.club"},
    {NewModule::weapon, Level::weaponLevel, "icon/mainmenu_in_btn4.png", "GuideNewModuleView.weapon", CompanionKind::god},
    {NewModule::wing, Level::wingLevel, "icon/mainmenu_in_btn2.png", "GuideNewModuleView.wing", CompanionKind::wing},
    {NewModule::sprite, Level::spriteLevel, "icon/mainmenu_in_btn3.png", "GuideNewModuleView.sprite", CompanionKind::sprite},
    {NewModule::fabao, Level::fabaoLevel, "icon/mainmenu_btn5.png", "GuideNewModuleView.fabao"},
    {NewModule::advanced, Level::advancedLevel, "icon/mainmenu_in_btn12.png", "GuideNewModuleView.advanced"},
    {NewModule::fazhen, Level::fazhenLevel, "icon/mainmenu_in_btn6.png", "GuideNewModuleView.fazhen", CompanionKind::fazhen},
    {NewModule::longhun, Level::longhunLevel, "icon/mainmenu_in_btn7.png", "GuideNewModuleView.longhun", CompanionKind::longhun},
    {NewModule::lingmai, Level::lingmaiLevel, "icon/mainmenu_in_btn8.png", "GuideNewModuleView.lingmai"},
    {NewModule::wuhun, Level::wuhunLevel, "icon/mainmenu_in_btn9.png", "GuideNewModuleView.wuhun"},
};

const FeatureRow* getDataByOpenId(int openId) { return findBy(FEATURE_ROWS, openId, &FeatureRow::openId); }

std::string announcedKey() { return formatText("announced_%s", selfInfo().userId); }

// A level and a task may both open the same feature, even on different days. It is announced only once.
bool isAnnounced(const FeatureRow& data) {
  bool isStored = storage().number(announcedKey()) & (int64_t{1} << data.openId);
  bool isRaised = data.companion && models::companions->of(data.companion).stage > 1;
  return isStored || isRaised;
}

void storeAnnounced(int openId) { storage().number(announcedKey(), storage().number(announcedKey()) | int64_t{1} << openId); }

}  // namespace

GuideNewModuleView::GuideNewModuleView() {
  using namespace GlobalEventType;
  bus().addEventListener(playerInfo_selfInfo, &GuideNewModuleView::setLevel, this);
  selfInfo().addEventListener(playerInfo_level, &GuideNewModuleView::updateLevel, this);
  bus().addEventListener(scene_moduleOpen, &GuideNewModuleView::moduleOpenHandler, this);
  bus().addEventListener(tutorial_displayLeaves, &GuideNewModuleView::hideGuide, this);
  // An announcement would hide the reconnect prompt.
  bus().addEventListener(tutorial_connectionLost, &GuideNewModuleView::reConnect, this);
  bus().addEventListener(scene_reConnect, &GuideNewModuleView::reConnect, this);
}

// The device stores which features it has announced. If it has stored nothing, all open features count as announced: the player found them
// on another device or in an older version. Features beyond the hero's level are removed, as a new hero may have a deleted hero's id.
void GuideNewModuleView::setLevel() {
  int64_t stored = storage().number(announcedKey());
  int64_t open = 1;  // no feature has the id 0, so this bit only marks that something is stored
  for (auto& data : FEATURE_ROWS) {
    bool isReached = selfInfo().level >= data.level;
    models::tutorialInfo->setOpen(data.openId, isReached);
    if (isReached) open |= int64_t{1} << data.openId;
  }
  storage().number(announcedKey(), stored ? stored & open : open);
}

// Announces the magic circle, the dragon soul and the fairy at their levels, because no trigger does so.
void GuideNewModuleView::updateLevel() {
  for (int openId : {NewModule::fazhen, NewModule::longhun, NewModule::sprite}) {
    if (selfInfo().level != getDataByOpenId(openId)->level || models::tutorialInfo->isOpen(openId)) continue;
    models::tutorialInfo->setOpen(openId, true);
    return moduleOpenHandler({openId});
  }
}

void GuideNewModuleView::moduleOpenHandler(FeatureOpening opening) {
  if (!getDataByOpenId(opening.openId)) return logLine(formatText("--------未找到开启ID的数据：openId=%s", opening.openId));
  queue_.push_back(opening);
  ticks().addTick(&GuideNewModuleView::announceNext, this);
}

void GuideNewModuleView::announceNext() {
  if (queue_.empty()) return ticks().removeTick(&GuideNewModuleView::announceNext, this);
  bool isAnnouncing = view_ || current_.next > 0;
  if (isAnnouncing || !layers().fixUIContainer->parent() || models::tutorialInfo->isClickGuideShown) return;
  if (layers().hasPage()) return;  // the announcement would close the window that the player has opened
  // Waits while the player attacks by hand, because the next tap would close the announcement unread.
  if (auto* hero = globalData.selfStateInfo; hero && hero->fightsByHand()) return;
  current_ = queue_.front();
  queue_.pop_front();
  if (isAnnounced(*getDataByOpenId(current_.openId))) openFeature();
  else showGuide();
}

void GuideNewModuleView::openFeature() {
  models::tutorialInfo->setOpen(current_.openId, true);
  if (current_.next > 0) ticks().addTick(&GuideNewModuleView::continueTutorial, this);
}

// The next step may be a dialogue, which would close a window that the player has opened while the icon flew. So it waits until no window
// is open. The chat does not count, because it stays open beside dialogues.
void GuideNewModuleView::continueTutorial() {
  if (layers().hasPage()) return;
  ticks().removeTick(&GuideNewModuleView::continueTutorial, this);
  int next = std::exchange(current_.next, 0);
  if (next != 0) bus().dispatch(GlobalEventType::trigger_next, next);
}

void GuideNewModuleView::showGuide() {
  constexpr int ANNOUNCEMENT_Z_ORDER = 10;
  auto& data = *getDataByOpenId(current_.openId);
  auto [width, height] = app().windowSize();
  auto view = make<View>("guideNewModuleView");
  view_ = view;
  view->position((width - view->size().w) / 2, (height - view->size().h) / 2);
  view->showFrame("icon_image", data.picPath);
  view->showArt("bg_image", "outPic/guide_newModule_bg.png");
  view->set("nameLabel", texts("GuideNewModuleView.title", texts(data.nameKey)));
  view->set("tipLabel", texts("GuideNewModuleView.text1"));
  auto& hitArea = view->at<Widget>("hitArea");
  hitArea.size(width, height);
  hitArea.position(Point{} - view->position());
  view->onClose("hitArea", [this] { flyHandler(); }, Click::Silent);

  globalManager.uiPanelContainer->close();
  layers().fixUIContainer->add(*view, ANNOUNCEMENT_Z_ORDER);
  touches().onWindowChange(hitArea);
  layers().updateModuleOpenVisible(false);
  bus().dispatch(GlobalEventType::scene_showMainMenuBtn, false);
}

// Lets the icon fly to the button that leads to the feature. Outside the town, this is the portrait, which opens the menu.
void GuideNewModuleView::flyHandler() {
  constexpr float BUTTON_X = 40, MENU_BUTTON_Y = 55, PLAYER_BUTTON_Y = 135;  // measured from the lower right corner of the game window
  constexpr Point PORTRAIT{50, 50};                                          // measured from the upper left corner of the game window
  for (auto name : {"hitArea", "bg_image", "nameLabel", "tipLabel"}) view_->show(name, false);
  layers().updateModuleOpenVisible(true);  // only the icon is still shown, and the player may open the next window
  auto& icon = view_->at<Widget>("icon_image");
  auto [width, height] = app().windowSize();
  Point end = inTown() ? Point{width - BUTTON_X, current_.openId == NewModule::lingmai ? PLAYER_BUTTON_Y : MENU_BUTTON_Y}
                       : Point{PORTRAIT.x, height - PORTRAIT.y};
  icon.run(sequence(moveTo(1, end - view_->position()), delay(0.33f), call([this] { hideGuide(); })));
}

void GuideNewModuleView::hideGuide() {
  if (!view_) return;
  closeView();
  storeAnnounced(current_.openId);
  openFeature();
}

void GuideNewModuleView::reConnect() {
  queue_.clear();
  current_.next = 0;
  if (view_) closeView();
}

void GuideNewModuleView::closeView() {
  view_->dispose();
  layers().updateModuleOpenVisible(true);
}
