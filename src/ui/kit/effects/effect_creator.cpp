#include "ui/kit/effects/effect_creator.h"

#include "core/events/goods.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/ticks.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/world/effect_template.h"
#include "engine/app/app.h"
#include "ui/kit/effects/base_effect.h"
#include "ui/kit/effects/get_item_effect.h"
#include "ui/kit/effects/sp_effects.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int PAUSE = 10;             // frames between the animations of two gained items
constexpr size_t LONGEST_QUEUE = 30;  // further items are not shown, but the player finds them in the bag

Ref<Effect> make_(const EffectTemplateInfo& info, Effect::AtEnd atEnd, Point from, Point to) {
  switch (info.type) {
    case EffectTemplateInfo::animation: return make<BaseEffect>(info, atEnd);
    case EffectTemplateInfo::bullet: return make<BulletSpEffect>(info, atEnd, from, to);
    case EffectTemplateInfo::line: return make<LineSpEffect>(info, atEnd, from, to);
    case EffectTemplateInfo::range: return make<RangeSpEffect>(info, atEnd, from);
  }
  return {};
}
}  // namespace

EffectCreator::EffectCreator() {
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsGain, &EffectCreator::gained, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &EffectCreator::forget, this);
}

Ref<Effect> EffectCreator::create(int id, Effect::AtEnd atEnd, Point from, Point to) {
  auto* info = allTemplates::effectTemplateList->getTemplate(id);
  auto effect = info ? make_(*info, atEnd, from, to) : nullptr;
  if (effect) effect->scale(info->scale);
  return effect;
}

Ref<Effect> EffectCreator::setEffect(int id, Point from, Point to, Node* parent) {
  auto effect = create(id, Effect::AtEnd::Dispose, from, to);
  if (!effect) return {};
  if (effect->info().type == EffectTemplateInfo::animation) effect->move(to.x, to.y - (app().windowSize().h - GlobalData::UI_HEIGHT));
  (parent ? *parent : *layers().effectContainer).add(*effect);
  effect->play();
  return effect;
}

void EffectCreator::gained(Ref<GoodsInfo> goods) { showGetItemEffect(goods->getTemplateId()); }

void EffectCreator::showGetItemEffect(int templateId) {
  if (readyList_.size() == LONGEST_QUEUE) return;
  readyList_.push_back(templateId);
  ticks().addTick(&EffectCreator::tick, this);
}

void EffectCreator::forget() {
  readyList_.clear();
  ticks().removeTick(&EffectCreator::tick, this);
}

void EffectCreator::tick() {
  if (++time_ < PAUSE) return;
  time_ = 0;
  layers().tipContainer->add(*make<GetItemEffect>(readyList_.front()));
  readyList_.pop_front();
  if (readyList_.empty()) ticks().removeTick(&EffectCreator::tick, this);
}
