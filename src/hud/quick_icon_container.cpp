/*
 * Builds one button for each kind of icon and enables it only while there is something behind it.
 * Events from the models and the bus call the update methods, which reach showIcon() either with a
 * count through setCount() or with a condition through levelUpdate(). When an icon appears or
 * disappears, update() closes the gaps in the row and announces its new length. The constructor
 * has to create all icons before a handler runs, because the handlers use the array without
 * checking for null.
 */
#include "hud/quick_icon_container.h"

#include "core/events/global.h"
#include "core/events/hud.h"
#include "core/events/icons.h"
#include "core/events/mail.h"
#include "core/events/modules.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/sounds.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/people/letter_info_list.h"
#include "data/model/red_dots.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/app/app.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/menus/close_main_menu.h"
#include "ui/panel_tab.h"

namespace {
constexpr float QUICK_ICON_DISTANCE = 80;
constexpr int DOWNLOAD_OFFER_LEVEL = 50;  // for the download of missing pictures

// If the sender of the unread message is not a friend, no page opens.
void openUnreadChat() {
  if (models::friendList->isFriend(models::chatItemList->getAUnreadPlayerId())) openPage(PanelTab::friend_);
}

// Half of the free space goes to each side: a panel 400 wide in a window 960 wide starts at x =
// 280.
void centreOnTipLayer(View& panel) {
  auto [width, height] = app().windowSize();
  onLayer(&ContainerManager::tipContainer, {(width - panel.size().w) / 2, (height - panel.size().h) / 2})(panel);
}
}  // namespace

QuickIconContainer::QuickIconContainer() : responsePanel_(centreOnTipLayer) {
  using namespace GlobalEventType;
  using This = QuickIconContainer;
  addIcon(plus, "plusIcon", "icon/ui_plusIcon.png", [this] { updateAlert_.open([] { bus().dispatch(global_loadExtImage); }); });
  addIcon(mail, "mailIcon", "icon/ui_mailQuickIcon.png", [] { modules().open(ModuleType::letter); });
  addIcon(reminders, "warmIcon", "icon/ui_warmQuickIcon.png", [] { modules().open(quickIcon_warmTips); });
  // showResponsePanel() in this class listens for this event, so other code can open the panel the
  // same way.
  addIcon(friends, "friendIcon", "icon/ui_friendQuickIcon.png", [] { modules().open(quickIcon_responsePanel, ResponseKind::friends); });
  addIcon(team, "teamIcon", "quickIcons/teamQuickIcon.png", [] { modules().open(quickIcon_responsePanel, ResponseKind::team); });
  addIcon(chat, "chatIcon", "icon/ui_chatQuickIcon.png", openUnreadChat);
  addIcon(pay, "payIcon", "icon/ui_pay_icon.png", [this] { payPrePanel_.open(); });

  auto& letters = *models::letterInfoList;
  for (auto event : {playerInfo_letterAdd, playerInfo_letterDeleteAll}) letters.addEventListener(event, &This::mailIconUpdate, this);
  for (auto event : {playerInfo_letterRead, playerInfo_letterAttach, playerInfo_letterDelete})
    letters.addEventListener(event, &This::mailIconUpdate, this);
  redDots().addEventListener(quickIcon_skill, &This::warmIconUpdate, this);
  selfInfo().addEventListener(playerInfo_level, &This::levelUpdate, this);
  bus().addEventListener(quickIcon_friend, &This::friendIconUpdate, this);
  bus().addEventListener(quickIcon_team, &This::teamIconUpdate, this);
  bus().addEventListener(quickIcon_chat, &This::chatIconUpdate, this);
  bus().addEventListener(quickIcon_responsePanel, &This::showResponsePanel, this);
  bus().addEventListener(global_paypreUpdate, &This::payIconUpdate, this);
  // Once the pictures are loaded, the offer to download them has to disappear.
  bus().addEventListener(global_extImageLoaded, &This::levelUpdate, this);
  bus().addEventListener(playerInfo_selfInfo, &This::levelUpdate, this);
  bus().addEventListener(scene_showQuickIcon, &This::showQuickBtn, this);
  bus().addEventListener(scene_reConnect, &This::reConnect, this);
  // The client keeps requests and private messages when the connection is lost, but the server does not announce them again. So each
  // login updates their icons.
  bus().addEventListener(playerInfo_selfInfo, &This::friendIconUpdate, this);
  bus().addEventListener(playerInfo_selfInfo, &This::chatIconUpdate, this);
  bus().addEventListener(playerInfo_selfInfo, &This::teamIconUpdate, this);
  // Evaluates only the two icons that depend on the level. Those with a count stay hidden until
  // one of their events arrives.
  levelUpdate();
}

