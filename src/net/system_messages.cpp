#include "net/system_messages.h"

#include "core/events/global.h"
#include "core/events/welfare.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/game_setting.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/system_date_info.h"
#include "data/model/welfare/pay_item_list.h"
#include "data/static/people/channel_type.h"
#include "engine/base/log.h"
#include "protocol/chat.h"
#include "protocol/system.h"
#include "protocol/welfare.h"

using namespace GlobalEventType;

static void showSystemMessage(SysMess& message) {
  switch (message.type) {
    case SysMess::event: return models::chatItemList->appendChatItem(make<ChatItemInfo>(ChannelType::EVENT, message.text));
    case SysMess::notice: return models::chatItemList->appendChatItem(make<ChatItemInfo>(ChannelType::SYSTEM_NOTICE, message.text));
    case SysMess::tip:
    case 10:
    case 11: serverSocket().endWaits(); return notice().showTip(message.text);  // the message may be the answer to a paid request
    case 6: return;
  }
  logLine(formatText("a system message of the unknown type %s, code %s: %s", message.type, message.code, message.text));
}

// A server may also send back the player's own chat lines. They are ignored, because they were shown when the player sent them.
static void showChat(Chat& message) {
  if (isSelf(message.userId)) return;
  auto speaker = make<BasePlayerInfo>();
  speaker->serverId = message.serverId;
  speaker->vipLevel = message.vipLevel;
  speaker->gm = message.gm;
  speaker->nick = message.nick;
  speaker->userId = message.userId;
  speaker->sex = message.sex;
  auto line = make<ChatItemInfo>(message.channel, message.message);
  line->playerInfo = speaker;
  line->currentServerId = message.currentServerId;
  line->toUserId = message.toUserId;
  line->uniteJobId = message.guildJob;
  line->stamp();
  models::chatItemList->appendChatItem(line);
}

static void showGiftCodeResult(ActiveCode& code) {
  constexpr const char* TEXTS[] = {"ActiveCodeMessageHandler.text1", "ActiveCodeMessageHandler.text2", "ActiveCodeMessageHandler.text3",
                                   "ActiveCodeMessageHandler.text2", "ActiveCodeMessageHandler.text5"};
  if (static_cast<size_t>(code.result) < std::size(TEXTS)) notice().showTip(texts(TEXTS[code.result]));
  else logLine(formatText("a gift code had the unknown result %s", code.result));
  if (code.result == 0) bus().dispatch(giftCode_taken);
}

void registerSystemMessages() {
  auto& server = serverSocket();
  server.on<SysDate>(MessageType::SYS_DATE,
                     [&server](auto& date) { models::systemDateInfo->syncSystemDate(date.seconds, server.wasRecentlySilent()); });
  server.onBytes(MessageType::SYS_DAY_REFRESH, [](auto&) { bus().dispatch(global_systemHour); });
  server.on<SysMess>(MessageType::SYS_MESS, showSystemMessage);
  server.on<Chat>(MessageType::CHAT, showChat);
  server.on<TestEcho>(MessageType::test, [](auto& echo) { logLine("TestMessageHandler:" + echo.text); });
  server.on<ActiveCode>(MessageType::ACTIVE_CODE, showGiftCodeResult);
  server.on<PayInfo>(MessageType::PAY_INFO, [](auto& paid) { models::payItemList->apply(paid); });
  server.on<PayPre>(MessageType::PAY_PRE, [](auto& first) { bus().dispatch(global_paypreUpdate, first.offered); });
  server.on<TeamChangeSetting>(MessageType::TEAM_CHANGE_SETTING, [](auto& team) { models::gameSetting->tempRequest = team.invitations; });
}
