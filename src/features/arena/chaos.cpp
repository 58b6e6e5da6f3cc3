/*
 * Connects the 3v3 battle to the rest of the game: the lobby, the search window, the score board,
 * the result window and the red dot for awards. One handler object owns the slots of the lobby and
 * of the search window, and gives the lobby a reference to the second, so that either of them can
 * close a search. Messages about seats and ranking are passed on to an open lobby. Messages about
 * a running battle go to the shared model or straight to a window, whether or not the lobby is
 * open.
 */
#include "features/arena/chaos.h"

#include "core/events/arena.h"
#include "core/events/icons.h"
#include "core/events/scene.h"
#include "core/game.h"
#include "core/global_manager.h"
#include "core/markup.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/goods/color_type.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/base/find.h"
#include "features/arena/chaos_battle.h"
#include "features/arena/chaos_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/copies/copy_panels.h"
#include "hud/stand_still.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

namespace {

// Handles the server's messages about the 3v3 arena. Most have an effect only while the lobby window is open, because it holds the team.
class ChaosMessageHandler : public Owner {
 public:
  ChaosMessageHandler() {
    bus().addEventListener(GlobalEventType::scene_showChaosPanel, &ChaosMessageHandler::showLobby, this);
    handle(MessageType::SELF_INFO_3V3, &ChaosMessageHandler::selfInfo);
    handle(MessageType::QUIT_TEAM_3V3, &ChaosMessageHandler::quitTeam);
    handle(MessageType::KICK_MEMBER_3V3, &ChaosMessageHandler::onKick);
    handle(MessageType::INVITE_FRIEND_3V3, &ChaosMessageHandler::onInvitation);
    handle(MessageType::INVITE_REQUEST_3V3, &ChaosMessageHandler::onInvitationAnswer);
    handle(MessageType::INVITE_ERROR_3V3, &ChaosMessageHandler::onInvitationResult);
    handle(MessageType::BEGIN_MATCH_3V3, &ChaosMessageHandler::onSearchBegin);
    handle(MessageType::QUIT_MATCH_3V3, &ChaosMessageHandler::onSearchEnd);
    handle(MessageType::RANK_INFO_3V3, &ChaosMessageHandler::onRanking);
    handle(MessageType::RANK_AWARD_3V3, &ChaosMessageHandler::onAward);
  }

 private:
  template <class Record>
  void handle(ServerMessage<Record> type, void (ChaosMessageHandler::*handler)(const Record&)) {
    serverSocket().on(type, [this, handler](Record& message) { (this->*handler)(message); });
  }

  void showLobby() { lobby_.open(search_); }

  void selfInfo(const SelfInfo3V3& message) {
    if (lobby_) lobby_->updatePlayerInfo(message);
    // This runs with the lobby closed too, because the red dot depends on the count.
    setAwards(message.awardCount);
  }
  void onAward(const Result3V3& result) {
    if (result.code != Result3V3::done) return;
    notice().showTip(texts(Word::received));
    // The count drops to 0 at once, without waiting for new player info.
    setAwards(0);
  }
  // The count is stored before the event goes out, because the red dot listens for that event and
  // takes its number from the model. A negative count is stored as 0.
  static void setAwards(int count) {
    models::copyChaosInfo->awardCount = std::max(0, count);
    bus().dispatch(GlobalEventType::chaosShowPopIcon, count);
  }

  void quitTeam(const TeamSeat& quitter) {
    // Only the captain's departure closes the lobby. When another member leaves, just that seat is
    // cleared.
    if (quitter.seat != TeamSeats::CAPTAIN) {
      if (lobby_) lobby_->quitTeam(quitter.seat);
      return;
    }
    closeWindow();
    notice().showTip(texts(Word::leaderLeftTeam));
  }
  void onKick(const TeamSeat& cleared) {
    if (lobby_) lobby_->kickMenber(cleared.seat);
  }