// The kind is the index into icons_ and thereby decides the place in the row. The name and picture
// are only for the button itself.
void QuickIconContainer::addIcon(Kind kind, std::string_view name, std::string_view picture, std::function<void()> open) {
  auto icon = make<Button>();
  icons_[kind] = icon;
  icon->name(name);
  icon->frame(picture);
  // Starts hidden, so that the first showIcon() with true counts as a change and places the icon.
  icon->enabled(false);
  icon->onTap([open = std::move(open)] {
    sounds::playSound(sounds::BTN);
    closeMainMenu();
    open();
  });
  auto count = make<RimLabel>();
  // setCount() finds the label by this name.
  count->name("countLabel");
  count->fontSize(20);
  count->tint(palette::brightGold);
  count->position(15, -20);
  icon->add(*count);
  add(*icon);
}

void QuickIconContainer::showIcon(Kind kind, bool shown) {
  // Without this check, each event would lay out the row and announce its length again, even if
  // nothing had changed.
  if (icons_[kind]->enabled() == shown) return;
  icons_[kind]->enabled(shown);
  update();
}

// A count of zero hides the icon. The number is written before that, so a reappearing icon never
// shows an old one.
void QuickIconContainer::setCount(Kind kind, size_t count) {
  icons_[kind]->at<Label>("countLabel").text(std::to_string(count));
  showIcon(kind, count > 0);
}

// Hidden icons take up no room. If only mail and team are enabled, mail stands at 0, team at -80,
// and the announced length is 2.
void QuickIconContainer::update() {
  int shownCount = 0;
  for (auto& icon : icons_) {
    if (!icon->enabled()) continue;
    icon->x(-QUICK_ICON_DISTANCE * static_cast<float>(shownCount));
    ++shownCount;
  }
  bus().dispatch(GlobalEventType::quickIcon_rowChanged, shownCount);
}

void QuickIconContainer::mailIconUpdate() { setCount(mail, models::letterInfoList->getUnReadOrAttachCount()); }
void QuickIconContainer::warmIconUpdate() { setCount(reminders, redDots().getShowCount()); }
void QuickIconContainer::friendIconUpdate() { setCount(friends, models::responseInfoList->getList(ResponseKind::friends).size()); }
void QuickIconContainer::teamIconUpdate() { setCount(team, models::responseInfoList->getList(ResponseKind::team).size()); }
void QuickIconContainer::chatIconUpdate() { setCount(chat, models::chatItemList->getTotalUnreadCount()); }

void QuickIconContainer::payIconUpdate(bool isOffered) {
  // Remembered, because the offer may arrive before the hero reaches the required level;
  // levelUpdate() then combines both.
  isShowPay_ = isOffered;
  levelUpdate();
}

void QuickIconContainer::levelUpdate() {
  // At level 49 the icon stays hidden; from 50 on it shows until the pictures are loaded.
  showIcon(plus, selfInfo().level >= DOWNLOAD_OFFER_LEVEL && !globalData.isExtImageLoaded);
  showIcon(pay, selfInfo().level >= NewModuleLevelConfig::paypreLevel && isShowPay_);
}

void QuickIconContainer::showResponsePanel(ResponseKind::Kind kind) { responsePanel_.open().showKind(kind); }

void QuickIconContainer::reConnect() {
  // Undoes the hiding in dungeons, since the connection may end while the hero is in one.
  enabled(true);
  // Switches the icons off directly, not through showIcon(), so that the row is laid out and
  // announced once, with a length of 0. The icons return with the next events.
  for (auto& icon : icons_) icon->enabled(false);
  update();
}
