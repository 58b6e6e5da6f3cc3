/*
 * Turns each player notice from the server into a chat line, a caption and an effect, showing only
 * the parts that the writers have filled in on one shared NoticeLine.
 */
#include "net/notices/player_notices.h"

#include "core/events/scene.h"
#include "core/global_manager.h"
#include "data/model/people/chat_item_list.h"
#include "engine/base/log.h"
#include "engine/services/socket.h"
#include "net/notices/notice_line.h"
#include "ui/tips/tips_manager.h"

static void showNotice(const PlayerNotice& notice) {
  NoticeLine line(notice);
  for (auto writeTexts : {writeItemNotice, writeBattleNotice, writeCelebrationNotice}) writeTexts(notice, line);
  // Checked after all writers have run, since any of them may have met a missing row.
  if (line.hasUnknownRow) return logLine(formatText("the notice %s names something that no table has", notice.code));
  if (!line.message.empty()) models::chatItemList->appendChatItem(make<ChatItemInfo>(line.channel, line.message));
  if (!line.caption.empty()) globalManager.tipsManager->sceneWordTip.showText(line.caption);
  if (line.effect) bus().dispatch(GlobalEventType::scene_flyflower, line.effect);
}

void registerPlayerNotices() { serverSocket().on(MessageType::PLAYER_NOTICE, showNotice); }
