#include "features/invite/install.h"

#include "core/events/social.h"
#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "features/invite/invite_friends_panel.h"
#include "protocol/invite_codes.h"
#include "ui/kit/windows/panel_slot.h"

namespace {
void codeUsed(InviteCodeUse& reply) {
  switch (reply.result) {
    case InviteCodeUse::taken: return notice().tip(texts("InviteFriendsPanel.taken"));
    case InviteCodeUse::usedBefore: return notice().tip(texts("InviteFriendsPanel.usedBefore"));
    case InviteCodeUse::unknown: return notice().tip(texts("InviteFriendsPanel.unknown"));
  }
}
}  // namespace

void installInvite(Game& game) {
  game.keep<PanelSlot<InviteFriendsPanel>>(GlobalEventType::scene_showInviteFriendsPanel);
  serverSocket().on<InviteCodeGet>(MessageType::INVITE_CODE_GET, [](auto& own) {
    bus().dispatch(GlobalEventType::playerInfo_inviteCode, InviteCode{own.code, own.count, own.award, own.state});
  });
  serverSocket().on<InviteCodeUse>(MessageType::INVITE_CODE_USE, codeUsed);
}
