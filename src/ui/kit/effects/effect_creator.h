#pragma once
// Creates effects by their id in the effect table. For an unknown id the result is nullptr, so check it before use.
//
//   globalManager.effectCreator->setEffect(skill.attackEffect, from, to);  // on the map, plays immediately
//   if (auto glow = globalManager.effectCreator->create(id)) { icon.add(*glow); glow->move(80, -80); glow->play(); }
#include <deque>

#include "ui/kit/effects/effect.h"

class GoodsInfo;

class EffectCreator : public Owner {
 public:
  EffectCreator();

  // `from` and `to` are points of the scene. Projectiles and effects along a line go from one to the other.
  Ref<Effect> create(int id, Effect::AtEnd atEnd = Effect::AtEnd::Dispose, Point from = {}, Point to = {});
  Ref<Effect> setEffect(int id, Point from, Point to, Node* parent = nullptr);  // plays immediately; without a parent, in the effect layer

  // Shows an item that flies to the top left corner. Several items follow one another. The ids 1 and 2 stand for experience. Items that
  // the player gains are shown automatically.
  void showGetItemEffect(int templateId);

 private:
  void onGoodsGained(Ref<GoodsInfo> goods);
  void clearQueue();
  void showNextItem();
  std::deque<int> waitingItemIds_;
};
