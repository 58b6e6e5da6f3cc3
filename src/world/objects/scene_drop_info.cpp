#include "world/objects/scene_drop_info.h"

#include "data/model/hero/self_player_info.h"
#include "data/static/goods/goods_template.h"

const GoodsTemplateInfo* SceneDropInfo::getTemplate() const { return allTemplates::goodsTemplateList->getTemplate(templateId); }

bool SceneDropInfo::canPick() const {
  return localPickEnable && (stateType != RESERVED || type == FOR_ALL || ownerId == models::selfPlayerInfo->userId);
}
