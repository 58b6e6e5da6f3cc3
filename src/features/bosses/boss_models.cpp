/*
 * Keeps the boss data that the server sends and announces each update. Every message handler here
 * writes its fields first and dispatches last, so a listener that reads the model sees the new
 * state. The damage handlers share one merge, which adds to what earlier messages left until the
 * list is cleared.
 */
#include "features/bosses/boss_models.h"

#include <algorithm>

#include "core/events/bosses.h"
#include "core/global_data.h"
#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/copies/world_boss_template.h"
#include "data/static/world/map_template.h"

Model<WorldBossList> models::worldBossList;
Model<SceneWorldBossInfo> models::sceneWorldBossInfo;
Model<CopyCrossBossInfo> models::copyCrossBossInfo;

static void mergeDamages(DamagesByPlayer& list, const std::vector<SceneBossHeartInfo>& damages) {
  // The newest record of a player replaces the older one; players whom the message leaves out keep
  // theirs.
  for (auto& damage : damages) list[damage.id] = damage;
}

void WorldBossList::init(BossUpdate message) {
  // One elite boss makes the whole message an elite list. A message without bosses, or with only
  // unknown ids, replaces bossList.
  bool areElite = std::ranges::any_of(message.bosses, [](auto& boss) {
    auto* row = allTemplates::worldBossTemplateList->getTemplate(boss.id);
    return row && row->isJingYin();
  });
  std::ranges::stable_sort(message.bosses, {}, &WorldBossInfo::id);
  (areElite ? jingyinList : bossList) = std::move(message.bosses);
  dispatch(GlobalEventType::sceneInfo_worldBossList);
}

void SceneWorldBossInfo::initWorldHeartList(const BossHartInfo& message) {
  // Both kinds of map share bossHp, so a message for the other kind must not overwrite it.
  if (!MapTemplateList::isWorldBossMap(globalData.currentMapId)) return;
  bossHp = message.bossHp;
  killerName = message.killerName;
  mergeDamages(worldHeartList, message.damages);
  dispatch(GlobalEventType::sceneInfo_worldBossKiller, BossMapKind::world);
}

void SceneWorldBossInfo::initJingyinHeart(const BossEliteHartInfo& message) {
  if (!MapTemplateList::isJingyinBossMap(globalData.currentMapId)) return;
  bossHp = message.bossHp;
  mergeDamages(jingYinHearList, message.damages);
  dispatch(GlobalEventType::sceneInfo_worldBossKiller, BossMapKind::elite);
}

void SceneWorldBossInfo::clearAllData() {
  worldHeartList.clear();
  jingYinHearList.clear();
  bossHp = 0;
  killerName.clear();
}

CopyCrossBossInfo::CopyCrossBossInfo() { models::copyInfo->add(CopyId::CROSSBOSS, *this); }

void CopyCrossBossInfo::crossBossAllInfo(const AllcrossbossHurtInfo& message) {
  for (auto& boss : message.bosses) allBossInfoList[boss.monsterId] = boss;
  dispatch(GlobalEventType::crossBoss_allBossInfo);
}

void CopyCrossBossInfo::crossBossInfo(const CrossbossHurtInfo& message) {
  // Emptied before the merge when the message replaces the list; otherwise it only updates the
  // players it names.
  if (message.change == CrossbossHurtInfo::replaces) hurtInfoList.clear();
  mergeDamages(hurtInfoList, message.damages);
  dispatch(GlobalEventType::crossBoss_hurtBossInfo);
}
