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
  int copy = globalData.currentCopyId;
  int64_t guild = figureInfo->uniteId, ownGuild = self->figureInfo->uniteId;
  bool enemy = copy == CopyId::BANGZHAN      ? ownGuild != guild
               : CopyRules::isWarState(copy) ? self->warState != warState
               : copy == CopyId::STARCRAFT   ? self->getObjId() != getObjId()
                                             : figureInfo->pvpMode > 0 && (ownGuild == 0 || ownGuild != guild);
  return enemy ? ColorType::COLORRED : ColorType::COLORWHITE;
}

int ScenePlayerInfo::getTitleId() const {
  auto& titles = figureInfo->titleInfo;
  return globalData.currentCopyId == CopyId::YUANGU ? titles.getTempTitleId() : titles.getCurrentTitleId();
}

void ScenePlayerInfo::setCollectTemplateId(int id) {
  if (std::exchange(collectTemplateId_, id) == id) return;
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
  awaitedCollect = 0;
  if (std::exchange(collectId_, id) != id) dispatch(sceneInfo_collect);
}

Point SelfScenePlayerInfo::findPointForeword(float distance) const {
  auto& maps = sceneInfo().sceneMapList;
  if (!maps.current()) return getPosition();
  Point ahead{static_cast<float>(std::cos(currentAngle)), static_cast<float>(std::sin(currentAngle))};
  Point place = getPosition() + ahead * distance;
  for (float back = 0; back <= distance && !maps.canWalk(place); back += GlobalData::GRID_SIZE)
    place = place - ahead * GlobalData::GRID_SIZE;
  return place;
}
