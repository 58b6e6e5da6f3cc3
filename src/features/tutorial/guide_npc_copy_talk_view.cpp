#include "features/tutorial/guide_npc_copy_talk_view.h"

#include <algorithm>

#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/sounds.h"
#include "core/split.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/table/columns.h"
#include "data/static/world/direct_type.h"
#include "features/tutorial/pieces.h"
#include "ui/kit/shared/companion_figure.h"
#include "ui/kit/windows/container_manager.h"
#include "world/objects/scene_info.h"

constexpr float WIDEST = 200;  // of a speech bubble, in points; leaves room beside the hero for the enemy's bubble

// Turns `who` towards `other`, unless `who` is walking.
static void turnTo(SceneWalkableInfo& who, const SceneObjInfo& other) {
  if (!who.isWalking) who.updateDir(DirectType::getDir(who.getPosition(), other.getPosition()));
}

GuideNpcCopyTalkView::GuideNpcCopyTalkView() {
  constexpr float LOWER_BAR = 130, UPPER_BAR = 74;
  name("guideNpcCopyTalk");
  touchable(true);
  auto [width, height] = size();
  for (Rect place : {Rect{0, 0, width, LOWER_BAR}, Rect{0, height - UPPER_BAR, width, UPPER_BAR}}) {
    auto bar = make<Layout>();
    bar->fill(Colour::hex(0));
    bar->position(place.x, place.y);
    bar->size(place.w, place.h);
    add(*bar);
  }
  auto jumpBtn = make<Button>();
  jumpBtn->name("jumpBtn");
  jumpBtn->frame("btn/ui_jumpBtn.png");
  jumpBtn->text(texts("GuideNpcTalkView.skip"));
  jumpBtn->position(width - 94, 60);
  jumpBtn->onTap([this] {
    sounds::playSound(sounds::BTN);
    finish();
  });
  add(*jumpBtn);
  bus().addEventListener(GlobalEventType::scene_closeOtherPanel, &GuideNpcCopyTalkView::finish, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &GuideNpcCopyTalkView::dispose, this);
}

void GuideNpcCopyTalkView::start(std::string_view script) {
  for (auto& entry : splitString(script, "|")) infoList_.push_back(splitStringToInt(entry, ","));
  layers().updateArenaVisible(false);
  layers().tipContainer->add(*this);
  bus().dispatch(GlobalEventType::trigger_stopMoving);
  ticks().addTick(&GuideNpcCopyTalkView::tick, this);
  nextPanel();
}

void GuideNpcCopyTalkView::showAward(int giftKind) {
  constexpr std::array CAPTIONS = {"GuideNpcCopyTalkView.text2", "GuideNpcCopyTalkView.text1", "GuideNpcCopyTalkView.text3",
                                   "GuideNpcCopyTalkView.text4", "GuideNpcCopyTalkView.text5"};
  if (award_) award_->dispose();
  int kind = GiftKind::companionOf(giftKind);
  if (kind == 0) return;
  auto award = make<Node>();
  auto figure = make<CompanionFigure>(kind, 1, selfInfo().career);
  figure->scale(0.7f);
  figure->position(140, 110);
  award->add(*figure);
  auto caption = makeCaption(texts(CAPTIONS[static_cast<size_t>(giftKind - 1)]), 32);
  caption->position(440, 65);
  award->add(*caption);
  add(*award, 1);
  award_ = award;
}

void GuideNpcCopyTalkView::dispose() {
  if (!disposed() && parent()) layers().updateArenaVisible(true);
  Layer::dispose();
}

void GuideNpcCopyTalkView::nextPanel() {
  if (next_ == infoList_.size()) return finish();
  auto& entry = infoList_[next_++];
  ticksLeft_ = numberAt(entry, 4);
  if (int64_t direction = numberAt(entry, 3); direction >= 1 && direction <= 4) side_ = {direction % 2 == 1, direction > 2};
  if (bubble_) bubble_->dispose();
  auto bubble = make<SpeechBubble>(descriptions(std::to_string(numberAt(entry, 0))), side_, WIDEST);
  Point place{static_cast<float>(numberAt(entry, 1)), static_cast<float>(numberAt(entry, 2))};
  atSpeaker_ = place == Point{};
  bubble->position(atSpeaker_ ? Point{size().w / 2, size().h / 2} : place);
  add(*bubble);
  bubble_ = *bubble;
  followSpeaker();
}

// Speech bubbles that open to the left belong to the hero, and those that open to the right to the nearest enemy.
void GuideNpcCopyTalkView::followSpeaker() {
  constexpr Point MOUTH{52, 100};  // distance from the feet, so that the bubble does not cover the name
  auto hero = selfOnMap();
  auto foe = hero ? sceneInfo().sceneMonsterList.getCanAttackMonsterNearPoint(hero->getPosition()) : nullptr;
  if (foe) {
    turnTo(*hero, *foe);
    for (auto& [id, monster] : sceneInfo().sceneMonsterList.getMonsters()) turnTo(*monster, *hero);
  }
  if (!atSpeaker_ || !hero || !bubble_ || (side_.right && !foe)) return;
  Point feet = side_.right ? foe->getPosition() : hero->getPosition();
  bubble_->position(layers().sceneObjContainer->toWindow({feet.x + (side_.right ? MOUTH.x : -MOUTH.x), size().h - feet.y + MOUTH.y}));
  Rect place = bubble_->drawnBounds();
  bubble_->x(bubble_->x() - std::max(0.f, place.right() - size().w) - std::min(0.f, place.x));  // keeps the whole bubble within the window
}

void GuideNpcCopyTalkView::tick() {
  if (ticksLeft_ <= 1) return nextPanel();
  --ticksLeft_;
  followSpeaker();
}

void GuideNpcCopyTalkView::finish() {
  dispose();
  bus().dispatch(GlobalEventType::trigger_hangUp, true);
}
