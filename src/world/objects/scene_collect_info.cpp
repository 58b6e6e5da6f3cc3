#include "world/objects/scene_collect_info.h"

#include "core/notice.h"
#include "core/texts.h"
#include "world/objects/scene_player_info.h"

SceneCollectInfo::SceneCollectInfo(int64_t id, const CollectTemplateInfo& row) : SceneObjInfo(SceneObjType::collect), template_(row) {
  setObjId(id);
  characterInfo->picture = row.picPath;
}

bool SceneCollectInfo::canCollect(const ScenePlayerInfo& player, bool showTips) const {
  int level = player.getLevel();
  bool allowed = level >= template_.minLevel && level <= template_.maxLevel;
  if (allowed && !clientFlag) return true;
  if (showTips) notice().tip(allowed ? texts("scene.collectTips2") : texts("scene.collectTips3", template_.minLevel));
  return false;
}
