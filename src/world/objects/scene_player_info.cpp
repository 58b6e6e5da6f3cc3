/*
 * Works out how the local player sees another player, as enemy or not, and keeps the local
 * player's own state. Name colours of others follow from isEnemyOf, which compares them with the
 * player returned by selfOnMap(). The local player shares its figure data with
 * models::selfPlayerInfo, and its hit points are written to selfInfo() instead of being kept here.
 */
#include "world/objects/scene_player_info.h"

#include <cmath>
#include <utility>

#include "core/events/scene.h"
#include "core/global_data.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_rules.h"
#include "world/objects/scene_info.h"

using namespace GlobalEventType;

ScenePlayerInfo::ScenePlayerInfo(Ref<FigurePlayerInfo> figure) : SceneAttackableInfo(SceneObjType::player), figureInfo(std::move(figure)) {
  setObjId(figureInfo->userId);
}

Colour ScenePlayerInfo::getNameColor() const {
  auto self = selfOnMap();
  if (!self || isVirsual) return ColorType::COLORWHITE;
  return isEnemyOf(*self) ? ColorType::COLORRED : ColorType::COLORWHITE;
}

// The first rule that applies to the current dungeon decides, so the order of the checks matters.
// The PvP mode counts only if none of them applies.
bool ScenePlayerInfo::isEnemyOf(const ScenePlayerInfo& self) const {
  int copyId = globalData.currentCopyId;
  int64_t guildId = figureInfo->uniteId, ownGuildId = self.figureInfo->uniteId;
  if (CopyRules::has(copyId, CopyRules::OtherGuildsAreRed)) return ownGuildId != guildId;
  if (CopyRules::isWarState(copyId)) return self.warState != warState;
  if (CopyRules::has(copyId, CopyRules::OtherPlayersAreRed)) return self.getObjId() != getObjId();
  // Guild id 0 means no guild, so it never makes two players allies. With pvpMode 1, a player of
  // guild 0 is an enemy to a local player of guild 0, but one of guild 7 is no enemy to another of
  // guild 7.
  return figureInfo->pvpMode > 0 && (ownGuildId == 0 || ownGuildId != guildId);
}

int ScenePlayerInfo::getTitleId() const {
  auto& titles = figureInfo->titleInfo;
  return CopyRules::has(globalData.currentCopyId, CopyRules::TemporaryTitles) ? titles.getTempTitleId() : titles.getCurrentTitleId();
}

void ScenePlayerInfo::setCollectTemplateId(int id) {
  if (collectTemplateId_ == id) return;
  collectTemplateId_ = id;
  if (CopyRules::showOtherCollectState(globalData.currentCopyId)) dispatch(sceneInfo_otherCollect);
}

void ScenePlayerInfo::playerUpgrade(int level, int totalHp, int currentHp) {
  figureInfo->setLevel(level);
  setTotalHp(totalHp);
  setCurrentHp(currentHp);
  dispatch(sceneInfo_levelUp);
}

SelfScenePlayerInfo::SelfScenePlayerInfo() : ScenePlayerInfo(Ref<FigurePlayerInfo>(models::selfPlayerInfo)) {
  buffInfo.isSelf = true;
  globalData.selfStateInfo = &stateInfo;
}

void SelfScenePlayerInfo::dispose() {
  // Clears the pointer only if it is still this object's, because a newer local player may have
  // registered its own state already.
  if (globalData.selfStateInfo == &stateInfo) globalData.selfStateInfo = nullptr;
  ScenePlayerInfo::dispose();
}

Colour SelfScenePlayerInfo::getNameColor() const { return figureInfo->pvpMode > 0 ? ColorType::COLORRED : ColorType::COLORYELLOW; }

void SelfScenePlayerInfo::storeHp(int total, int current) {
  selfInfo().maxHP = total;
  selfInfo().currentHP = current;
}

void SelfScenePlayerInfo::setPath(std::vector<Point> path, std::function<void()> onComplete) {
  bus().dispatch(scene_pathChange, path);
  ScenePlayerInfo::setPath(std::move(path), std::move(onComplete));
}

void SelfScenePlayerInfo::setCollectId(int id) {
  // Stands before the early return, so that waiting also ends if the id stays the same.
  awaitedCollectTemplateId = 0;
  if (collectId_ == id) return;
  collectId_ = id;
  dispatch(sceneInfo_collect);
}

Point SelfScenePlayerInfo::findPointForeword(float distance) const {
  auto& maps = sceneInfo().sceneMapList;
  if (!maps.current()) return getPosition();
  Point direction{static_cast<float>(std::cos(currentAngle)), static_cast<float>(std::sin(currentAngle))};
  Point position = getPosition() + direction * distance;
  // Steps back one cell at a time until the point is walkable. If only the first of three cells
  // ahead is free, it takes two steps. The offset ends the loop even if no point is walkable.
  for (float offset = 0; offset <= distance && !maps.canWalk(position); offset += GlobalData::GRID_SIZE)
    position = position - direction * GlobalData::GRID_SIZE;
  return position;
}
