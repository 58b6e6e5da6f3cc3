#include "features/tutorial/guide_new_module_view.h"

#include <algorithm>
#include <utility>

#include "core/events/hud.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/events/tutorial.h"
#include "core/global_data.h"
#include "core/paths.h"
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
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/services/services.h"
#include "hud/copies/team_seats.h"
#include "protocol/companion_kind.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_panel_container.h"

namespace {

namespace Level = NewModuleLevelConfig;

struct OpenData {
  int openId, level;
  const char *picPath, *nameKey;
  int companion = 0;  // the CompanionKind that this feature upgrades
};
constexpr OpenData OPEN_DATAS[] = {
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

const OpenData* getDataByOpenId(int openId) {
  auto* found = std::ranges::find(OPEN_DATAS, openId, &OpenData::openId);
  return found == std::end(OPEN_DATAS) ? nullptr : found;
}

std::string keyOfTold() { return filled("announced_%s", selfInfo().userId); }

// Whether the player knows the feature already, so that it is not announced again. A level and a task may both open the same feature, even
// on different days.
bool isTold(const OpenData& data) {
  return (storage().number(keyOfTold()) >> data.openId & 1) || (data.companion && models::companions->of(data.companion).stage > 1);
}

void keepTold(int openId) { storage().number(keyOfTold(), storage().number(keyOfTold()) | int64_t{1} << openId); }

}  // namespace

GuideNewModuleView::GuideNewModuleView() {
  using namespace GlobalEventType;
  bus().addEventListener(playerInfo_selfInfo, &GuideNewModuleView::setLevel, this);
  selfInfo().addEventListener(playerInfo_level, &GuideNewModuleView::updateLevel, this);
  bus().addEventListener(scene_moduleOpen, &GuideNewModuleView::moduleOpenHandler, this);
  bus().addEventListener(tutorial_displayLeaves, &GuideNewModuleView::hideGuide, this);
  bus().addEventListener(tutorial_connectionLost, &GuideNewModuleView::reConnect, this);  // this view would hide the reconnect prompt
  bus().addEventListener(scene_reConnect, &GuideNewModuleView::reConnect, this);
}

// The device stores which features it has announced. If it has stored nothing, all open features count as announced: the player found them
// on another device or in an older version. Features beyond the hero's level are removed, as a new hero may have a deleted hero's id.
void GuideNewModuleView::setLevel() {
  int64_t told = storage().number(keyOfTold()), open = 1;  // no feature has the id 0, so this bit only marks that something is stored
  for (auto& data : OPEN_DATAS) {
    bool reached = selfInfo().level >= data.level;
    models::tutorialInfo->setOpen(data.openId, reached);
    if (reached) open |= int64_t{1} << data.openId;
  }
  storage().number(keyOfTold(), told ? told & open : open);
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
  if (!getDataByOpenId(opening.openId)) return logLine(filled("--------未找到开启ID的数据：openId=%s", opening.openId));
  waiting_.push_back(opening);
  ticks().addTick(&GuideNewModuleView::showNext, this);
}

void GuideNewModuleView::showNext() {
  if (waiting_.empty()) return ticks().removeTick(&GuideNewModuleView::showNext, this);
  if (view_ || shown_.next > 0 || !layers().fixUIContainer->parent() || models::tutorialInfo->isClickGuideShown) return;
  if (TeamSeats::holdFriends()) return;  // the announcement would close the lobby and end the team of friends in it
  // Waits while the player attacks by hand, because the next tap would close the announcement unread.
  if (auto* hero = globalData.selfStateInfo; hero && hero->fightsByHand()) return;
  shown_ = waiting_.front();
  waiting_.pop_front();
  isTold(*getDataByOpenId(shown_.openId)) ? goOn() : showGuide();
}

void GuideNewModuleView::goOn() {
  models::tutorialInfo->setOpen(shown_.openId, true);
  if (shown_.next > 0) ticks().addTick(&GuideNewModuleView::leadOn, this);
}

// The next step may be a dialogue, which would close a window that the player has opened while the icon flew. So it waits until no window
// is open. The chat does not count, because it stays open beside dialogues.
void GuideNewModuleView::leadOn() {
  if (layers().hasPage()) return;
  ticks().removeTick(&GuideNewModuleView::leadOn, this);
  if (int next = std::exchange(shown_.next, 0)) bus().dispatch(GlobalEventType::trigger_next, next);
}

void GuideNewModuleView::showGuide() {
  auto& data = *getDataByOpenId(shown_.openId);
  auto [width, height] = app().windowSize();
  auto view = make<View>("guideNewModuleView");
  view_ = view;
  view->position((width - view->size().w) / 2, (height - view->size().h) / 2);
  view->frame("icon_image", data.picPath);
  view->picture("bg_image", paths::getUISource("outPic/guide_newModule_bg.png"));
  view->set("nameLabel", texts("GuideNewModuleView.title", texts(data.nameKey)));
  view->set("tipLabel", texts("GuideNewModuleView.text1"));
  auto& hitArea = view->at<Widget>("hitArea");
  hitArea.size(width, height);
  hitArea.position(Point{} - view->position());
  view->onClose("hitArea", [this] { flyHandler(); }, Click::Silent);

  globalManager.uiPanelContainer->close();
  layers().fixUIContainer->add(*view, 10);
  touches().changes(hitArea);
  layers().updateModuleOpenVisible(false);
  bus().dispatch(GlobalEventType::scene_showMainMenuBtn, false);
}

// Lets the icon fly to the button that leads to the feature. Outside the town, this is the portrait, which opens the menu.
void GuideNewModuleView::flyHandler() {
  constexpr float COLUMN = 40, MENU_BTN = 55, PLAYER_BTN = 135;  // measured from the lower right corner of the game window
  constexpr Point PORTRAIT{50, 50};                              // measured from the upper left corner of the game window
  for (auto name : {"hitArea", "bg_image", "nameLabel", "tipLabel"}) view_->show(name, false);
  layers().updateModuleOpenVisible(true);  // only the icon is still shown, and the player may open the next window
  auto& icon = view_->at<Widget>("icon_image");
  auto [width, height] = app().windowSize();
  Point end = inTown() ? Point{width - COLUMN, shown_.openId == NewModule::lingmai ? PLAYER_BTN : MENU_BTN}
                       : Point{PORTRAIT.x, height - PORTRAIT.y};
  icon.run(sequence(moveTo(1, end - view_->position()), delay(0.33f), call([this] { hideGuide(); })));
}

void GuideNewModuleView::hideGuide() {
  if (!view_) return;
  takeOff();
  keepTold(shown_.openId);
  goOn();
}

void GuideNewModuleView::reConnect() {
  waiting_.clear();
  shown_.next = 0;
  if (view_) takeOff();
}

void GuideNewModuleView::takeOff() {
  view_->dispose();
  layers().updateModuleOpenVisible(true);
}
