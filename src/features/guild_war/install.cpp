/*
 * Connects the guild war to the game. Most server messages only go into one of two models,
 * copyBZInfo for the battle or bangZhanInfo for the ranking, from which the panels read. A call
 * for help and the final award open their windows directly.
 */
#include "features/guild_war/install.h"

#include "core/events/guild_war.h"
#include "core/game.h"
#include "core/global_manager.h"
#include "core/markup.h"
#include "core/texts.h"
#include "data/model/copies/copy_bz_info.h"
#include "data/model/people/bang_zhan_info.h"
#include "data/static/copies/copy_id.h"
#include "features/guild_war/follow_panel.h"
#include "features/guild_war/guild_rank_panel.h"
#include "features/guild_war/result_panel.h"
#include "hud/copies/copy_panels.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/panel_slot.h"

namespace {
// Two of the handlers capture this object, so it must exist for as long as the socket can call
// them.
class GuildWarScreens : public Owner {
 public:
  GuildWarScreens() {
    auto& server = serverSocket();
    server.on(MessageType::CLUB_WAR_INFO, [](auto& message) { models::copyBZInfo->initData(message); });
    server.on(MessageType::CLUB_WAR_CLUBS, [](auto& message) { models::copyBZInfo->initClubsInfo(message); });
    server.on(MessageType::CLUB_WAR_RANK, [](auto& message) { models::copyBZInfo->initRank(message); });
    server.on(MessageType::CLUB_WAR_PERSON_RANK, [](auto& page) { models::bangZhanInfo->updateInfo(page); });
    server.on(MessageType::CLUB_WAR_APPLICANT_NUM, [](auto& guilds) { models::bangZhanInfo->setApplicantNum(guilds.count); });
    server.on(MessageType::CLUB_WAR_MEMBERS, [this](auto& message) { showCall(message); });
    server.on(MessageType::CLUB_WAR_AWARD, [this](auto& award) {
      if (callQuestion_) callQuestion_->dispose();  // the war is over, so nobody needs help any more
      globalManager.uiClickContainer->addItem(*make<BangZhanResultPanel>(award));
    });
    copyPanels().add<BangZhanCopyFollowPanel>(CopyId::BANGZHAN);
  }

 private:
  void showCall(const GuildWarMembers& message) {
    // The name is escaped because the text is read as markup, and characters in the name could
    // otherwise act as tags. The lambda copies the call, since the message is only a reference and
    // the answer comes later.
    callQuestion_ = Alert::ask(*this, {.text = texts("BangZhanMessageHandler.text1", escapeMarkup(message.caller)),
                                       .timeoutSeconds = GuildWarMembers::ANSWER_SECONDS,
                                       .onOk = [call = message.call] { CommonMessageAdder::sendMember(call); }});
  }

  // Weak, because the question may have been answered or timed out before the award arrives.
  WeakRef<Alert> callQuestion_;
};
}  // namespace

void installGuildWar(Game& game) {
  game.install<GuildWarScreens>();
  game.install<PanelSlot<BangzhanRankPanel>>(GlobalEventType::scene_showBangzhanRankPanel);
}
