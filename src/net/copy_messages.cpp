/*
 * Carries the server's messages about dungeons into CopyInfo and announces results on the event
 * bus. Handlers wrapped by registerCurrentCopy() act on the current dungeon, while others look a
 * dungeon up by its id. The copy_result event comes from applyAward() or, for dungeons marked
 * ResultOnLeaving, from leaveCopy().
 */
#include "core/events/copies.h"
#include "core/events/tasks.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/copies/copy_rules.h"
#include "net/messages.h"

using namespace GlobalEventType;

static CopyInfo& copies() { return *models::copyInfo; }

static void enterCopy(EnterCopy& message) {
  auto& [copyId, count, missionId] = message.entry;
  auto refuse = [](const char* key) { notice().showTip(texts(key)); };
  // REFUSED itself brings a reason for the tip, while smaller ids are dropped silently.
  if (copyId == EnterCopy::REFUSED) return notice().showTip(texts("EnterCopyMessageHandler.text4", message.reason));
  if (copyId < EnterCopy::REFUSED) return;
  // For these two dungeons certain counts mean a refusal: CROSSBOSS with 1 or 2 only shows a tip,
  // but with 3 it is entered.
  if (copyId == CopyId::DATI && count == 1) return refuse("EnterCopyMessageHandler.text1");
  if (copyId == CopyId::CROSSBOSS && count == 1) return refuse("EnterCopyMessageHandler.text2");
  if (copyId == CopyId::CROSSBOSS && count == 2) return refuse("EnterCopyMessageHandler.text3");
  copies().enter(message.entry);
}

static void leaveCopy(QuitCopy& message) {
  auto& copy = copies().currentCopyInfo ? *copies().currentCopyInfo : copies().getCopyInfo(message.copyId);
  // An uncleared dungeon has a result only if it is marked ResultWithoutVictory. Even then the
  // event is sent only for dungeons marked ResultOnLeaving.
  bool hasResult = copy.cleared() || CopyRules::has(message.copyId, CopyRules::ResultWithoutVictory);
  if (hasResult && CopyRules::has(message.copyId, CopyRules::ResultOnLeaving)) bus().dispatch(copy_result, message.copyId);
  copies().quit(message.copyId);
}

static void applyAward(CopyDefencedaward& message) {
  auto& copy = copies().getCopyInfo(message.copyId);
  // Set before the early return below, so that the dungeon is over even if no result is announced
  // here.
  copy.over = true;
  if (message.copyId == CopyId::LIANYU) copy.dispatch(playerInfo_copyComplete, TowerResult{message.wave, message.copper, message.exp});
  // These dungeons open the result in another way, and the player would see two.
  if (CopyRules::has(message.copyId, CopyRules::FeatureShowsResult) || CopyRules::has(message.copyId, CopyRules::ResultOnLeaving)) return;
  // Stored before the event, so that listeners to copy_result can already read the award.
  copy.setAwardInfo(message);
  bus().dispatch(copy_result, message.copyId);
}

static void applySweep(CopySdEntrust& message) {
  std::vector<GoodsCount> goods;
  for (auto& entry : message.entries) goods.push_back(entry.goods);
  copies().applySweep(goods);
  // SceneTaskPanel listens to this event and updates its list after a short delay.
  bus().dispatch(playerInfo_taskSubmit);
}

static void updateMissionAwards(CopyMissionAwardList& message) {
  copies().getCopyInfo(message.copyId).setMission(message.openedChests, message.resetsLeft);
  if (message.copyId == CopyId::DEMON) bus().dispatch(playerInfo_taskSubmit);
}

static void updateDrops(CopyInfoBase& copy, CopyDropInfo& message) {
  if (CopyRules::has(copy.copyId, CopyRules::GainsInDropInfo)) copy.setItemList(message);
}

// Handles a message about the dungeon that the player has entered most recently; ignores it before the first one.
template <class Record>
static void registerCurrentCopy(ServerMessage<Record> type, std::type_identity_t<void (*)(CopyInfoBase&, Record&)> apply) {
  // The current dungeon is looked up for each message, not at registration, so one subscription
  // serves one dungeon after another.
  serverSocket().on(type, [apply](Record& message) {
    if (copies().currentCopyInfo) apply(*copies().currentCopyInfo, message);
  });
}

void registerCopyMessages() {
  auto& server = serverSocket();
  server.on(MessageType::ENTER_COPY, enterCopy);
  // Unlike ENTER_COPY, this entry is not checked for refusals.
  server.on(MessageType::COPY_ENTER_IN, [](auto& entry) { copies().enter(entry); });
  server.on(MessageType::QUIT_COPY, leaveCopy);
  server.on(MessageType::COPY_ENTER_COUNT, [](auto& message) { copies().initData(message); });
  server.on(MessageType::COPY_MAXMISSION, [](auto& missions) { copies().setMissions(missions); });
  server.on(MessageType::COPY_MISSION_RESET, [](auto& message) { copies().reset(message); });
  server.on(MessageType::COPY_MISSION_AWARD_LIST, updateMissionAwards);
  server.on(MessageType::COPY_DEFENCEDAWARD, applyAward);
  server.on(MessageType::COPY_KING_INFO, [](auto& kings) { copies().getCopyInfo(kings.copyId).setCopyKingInfo(kings); });
  server.on(MessageType::COPY_SD_INFO, [](auto& message) { copies().addSweepInfo(message); });
  server.on(MessageType::COPY_SD_START, [](auto& sweep) { copies().copyAddCount(sweep.copyId, sweep.count); });
  server.on(MessageType::COPY_SD_ENTRUST, applySweep);

  // These handlers must not capture anything, because registerCurrentCopy() takes a plain function
  // pointer. Generic lambdas work because Record is deduced from the message type alone.
  registerCurrentCopy(MessageType::COPY_MONSTER_COUNT,
                      [](auto& copy, auto& monsters) { copy.updateMonsterCount(monsters.left, monsters.total); });
  registerCurrentCopy(MessageType::COPY_TIME_INFO, [](auto& copy, auto& time) { copy.updateTimeInfo(time.left, time.total); });
  registerCurrentCopy(MessageType::COPY_TIMEUPDATE, [](auto& copy, auto& message) {
    copy.updateMonsterCount(message.leftMonster, message.totalMonster);
    copy.updateTimeInfo(message.leftTime, 0);
  });
  registerCurrentCopy(MessageType::COPY_MJ_INFO, [](auto& copy, auto& waves) { copy.updateBall(waves); });
  registerCurrentCopy(MessageType::COPY_DROP_INFO, updateDrops);
  // Brings no record, so it cannot use registerCurrentCopy() and repeats its check.
  server.on(MessageType::TRY_COPY_COMPLETE, [] {
    if (copies().currentCopyInfo) copies().currentCopyInfo->copyComplete();
  });
}
