/*
 * Handles the server's clock, its refresh signal, its text messages and an echo used for testing.
 * Text messages are sorted by type into the chat, a tip, silence or the log.
 */
#include "core/events/global.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/system_date_info.h"
#include "data/static/people/channel_type.h"
#include "engine/base/log.h"
#include "net/messages.h"
#include "protocol/system.h"

static void showSystemMessage(SysMess& message) {
  // Every listed type returns from inside the switch, so the log line below is reached only by a
  // type without a case. A new type that gets no case is therefore logged and not shown to the
  // player.
  switch (message.type) {
    case SysMess::event: return models::chatItemList->appendChatItem(make<ChatItemInfo>(ChannelType::EVENT, message.text));
    case SysMess::notice: return models::chatItemList->appendChatItem(make<ChatItemInfo>(ChannelType::SYSTEM_NOTICE, message.text));
    case SysMess::tip:
    case SysMess::otherTip:
    case SysMess::furtherTip:
      serverSocket().endWaits();
      return notice().showTip(message.text);  // the message may be the answer to a paid request
    case SysMess::silent: return;
  }
  logLine(formatText("a system message of the unknown type %s, code %s: %s", message.type, message.code, message.text));
}

void registerSystemMessages() {
  auto& server = serverSocket();
  // The capture refers to the socket object itself, not to the local name, so it stays usable
  // after this function has returned.
  server.on(MessageType::SYS_DATE,
            [&server](auto& date) { models::systemDateInfo->syncSystemDate(date.seconds, server.wasRecentlySilent()); });
  server.on(MessageType::SYS_DAY_REFRESH, [] { bus().dispatch(GlobalEventType::global_systemHour); });
  server.on(MessageType::SYS_MESS, showSystemMessage);
  server.on(MessageType::test, [](auto& echo) { logLine("TestMessageHandler:" + echo.text); });
}