  void onInvitation(const SeatInvitation& invitation) {
    // The answer comes long after this handler has returned, so the reply copies the inviter's id
    // and the seat instead of keeping a reference to the message.
    auto reply = [&](SeatAnswer::Answer answer) {
      return [id = invitation.inviterId, seat = invitation.seat, answer] { SceneMessageSender::sendInviteRequest3V3(id, answer, seat); };
    };
    // The name is text chosen by another player, so its markup is escaped before it is put into
    // the question.
    auto question = texts("ChaosMessageHandler.text12", ColorType::ITEMCOLOR2_STR, escapeMarkup(invitation.name));
    TeamSeats::askToJoin(question, reply(SeatAnswer::accept), reply(SeatAnswer::refuse));
  }
  void onInvitationAnswer(const SeatResult& message) {
    if (message.code == InviteRequest3V3::refused && lobby_) lobby_->resetInviteStatus(message.seat);
    if (message.code != InviteRequest3V3::joined) return;
    // An open lobby only needs fresh player info. Otherwise a new lobby is opened below, and its
    // constructor asks for that info itself.
    if (lobby_) return CommonMessageAdder::sendGetPlayerInfo3V3();
    standStill();
    bus().dispatch(GlobalEventType::scene_closeOtherPanel);  // an NPC dialogue would cover the lobby
    closeWindow();                                           // without asking, because the player has already accepted
    openPage(PanelTab::chaos);
  }
  void onInvitationResult(const SeatResult& message) {
    constexpr const char* TIP_KEYS[] = {Word::invitationSent, "ChaosMessageHandler.text3", Word::friendHasTeam,
                                        Word::friendOffline,  "ChaosMessageHandler.text6", Word::friendInDungeon,
                                        Word::seatTaken,      "ChaosMessageHandler.text9"};  // by InviteError3V3
    // The table follows the order of the codes, and findNth counts from 1. The code "sent" gives
    // position 1, and the code two above it gives position 3, friendHasTeam. A code outside the
    // table shows no tip.
    if (auto* tipKey = findNth(TIP_KEYS, message.code - InviteError3V3::sent + 1)) notice().showTip(texts(*tipKey));
    // With any code but "sent" no invitation is waiting, so the seat is released.
    if (message.code != InviteError3V3::sent && lobby_) lobby_->resetInviteStatus(message.seat);
  }

  void onSearchBegin(const Result3V3& result) {
    // The lobby has to count each answer, failures included, so this call comes before any check
    // of the code. A member who sent no request has nothing pending, so the answer counts as
    // current and opens the search window for that member too.
    bool isCurrent = lobby_ && lobby_->onSearchAnswer();
    if (result.code == Result3V3::done && isCurrent) search_.open(makeChaosSearch());
    // If the event is closed or no tries are left, the search window closes even when the answer
    // belongs to an earlier request.
    if (result.code != Result3V3::closed && result.code != Result3V3::noTries) return;
    notice().showTip(texts(result.code == Result3V3::closed ? Word::eventNotRunning : "ChaosMessageHandler.text11"));
    search_.close();
  }
  void onSearchEnd(const Result3V3& result) {
    // If the player has cancelled and started again, the answer to the old cancellation is not
    // current, and the window of the new search stays open.
    bool isCurrent = lobby_ && lobby_->onSearchAnswer();
    if (result.code == Result3V3::done && isCurrent) search_.close();
  }
  void onRanking(const RankInfo3V3& page) {
    if (lobby_) lobby_->updateRank(page);
  }

  // Declared before lobby_, and so destroyed after it, because the lobby's panel holds a reference
  // to this slot.
  PanelSlot<MatchingPanel> search_;
  PanelSlot<ChaosPanel> lobby_{inTab(PanelTab::chaos)};
};

void registerChaosBattle() {
  auto& server = serverSocket();
  server.on(MessageType::WAR_INFO_3V3, [](auto& message) { models::copyChaosInfo->setInfo(message); });
  server.on(MessageType::RESULT_INFO_3V3, [](auto& result) { globalManager.uiClickContainer->addItem(*make<ChaosResultPanel>(result)); });
  server.on(MessageType::REPORT_3V3, [] { Alert::tell(texts("ChaosMessageHandler.text14", ColorType::FALSE_COLOR_STR), 20); });
}

}  // namespace

void addChaos(Game& game) {
  game.install<ChaosMessageHandler>();
  models::copyInfo->add(CopyId::CHAOS, *models::copyChaosInfo);
  copyPanels().add<ChaosFollowPanel>(CopyId::CHAOS);
  registerChaosBattle();
  playerInfoTester()
      .add({.type = PopType::arena, .part = Dot::chaosBattle, .count = [] { return models::copyChaosInfo->awardCount; }})
      .on(bus(), GlobalEventType::chaosShowPopIcon);
  // Without this request, the award count would stay 0 until the player opened the lobby.
  playerInfoTester().at(Moment::longAfterLogin, CommonMessageAdder::sendGetPlayerInfo3V3, NewModuleLevelConfig::chaosLevel);
}
