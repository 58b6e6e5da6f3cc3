/*
 * Decides which players on the map are drawn, and handles the local player's team invitations and
 * mount. New players go to a waiting list, from which a timer shows at most one at a time, and a
 * shown player may go back there to make room. For this, inWaiting and visibleCount_ have to
 * change together: the count covers exactly the players whose inWaiting is false, the local player
 * included.
 */
#include "world/objects/scene_player_list.h"

#include <ranges>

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
constexpr int FRAMES_PER_PLAYER = 20;
constexpr int MAX_INVITATIONS = 10;
}  // namespace

ScenePlayerList::ScenePlayerList() {
  ticks().callEvery(FRAMES_PER_PLAYER, &ScenePlayerList::showNextPlayer, this);
  bus().addEventListener(GlobalEventType::playerInfo_riderUpAndDown, &ScenePlayerList::onMountRequest, this);
  bus().addEventListener(GlobalEventType::quickIcon_teamInvite, &ScenePlayerList::teamQuickInvite, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_property, &ScenePlayerList::propertyUpdateHandler, this);
}

// Bypasses the waiting list and the limit. selfPlayer is set before the events go out, so that
// their listeners can already find the local player.
void ScenePlayerList::setSelf(Ref<SelfScenePlayerInfo> player) {
  selfPlayer = player;
  player->inWaiting = false;
  store(player);
  ++visibleCount_;
  show(player);
  dispatch(GlobalEventType::sceneInfo_selfInfo);
}

void ScenePlayerList::addPlayer(Ref<ScenePlayerInfo> player) { storeWaiting(player); }

void ScenePlayerList::removePlayer(int64_t id) {
  auto player = detach(id);
  if (!player) return;
  if (player == selfPlayer.get()) selfPlayer = nullptr;
  // A player who still waits was never counted, or was taken off the count when hidden.
  if (!player->inWaiting) --visibleCount_;
  player->dispose();
}

void ScenePlayerList::clear() {
  // Reset before the disposal, which dispatches events: their listeners then no longer find a
  // local player who is about to go.
  selfPlayer = nullptr;
  visibleCount_ = 0;
  disposeAll();
}

// The count includes the local player, hence the > sign: with a limit of 10, the map is full at
// 11, which is the local player and 10 others.
bool ScenePlayerList::isFull() const { return !isInCopy() && visibleCount_ > maxVisibleCount_; }

Ref<ScenePlayerInfo> ScenePlayerList::findHideablePlayer() const {
  for (auto& [id, player] : records()) {
    bool mustStay = player == selfPlayer.get() || player->getIsSelect();
    if (!player->inWaiting && !mustStay && !sceneInfo().rules.isInSight(*player)) return player;
  }
  return {};
}

// Fighters of an arena replay, who are never hidden, and the selected player come first. Then come players in sight, because the server
// also reports many who are out of sight.
void ScenePlayerList::showNextPlayer() {
  auto& rules = sceneInfo().rules;
  auto next = takeWaiting([&](auto& player) { return player.isVirsual || (player.getIsSelect() && rules.checkPlayerShow(player)); });
  Ref<ScenePlayerInfo> replaced;
  // Looks for a player to hide only if the map is full and nobody has priority. Fighters of a
  // replay and the selected player are shown even beyond the limit.
  if (!next && isFull()) replaced = findHideablePlayer();
  // On a full map, only a player in sight may take the place of a hidden one. Otherwise players
  // out of sight would keep replacing each other.
  if (!next && (replaced || !isFull()))
    next = takeWaiting([&](auto& player) { return rules.checkPlayerShow(player) && rules.isInSight(player); });
  if (!next && !isFull()) next = takeWaiting(rules.checkPlayerShow);
  // If nobody can be shown, this returns before the replaced player is touched, who therefore
  // stays visible.
  if (!next) return;
  if (replaced) {
    replaced->inWaiting = true;
    --visibleCount_;
    // The hidden player keeps its record and queues up again at the end, so it can return later.
    addToWaitList(replaced);
  }
  next->inWaiting = false;
  ++visibleCount_;
  show(next);
}

void ScenePlayerList::updateTotalShowCount() {
  constexpr int MAX_SHOWN = 10, MAX_SHOWN_AT_BOSS = 8;
  maxVisibleCount_ = MapTemplateList::isBossMap(globalData.currentMapId) ? MAX_SHOWN_AT_BOSS : MAX_SHOWN;
}

Ref<ScenePlayerInfo> ScenePlayerList::getPlayerByNick(int serverId, std::string_view nick) const {
  for (auto& [id, player] : records())
    if (player->getServerId() == serverId && player->figureInfo->nick == nick) return player;
  return {};
}

Ref<ScenePlayerInfo> ScenePlayerList::getNearlyCanattackPlayer(Point position) const {
  return findNearest(
      position, [&](const ScenePlayerInfo& player) { return &player != selfPlayer.get() && sceneInfo().rules.playerCanBeAttack(player); });
}

void ScenePlayerList::propertyUpdateHandler() {
  // The local player's hit points are read from selfInfo(), so a change there has to be passed on
  // to whoever listens to the figure.
  if (selfPlayer) selfPlayer->dispatch(GlobalEventType::sceneInfo_hpUpdate);
}

// Invites the nearest players, because friends stand close together in a crowd.
void ScenePlayerList::teamQuickInvite() {
  if (!selfPlayer) return;
  // The map sorts by distance, and a multimap also keeps players who are equally far away.
  std::multimap<float, Ref<ScenePlayerInfo>> playersByDistance;
  for (auto& [id, player] : records())
    if (player != selfPlayer.get()) playersByDistance.emplace(distance(selfPlayer->getPosition(), player->getPosition()), player);
  for (auto& [playerDistance, player] : playersByDistance | std::views::take(MAX_INVITATIONS))
    CommonMessageAdder::sendInviteTeam({player->getServerId(), player->getName(), true});
}

void ScenePlayerList::doRider(bool mounted, bool showTips) {
  if (!selfPlayer || selfPlayer->figureInfo->getIsHorse() == mounted) return;
  auto refuse = [&](const char* reasonKey) {
    if (showTips) notice().showTip(texts(reasonKey));
  };
  auto& look = *selfPlayer->figureInfo->characterInfo;
  // Only mounting has conditions. Dismounting is possible at any time, even in a fight.
  if (mounted) {
    if (selfPlayer->stateInfo.getIsFight()) return refuse("scene.riderTips1");
    if (CopyRules::has(globalData.currentCopyId, CopyRules::NoMountTip)) return;
    if (!CopyRules::canRider(globalData.currentCopyId)) return refuse("scene.riderTips2");
    if (look.isbuffChange) return refuse("scene.riderTips3");
  }
  // The look changes without waiting for the server. If the server then reports the same state,
  // setMounted() in the figure messages does not rebuild the look.
  selfPlayer->figureInfo->setIsHorse(mounted);
  look.updateStyleBin();
  SceneMessageSender::sendRiderUpDown(mounted);
}
