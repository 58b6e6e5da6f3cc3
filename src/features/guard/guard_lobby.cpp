/*
 * Routes the server's messages about guard teams to the room and the matchmaking pop-up, and opens
 * the room for a player whose invitation was accepted. Handlers check room_ first, because a
 * message can arrive while no room is open. An invitation goes from the question, through the
 * player's answer with the same seat number, to the server's reply, which both sides handle in
 * onInvitationAnswer().
 */
#include "features/guard/guard_lobby.h"

#include "core/global_manager.h"
#include "core/markup.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/static/copies/copy_id.h"
#include "data/static/goods/color_type.h"
#include "hud/stand_still.h"
#include "protocol/guard.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/ui_panel_container.h"

// Returns nullptr for a code that has no tip. onInvitationResult() checks for that;
// onInvitationAnswer() passes only two codes that do have one.
static const char* invitationTipKey(int result) {
  switch (result) {
    case GuardRoomResult::done: return Word::invitationSent;
    case GuardRoomResult::away: return Word::friendOffline;
    case GuardRoomResult::inTeam: return Word::friendHasTeam;
    case GuardRoomResult::seatTaken: return Word::seatTaken;
    case GuardRoomResult::noEntryLeft: return "SHMessageHandler.text4";
    case GuardRoomResult::inCopy: return Word::friendInDungeon;
    case GuardRoomResult::roomGone: return "SHMessageHandler.text2";
    case GuardRoomResult::roomFull: return "SHMessageHandler.text3";
    default: return nullptr;
  }
}

GuardLobby::GuardLobby() {
  auto& server = serverSocket();
  server.on(MessageType::SH_CREATE_TEAM, [] {});  // nothing to do: the list of seats follows
  server.on(MessageType::SH_TEAM_INFO, [this](auto& team) {
    if (room_) room_->updatePlayerInfo(team.members);
  });
  server.on(MessageType::SH_KICK_TEAM, [this](auto& kicked) {
    if (room_) room_->kickMenber(kicked.seat);
  });
  server.on(MessageType::SH_QUIT_TEAM, [this](auto& gone) { onSeatLeft(gone.seat); });
  server.on(MessageType::SH_INVITE, [this](auto& answer) { onInvitationResult(answer); });
  server.on(MessageType::SH_INVITE_REQUEST, [this](auto& invitation) { onInvitation(invitation); });
  server.on(MessageType::SH_INVITE_REPLY, [this](auto& answer) { onInvitationAnswer(answer); });
}

void GuardLobby::startMatching() {
  standStill();
  matching_.open();
  SceneMessageSender::sendTeamMatch(CopyId::DEFENED);
}

// The guard page calls this when it is disposed, so the room and the matchmaking pop-up don't stay
// behind without it. Each part does nothing harmful to call twice: the pop-up is cancelled only
// while it is open.
void GuardLobby::close() {
  room_.close();
  if (matching_) matching_->cancel();
}

void GuardLobby::onSeatLeft(int seat) {
  if (!room_) return;
  // When an ordinary member leaves, only that seat is cleared. When the captain leaves, the whole
  // room closes and the player is told why.
  if (seat != TeamSeats::CAPTAIN) return room_->seats().quitTeam(seat);
  room_.close();
  notice().showTip(texts(Word::leaderLeftTeam));
}

void GuardLobby::onInvitationResult(const SeatResult& answer) {
  if (auto* key = invitationTipKey(answer.code)) notice().showTip(texts(key));
  // The seat is reset on every code except done, even on one that has no tip. After done it keeps
  // its invited state until the friend's answer arrives.
  if (room_ && answer.code != GuardRoomResult::done) room_->seats().resetInviteStatus(answer.seat);
}

void GuardLobby::onInvitation(const SeatInvitation& invitation) {
  auto answerWith = [&](SeatAnswer::Answer answer) {
    // The returned function copies the invitation and the answer. It runs only when the player
    // taps, and by then the message passed by reference may no longer exist.
    return [invitation, answer] { SceneMessageSender::sendSHInviteRequest(invitation.inviterId, answer, invitation.seat); };
  };
  // The question is text with markup, so the name is escaped; otherwise special characters in it
  // could change how the text is formatted.
  auto question = texts("ChaosMessageHandler.text13", ColorType::ITEMCOLOR2_STR, escapeMarkup(invitation.name));
  TeamSeats::askToJoin(question, answerWith(SeatAnswer::accept), answerWith(SeatAnswer::refuse));
}

// Handles the answer to an invitation. The server sends it to both the invited friend and the captain.
void GuardLobby::onInvitationAnswer(const SeatResult& answer) {
  switch (answer.code) {
    case GuardRoomResult::done:
      // An open room marks the side that invited, which only needs a fresh list of seats. Without
      // a room this is the invited friend, who goes through the steps below.
      if (room_) return SceneMessageSender::sendGetSHTeamInfo();
      standStill();
      globalManager.uiPanelContainer->close();  // without a question, because the player has already accepted
      openPage(CopyPage::guard);
      // The room has to open last. If closing the windows above disposes a guard page, that page
      // calls close() on this lobby, which would shut a room opened any earlier.
      room_.open(SceneTryCopySHTeamPanel::join);
      return;
    case GuardRoomResult::refused:
      if (room_) room_->seats().resetInviteStatus(answer.seat);
      return notice().showTip(texts("SHMessageHandler.text1"));
    case GuardRoomResult::roomGone:
    case GuardRoomResult::roomFull: return notice().showTip(texts(invitationTipKey(answer.code)));
  }
}
