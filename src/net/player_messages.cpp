/*
 * Stores what the server reports about the player's own character in the player and skill models.
 * Simple values go straight to one model call. Awakening, titles and VIP data need more steps,
 * because they compare the news with the state held so far or open and close panels.
 */
#include "core/events/player.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/static/hero/title_template.h"
#include "engine/services/socket.h"
#include "net/messages.h"
#include "protocol/fight.h"
#include "protocol/hero.h"
#include "protocol/outfits.h"
#include "protocol/system.h"
#include "ui/kit/windows/ui_panel_container.h"

using namespace GlobalEventType;

static void updateAwakening(WakeupInfo& message) {
  if (message.hasJustAwakened) {
    // Open panels are closed and isWakeUp is sent before the new state is stored.
    globalManager.uiPanelContainer->close();
    bus().dispatch(isWakeUp);
  }
  selfInfo().updateWakeUpState(message.state);
}

static void updateTitles(PlayerTitleInfo& message) {
  auto& list = selfInfo().titleInfo;
  for (auto& title : message.titles) {
    if (auto owned = list.getTitle(title.id)) {
      // A title that is already owned only gets its new end time and opens no panel.
      owned->time = title.endTime;
    } else {
      auto gained = make<TitleInfo>(title.id, title.endTime);
      list.addTitle(gained);
      auto* row = gained->getTemplate();
      // While firstUpdateTitle is set no panel opens, so the first list does not announce each
      // title in it. Titles without a row or of the type text are stored without a panel too.
      if (!globalData.firstUpdateTitle && row && row->resouceType != TitleTemplateInfo::text)
        modules().open(scene_showTitleItemPanel, title.id);
    }
    // If no title in the message is worn, the current title and gm stay as they were; if several
    // are, the last one counts.
    if (!title.worn) continue;
    list.setCurrentTitleId(title.id);
    selfInfo().gm = title.id == TitleTemplateInfo::GAME_MASTER;
  }
  globalData.firstUpdateTitle = false;
}

static void updateVipPrivileges(VipInfoRecord& message) {
  auto& vip = selfInfo().vipInfo;
  // Must run before apply, which brings in the new count. After a request, a drop from 3 to 2
  // shows the tip, and clearing the flag keeps the next drop from showing it again.
  if (vip.hasRequestedFreeRevival && message.reliveCount < vip.reliveCount) {
    vip.hasRequestedFreeRevival = false;
    notice().showTip(texts("SceneRelivePanel.text1"));
  }
  vip.apply(message);
}

void registerPlayerMessages() {
  auto& server = serverSocket();
  server.on(MessageType::UPDATE_SELF_EXP, [](auto& message) { selfInfo().updateExp(message.exp); });
  server.on(MessageType::UPDATE_USER_INFO, [](auto& values) { selfInfo().apply(values); });
  server.on(MessageType::UPDATE_PLAYER_HONOUR, [](auto& honour) { selfInfo().updateHonour(honour.value); });
  server.on(MessageType::QINMIDU_CHANGE, [](auto& closeness) { selfInfo().updateQinmidu(closeness.value); });
  server.on(MessageType::CHARM_CHANGE, [](auto& charm) { selfInfo().updateCharm(charm.value); });
  server.on(MessageType::RENQI_CHANGE, [](auto& popularity) { selfInfo().updateRenqi(popularity.value); });
  server.on(MessageType::CAREER_UPDATE, [](auto& message) { selfInfo().setCareer(message.career); });
  server.on(MessageType::WAKEUP_INFO, updateAwakening);
  server.on(MessageType::WELCOME_AWARD, [](auto& message) { globalData.welcomeState = message.state; });
  server.on(MessageType::VIP_INFO, updateVipPrivileges);

  server.on(MessageType::PLAYER_TITLE_INFO, updateTitles);
  server.on(MessageType::PLAYER_CHOOSE_TITLE, [](auto& title) { selfInfo().titleInfo.setCurrentTitleId(title.id); });
  server.on(MessageType::PLAYER_TITLE_DELETE, [](auto& message) {
    for (int id : message.ids) selfInfo().titleInfo.removeTitle(id);
  });

  server.on(MessageType::SKILL_INIT, [](auto& skills) { models::skillList->apply(skills); });
  server.on(MessageType::SKILL_PLAN_INIT, [](auto& plans) { models::skillList->apply(plans); });
}
