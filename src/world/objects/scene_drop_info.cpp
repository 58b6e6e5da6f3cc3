/*
 * Looks up the template row of an item on the ground and decides who may pick the item up.
 */
#include "world/objects/scene_drop_info.h"

#include "data/model/hero/self_player_info.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/find.h"

const GoodsTemplateInfo* SceneDropInfo::getTemplate() const { return allTemplates::goodsTemplateList->getTemplate(templateId); }

bool SceneDropInfo::canPick(std::span<const int64_t> members) const {
  if (!localPickEnable) return false;
  if (stateType != RESERVED || type == FOR_ALL) return true;
  // A non-empty list replaces the local player's id, so it must contain that id for the player's
  // own items to qualify.
  return members.empty() ? ownerId == selfInfo().userId : contains(members, ownerId);
}
