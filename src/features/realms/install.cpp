/*
 * Connects the realms to the rest of the game. Messages from the server update the models, which
 * the list and the panel inside a realm read. An event on the bus opens the list, and running out
 * of time leads to the offer to buy more.
 */
#include "features/realms/install.h"

#include "core/events/realms.h"
#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/copies/sky_dream_land_info.h"
#include "data/model/goods/purse.h"
#include "data/model/server_clock.h"
#include "data/static/copies/copy_id.h"
#include "data/static/goods/color_type.h"
#include "features/realms/sky_dream_land_follow_panel.h"
#include "features/realms/sky_dream_land_panel.h"
#include "hud/copies/copy_panels.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/panel_slot.h"

namespace {
// Holds the window and the question for as long as the game keeps this object, since the handlers
// use both.
class Realms : public Owner {
 public:
  Realms() {
    bus().addEventListener(GlobalEventType::copy_showRealms, &Realms::showList, this);
    auto& server = serverSocket();
    server.on(MessageType::SKYDREAMLAND_INFO, [](auto& message) { models::skyDreamLandInfo->skyDreamInfo(message); });
    server.on(MessageType::SKYDREAMLAND_COPYINFO, [](auto& stay) {
      models::copyInfo->copySkyDreamLandInfo.setInfoUpdate(stay);
      // The list of realms uses this remaining time to decide whether entering is free.
      models::skyDreamLandInfo->leftTime = static_cast<int>(secondsUntil(stay.endTime));
    });
    server.on(MessageType::SKYDREAMLAND_KICK, [this](auto& kick) {
      // Being sent out for another reason does not mean that the time is used up, so nothing is
      // offered then.
      if (!kick.isTimeUp) return;
      // Otherwise a player who enters a realm again before the next list of realms arrives would pay without being asked.
      models::skyDreamLandInfo->leftTime = 0;
      offerMoreTime();
    });
    server.on(MessageType::SKYDREAMLAND_BUY, [](auto& purchase) {
      if (purchase.success) notice().showTip(texts(Word::bought));
    });
  }

 private:
  void showList() {
    if (SkyDreamLandInfo::isOpen()) realmList_.open();
    else notice().showTip(texts(Word::realmsClosed));
  }

  void offerMoreTime() {
    auto buy = [] {
      // The gold is checked when the player agrees, because the amount may have changed while the
      // question was open.
      if (purse::check({PayType::GOLD, REALM_TIME_GOLD})) CommonMessageAdder::sendSkyDreamLandBuy();
    };
    // The weak reference doesn't keep the question alive. While one is open no second appears, and
    // once it is gone the next kick can ask again.
    if (!moreTimeQuestion_)
      moreTimeQuestion_ = Alert::ask(*this, {.text = texts("CopyInfoMessageHandler.text3", ColorType::ITEMCOLOR5_STR), .onOk = buy});
  }

  PanelSlot<SkyDreamLandPanel> realmList_{onStack({.dimmed = false})};
  WeakRef<Alert> moreTimeQuestion_;
};
}  // namespace

void installRealms(Game& game) {
  game.install<Realms>();
  // Ties the panel to the realms' copy id, separately from the list window.
  copyPanels().add<SkyDreamLandFollowPanel>(CopyId::SKYDREAMLAND);
}
