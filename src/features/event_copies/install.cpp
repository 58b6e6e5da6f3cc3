/*
 * Connects the events to the game. Server messages go into the records, the follow panels are
 * registered by copy id, and the windows for results and rewards open on a message or on an event
 * from a record. The war and the butterfly hunt each have an Owner that holds their window slots
 * and listeners. The quiz and the treasure dig bring their own functions for this.
 */
#include "features/event_copies/install.h"

#include "core/events/event_copies.h"
#include "core/game.h"
#include "data/static/copies/copy_id.h"
#include "data/static/copies/yi_chui_template.h"
#include "features/event_copies/butterfly_hunt.h"
#include "features/event_copies/camp_war.h"
#include "features/event_copies/event_records.h"
#include "features/event_copies/quiz.h"
#include "features/event_copies/treasure_dig.h"
#include "hud/copies/copy_panels.h"
#include "ui/kit/windows/panel_slot.h"

namespace {
// The state and the ranking go through the record, but the award opens the result window directly
// and is stored nowhere else.
class CampWarScreens : public Owner {
 public:
  CampWarScreens() {
    auto& server = serverSocket();
    server.on(MessageType::CAMPWAR_INFO, [](auto& message) { models::copyYGInfo->infoUpdate(message); });
    server.on(MessageType::CAMPWAR_RANK, [](auto& message) { models::copyYGInfo->setRankData(message); });
    server.on(MessageType::CAMPWAR_AWARD, [this](auto& award) { result_.reopen(award); });
    copyPanels().add<YuanGuFollowPanel>(CopyId::YUANGU);
  }

 private:
  PanelSlot<YuanGuResultPanel> result_;
};

// Control makes a loop here: a message updates the record, and the record's event comes back to
// this class to open a window. A report of the score can lead to offerTier through yichui_info and
// to showCards through yichui_card.
class ButterflyScreens : public Owner {
 public:
  ButterflyScreens() {
    auto& server = serverSocket();
    server.on(MessageType::YCDY_INFO, [](auto& message) { models::copyYCInfo->initInfo(message); });
    server.on(MessageType::YCDY_CARD, [](auto& message) { models::copyYCInfo->initCard(message); });
    server.on(MessageType::YCDY_MON_TIME, [](auto& message) { models::copyYCInfo->initMonTime(message); });
    // The prize is not kept in the record. It reaches the card window only while that window is
    // listening.
    server.on(MessageType::YCDY_CARD_AWARD, [](auto& prize) { bus().dispatch(GlobalEventType::yichui_cardAward, prize.goods); });
    server.on(MessageType::YCDY_AWARD, [] {});  // nothing to do: the next YCDY_INFO contains the claimed tier
    bus().addEventListener(GlobalEventType::yichui_card, &ButterflyScreens::showCards, this);
    bus().addEventListener(GlobalEventType::yichui_info, &ButterflyScreens::offerTier, this);
    copyPanels().add<CopyYiChuiFollowPanel>(CopyId::YICHUI);
  }

 private:
  void showCards() { cards_.reopen(); }

  // Offers the rewards of the reached tiers one after the other, even when the butterfly hunt is over.
  void offerTier() {
    // Opens at most one tier for each report, because an open reached_ stops the rest of the loop.
    // Once a claimed tier appears in awardList, a later report moves on to the next reached one.
    auto& hunt = *models::copyYCInfo;
    for (auto& tier : allTemplates::yichuiTemplate->getTemplates())
      if (!reached_ && !hunt.awardList.contains(tier.id) && tier.isReachedBy(hunt.monsterList)) reached_.open(tier);
  }

  PanelSlot<YiChuiReward3View> cards_;
  PanelSlot<YiChuiReward2View> reached_{onStack({.dimmed = false})};
};
}  // namespace

// Call this once for a game, since each call registers the message handlers.
void installEventCopies(Game& game) {
  addQuiz();
  addTreasureDig(game);
  game.install<CampWarScreens>();
  game.install<ButterflyScreens>();
}
