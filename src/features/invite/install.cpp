/*
 * Sets up the invite feature: the event that opens its panel and the handlers for two server
 * messages. Data about the player's code is passed on as playerInfo_inviteCode, which the panel
 * and its reward items listen to. The answer to an entered code only leads to a tip.
 */
#include "features/invite/install.h"

#include "core/events/invite.h"
#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "features/invite/invite_friends_panel.h"
#include "protocol/invite.h"
#include "ui/kit/windows/panel_slot.h"

namespace {
// A result without a case here shows no tip.
void onCodeUsed(InviteCodeUse& reply) {
  switch (reply.result) {
    case InviteCodeUse::taken: return notice().showTip(texts("InviteFriendsPanel.taken"));
    case InviteCodeUse::usedBefore: return notice().showTip(texts("InviteFriendsPanel.usedBefore"));
    case InviteCodeUse::unknown: return notice().showTip(texts("InviteFriendsPanel.unknown"));
  }
}
}  // namespace

void installInvite(Game& game) {
  game.install<PanelSlot<InviteFriendsPanel>>(GlobalEventType::scene_showInviteFriendsPanel);
  serverSocket().on(MessageType::INVITE_CODE_GET,
                    [](auto& inviteCode) { bus().dispatch(GlobalEventType::playerInfo_inviteCode, inviteCode); });
  serverSocket().on(MessageType::INVITE_CODE_USE, onCodeUsed);
}
