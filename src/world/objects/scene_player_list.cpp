#include "world/objects/scene_player_list.h"

#include "core/events/icons.h"
#include "core/events/player.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/world/map_template.h"
#include "protocol/team.h"
#include "protocol/world.h"
#include "world/objects/scene_info.h"

namespace {
constexpr int PLAYER_PAUSE = 20;  // frames between the appearance of two players
constexpr int MOST_INVITATIONS = 10;
}  // namespace

ScenePlayerList::ScenePlayerList() {
  ticks().addTick(&ScenePlayerList::tick, this);
  bus().addEventListener(GlobalEventType::playerInfo_riderUpAndDown, &ScenePlayerList::riderHandler, this);
  bus().addEventListener(GlobalEventType::quickIcon_teamInvite, &ScenePlayerList::teamQuickInvite, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_property, &ScenePlayerList::propertyUpdateHandler, this);
}

void ScenePlayerList::setSelf(Ref<SelfScenePlayerInfo> player) {
  selfPlayer = player;
  player->inWaiting = false;
  keep(player);
  ++showCount_;
  show(player);
  dispatch(GlobalEventType::sceneInfo_selfInfo);
}

void ScenePlayerList::addPlayer(Ref<ScenePlayerInfo> player) { keepWaiting(player); }

void ScenePlayerList::removePlayer(int64_t id) {
  auto player = take(id);
  if (!player) return;
  if (player == selfPlayer.get()) selfPlayer = nullptr;
  if (!player->inWaiting) --showCount_;
  player->dispose();
}

void ScenePlayerList::clear() {
  selfPlayer = nullptr;
  showCount_ = 0;
  disposeAll();
}

bool ScenePlayerList::full() const { return globalData.currentCopyId <= 0 && showCount_ > totalShowCount_; }

Ref<ScenePlayerInfo> ScenePlayerList::shownOutOfSight() const {
  for (auto& [id, player] : records())
    if (!player->inWaiting && player != selfPlayer.get() && !player->getIsSelect() && !sceneInfo().rules.isInSight(*player)) return player;
  return {};
}

// Shows one waiting player. Fighters of an arena replay, who are never hidden, and the selected player come first. Then come players
// in sight, because the server also reports many who are out of sight.
void ScenePlayerList::tick() {
  if (!isDue(PLAYER_PAUSE)) return;
  auto& rules = sceneInfo().rules;
  auto next = takeWaiting([&](auto& player) { return player.isVirsual || (player.getIsSelect() && rules.checkPlayerShow(player)); });
  auto unseen = !next && full() ? shownOutOfSight() : nullptr;
  if (!next && (unseen || !full()))
    next = takeWaiting([&](auto& player) { return rules.checkPlayerShow(player) && rules.isInSight(player); });
  if (!next && !full()) next = takeWaiting(rules.checkPlayerShow);
  if (!next) return;
  if (unseen) {
    unseen->inWaiting = true;
    --showCount_;
    wait(unseen);
  }
  next->inWaiting = false;
  ++showCount_;
  show(next);
}

void ScenePlayerList::updateTotalShowCount() {
  int map = globalData.currentMapId;
  totalShowCount_ = MapTemplateList::isWorldBossMap(map) || MapTemplateList::isJingyinBossMap(map) ? 8 : 10;
}

Ref<ScenePlayerInfo> ScenePlayerList::getPlayerByNick(int serverId, std::string_view nick) const {
  for (auto& [id, player] : records())
    if (player->getServerId() == serverId && player->figureInfo->nick == nick) return player;
  return {};
}

Ref<ScenePlayerInfo> ScenePlayerList::getNearlyCanattackPlayer(Point place) const {
  return nearest(place,
                 [&](const ScenePlayerInfo& player) { return &player != selfPlayer.get() && sceneInfo().rules.playerCanBeAttack(player); });
}

void ScenePlayerList::propertyUpdateHandler() {
  if (selfPlayer) selfPlayer->dispatch(GlobalEventType::sceneInfo_hpUpdate);
}

// Invites the nearest players, because friends stand close together in a crowd.
void ScenePlayerList::teamQuickInvite() {
  std::multimap<float, Ref<ScenePlayerInfo>> others;
  for (auto& [id, player] : records())
    if (player != selfPlayer.get() && selfPlayer) others.emplace(distance(selfPlayer->getPosition(), player->getPosition()), player);
  int left = MOST_INVITATIONS;
  for (auto& [away, player] : others)
    if (left-- > 0) CommonMessageAdder::sendInviteTeam({player->getServerId(), player->getName(), true});
}

void ScenePlayerList::doRider(bool up, bool showTips) {
  if (!selfPlayer || selfPlayer->figureInfo->getIsHorse() == up) return;
  auto refuse = [&](const char* why) {
    if (showTips) notice().tip(texts(why));
  };
  auto& look = *selfPlayer->figureInfo->characterInfo;
  if (up) {
    if (selfPlayer->stateInfo.getIsFight()) return refuse("scene.riderTips1");
    if (globalData.currentCopyId == CopyId::DATI) return;  // without a message: mounts are never allowed in the quiz
    if (!CopyRules::canRider(globalData.currentCopyId)) return refuse("scene.riderTips2");
    if (look.isbuffChange) return refuse("scene.riderTips3");
  }
  selfPlayer->figureInfo->setIsHorse(up);
  look.updateStyleBin();
  SceneMessageSender::sendRiderUpDown(up);
}
