/*
 * Turns rows of the effect table into effect objects, and shows gained items one after another.
 * create() chooses the class by the type of the row and applies its scale; setEffect() also adds
 * the effect to a node and plays it. Items take a path of their own: their ids wait in
 * waitingItemIds_, and showNextItem() takes one per interval. Its tick is registered only while
 * ids are waiting.
 */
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
constexpr int ITEM_INTERVAL_FRAMES = 10;
// A full queue takes 300 frames to empty.
constexpr size_t MAX_QUEUED_ITEMS = 30;  // further items are not shown, but the player finds them in the bag

Ref<Effect> makeEffect(const EffectTemplateInfo& info, Effect::AtEnd atEnd, Point from, Point to) {
  switch (info.type) {
    case EffectTemplateInfo::animation: return make<BaseEffect>(info, atEnd);
    case EffectTemplateInfo::bullet: return make<BulletSpEffect>(info, atEnd, from, to);
    case EffectTemplateInfo::line: return make<LineSpEffect>(info, atEnd, from, to);
    case EffectTemplateInfo::range: return make<RangeSpEffect>(info, atEnd, from);
  }
  // A type without a case gives the same empty result as an unknown id, so callers need only one
  // check.
  return {};
}
}  // namespace

EffectCreator::EffectCreator() {
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsGain, &EffectCreator::onGoodsGained, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &EffectCreator::clearQueue, this);
}

Ref<Effect> EffectCreator::create(int id, Effect::AtEnd atEnd, Point from, Point to) {
  auto* info = allTemplates::effectTemplateList->getTemplate(id);
  auto effect = info ? makeEffect(*info, atEnd, from, to) : nullptr;
  if (effect) effect->scale(info->scale);
  return effect;
}

Ref<Effect> EffectCreator::setEffect(int id, Point from, Point to, Node* parent) {
  auto effect = create(id, Effect::AtEnd::Dispose, from, to);
  if (!effect) return {};
  // Only plain animations are placed here, because makeEffect() gives them no points. The other
  // types call move() in their constructors.
  if (effect->info().type == EffectTemplateInfo::animation) effect->move(to.x, to.y - (app().windowSize().h - GlobalData::UI_HEIGHT));
  (parent ? *parent : *layers().effectContainer).add(*effect);
  effect->play();
  return effect;
}

void EffectCreator::onGoodsGained(Ref<GoodsInfo> goods) { showGetItemEffect(goods->getTemplateId()); }

void EffectCreator::showGetItemEffect(int templateId) {
  if (waitingItemIds_.size() == MAX_QUEUED_ITEMS) return;
  // Has to come before push_back(): only the first id in an empty queue may register the tick, and
  // afterwards the queue is no longer empty.
  if (waitingItemIds_.empty()) ticks().callEvery(ITEM_INTERVAL_FRAMES, &EffectCreator::showNextItem, this);
  waitingItemIds_.push_back(templateId);
}

void EffectCreator::clearQueue() {
  waitingItemIds_.clear();
  // Without this, showNextItem() would call front() on the empty queue.
  ticks().removeTick(&EffectCreator::showNextItem, this);
}

void EffectCreator::showNextItem() {
  layers().tipContainer->add(*make<GetItemEffect>(waitingItemIds_.front()));
  waitingItemIds_.pop_front();
  if (waitingItemIds_.empty()) ticks().removeTick(&EffectCreator::showNextItem, this);
}
