/*
 * Decides whether a player may gather an object and which tip explains a refusal. canCollect
 * checks the level, then clientFlag, then the rules for the stone, and the first obstacle
 * determines the answer.
 */
#include "world/objects/scene_collect_info.h"

#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/copies/copy_bz_info.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/people/guild_war_rules.h"
#include "world/objects/scene_player_info.h"

SceneCollectInfo::SceneCollectInfo(int64_t id, const CollectTemplateInfo& row) : SceneObjInfo(SceneObjType::collect), template_(row) {
  setObjId(id);
  characterInfo->picture = row.picPath;
}

// In the guild war, a guild may take the stone only if a guard monster is on its side and it does not have the stone already.
const char* SceneCollectInfo::findStoneRefusal(const ScenePlayerInfo& player) const {
  // nullptr means no objection, so other objects, and the stone outside copies with this rule,
  // pass here.
  if (template_.templateId != GuildWarRules::STONE_COLLECT_ID) return nullptr;
  if (!CopyRules::has(globalData.currentCopyId, CopyRules::GuildsOwnMonsters)) return nullptr;
  if (models::copyBZInfo->selfMonsterId == 0) return "scene.collectTips4";
  return models::copyBZInfo->stoneClubId == player.figureInfo->uniteId ? "scene.collectTips5" : nullptr;
}

bool SceneCollectInfo::canCollect(const ScenePlayerInfo& player, bool showTips) const {
  // Both limits are included: with levels 10 to 20, a player of level 20 may gather and one of
  // level 21 may not.
  if (int level = player.getLevel(); level < template_.minLevel || level > template_.maxLevel) {
    if (showTips) notice().showTip(texts("scene.collectTips3", template_.minLevel));
    return false;
  }
  // clientFlag comes first, so an object that was just gathered is refused without looking at the
  // stone rules.
  const char* reasonKey = clientFlag ? "scene.collectTips2" : findStoneRefusal(player);
  if (reasonKey && showTips) notice().showTip(texts(reasonKey));
  return !reasonKey;
}
