/*
 * Keeps a figure's buffs by template id and derives its states, visual effect and scale from them.
 * Adding or removing a buff changes only the list and announces that buff. The derived values stay
 * as they were until updateBuffState() computes them afresh.
 */
#include "data/model/hero/role_buff_info.h"

#include "core/events/player.h"
#include "data/static/world/buff_template.h"

using namespace GlobalEventType;
using enum BuffStateTemplateInfo::State;

const BuffTemplateInfo* BuffItemInfo::getTemplate() const { return allTemplates::buffTemplateList->getTemplate(templateId); }

// A buff with the same template id is replaced, so equal buffs do not add up.
void RoleBuffInfo::addBuff(Ref<BuffItemInfo> buff) {
  buffList_[buff->templateId] = buff;
  dispatch(playerInfo_addBuff, buff);
}

void RoleBuffInfo::removeBuff(int templateId) {
  // This reference keeps the buff alive after the erase, so that the event can still pass it on.
  auto buff = getBuff(templateId);
  if (!buff) return;
  buffList_.erase(templateId);
  dispatch(playerInfo_removeBuff, buff);
}

Ref<BuffItemInfo> RoleBuffInfo::getBuff(int templateId) const { return valueAt(buffList_, templateId); }

void RoleBuffInfo::updateBuffState() {
  states_ = 0;
  effect = 0;
  scale = 1;
  int best = -1;
  for (auto& [id, buff] : buffList_) {
    auto* row = buff->getTemplate();
    auto* state = row ? row->getBuffStateTemplate() : nullptr;
    if (!state) continue;
    for (int64_t number : state->states)
      if (number > 0 && number < 32) states_ |= 1u << number;
    // Such a buff has still added its states above. On equal priority the lower template id wins,
    // because the map runs in ascending order.
    if (state->priority <= best || state->effect == 0) continue;
    best = state->priority;
    if (state->type == BuffStateTemplateInfo::effectOnFigure) effect = state->effect;
    if (state->type == BuffStateTemplateInfo::scaleInPercent) scale = static_cast<float>(state->effect) / 100;
  }
  dispatch(playerInfo_updateBuff);
  if (isSelf) bus().dispatch(playerInfo_updateSelfBuff);
}

bool RoleBuffInfo::getCanMove() const { return !has(cannotMove); }
bool RoleBuffInfo::getCanDoAttack() const { return !has(cannotAttack); }
bool RoleBuffInfo::getCanUseItem() const { return !has(cannotUseItems); }
bool RoleBuffInfo::getCanUseSkill() const { return !has(cannotUseSkills); }
bool RoleBuffInfo::getIshide() const { return has(hidden); }
bool RoleBuffInfo::getIsFear() const { return has(feared); }
bool RoleBuffInfo::getIsWudi() const { return has(invincible); }
bool RoleBuffInfo::getIsAlpha() const { return has(translucent); }
