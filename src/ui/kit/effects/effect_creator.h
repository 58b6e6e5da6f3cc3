#pragma once
// Makes effects by their number in the effect table. None when the table has no such row, so ask before using one.
//
//   globalManager.effectCreator->setEffect(skill.attackEffect, from, to);       // on the map, plays at once
//   if (auto glow = globalManager.effectCreator->create(36)) { icon.add(*glow); glow->move(80, -80); glow->play(); }
#include <deque>

#include "ui/kit/effects/effect.h"

class GoodsInfo;

class EffectCreator : public Owner {  // globalManager.effectCreator
 public:
  EffectCreator();

  // Points of the scene: what flies or spreads goes from one to the other.
  Ref<Effect> create(int id, Effect::AtEnd atEnd = Effect::AtEnd::Dispose, Point from = {}, Point to = {});
  Ref<Effect> setEffect(int id, Point from, Point to, Node* parent = nullptr);  // no parent: the effect layer

  // Flies to the corner, one after the other; 1 or 2: experience. Items that the player wins fly by themselves.
  void showGetItemEffect(int templateId);

 private:
  void gained(Ref<GoodsInfo> goods);
  void forget();
  void tick();
  std::deque<int> readyList_;
  int time_ = 0;
};
