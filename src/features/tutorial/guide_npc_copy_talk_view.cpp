/*
 * Plays a timed dialogue over the arena. start() parses the script, hides the arena, stops the
 * hero and registers tick(), which counts the current bubble down, keeps it at its speaker and
 * calls nextPanel() when its time is up. After the last bubble, or on the skip button, finish()
 * records the talk as seen for this dungeon and passes on to startFight(), which closes the view
 * and starts auto-fight. A lost connection only closes the view.
 */
#include "features/tutorial/guide_npc_copy_talk_view.h"

#include <algorithm>

#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/sounds.h"
#include "core/split.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/static/table/columns.h"
#include "data/static/world/direct_type.h"
#include "features/tutorial/tutorial_parts.h"
#include "ui/kit/companions/companion_figure.h"
#include "ui/kit/windows/container_manager.h"
#include "world/objects/scene_info.h"

constexpr float MAX_BUBBLE_WIDTH = 200;  // leaves room beside the hero for the enemy's bubble

static void turnTowards(SceneWalkableInfo& character, const SceneObjInfo& target) {
  // Walking characters are left alone, so that they keep facing the way they go.
  if (!character.isWalking) character.updateDir(DirectType::getDir(character.getPosition(), target.getPosition()));
}

GuideNpcCopyTalkView::GuideNpcCopyTalkView() {
  constexpr float LOWER_BAR_HEIGHT = 130, UPPER_BAR_HEIGHT = 74;
  name("guideNpcCopyTalk");
  touchable(true);
  auto [width, height] = size();
  // Here y grows upwards from the bottom edge: in a window 640 high, the upper bar starts at 640 -
  // 74 = 566.
  for (Rect bounds : {Rect{0, 0, width, LOWER_BAR_HEIGHT}, Rect{0, height - UPPER_BAR_HEIGHT, width, UPPER_BAR_HEIGHT}}) {
    auto bar = make<Layout>();
    bar->fill(Colour::hex(0));
    bar->position(bounds.x, bounds.y);
    bar->size(bounds.w, bounds.h);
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
  // This event skips finish(), so the fight starts but the talk is not recorded as seen.
  bus().addEventListener(GlobalEventType::scene_closeOtherPanel, &GuideNpcCopyTalkView::startFight, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &GuideNpcCopyTalkView::dispose, this);
}

void GuideNpcCopyTalkView::start(std::string_view script) {
  for (auto& entry : splitString(script, "|")) {
    auto numbers = splitStringToInt(entry, ",");
    Point position{static_cast<float>(numberAt(numbers, 1)), static_cast<float>(numberAt(numbers, 2))};
    infoList_.push_back(
        {.textId = numberAt(numbers, 0), .position = position, .direction = numberAt(numbers, 3), .ticks = numberAt(numbers, 4)});
  }
  layers().updateArenaVisible(false);
  layers().tipContainer->add(*this);
  bus().dispatch(GlobalEventType::trigger_stopMoving);
  ticks().addTick(&GuideNpcCopyTalkView::tick, this);
  nextPanel();
}

void GuideNpcCopyTalkView::showAward(CompanionKind::Kind kind) {
  constexpr std::array CAPTION_KEYS = {"GuideNpcCopyTalkView.text1", "GuideNpcCopyTalkView.text2", "GuideNpcCopyTalkView.text3",
                                       "GuideNpcCopyTalkView.text4", "GuideNpcCopyTalkView.text5"};
  if (gift_) gift_->dispose();
  if (kind == CompanionKind::none) return;
  auto gift = make<Node>();
  auto figure = make<CompanionFigure>(kind, 1, selfInfo().career);
  figure->scale(0.7f);
  figure->position(140, 110);
  gift->add(*figure);
  // Kinds count from 1 and the keys from 0, so kind 3 takes CAPTION_KEYS[2]. There are keys for
  // kinds 1 to 5 only.
  auto caption = makeCaption(texts(CAPTION_KEYS[kind - 1]), 32);
  caption->position(440, 65);
  gift->add(*caption);
  add(*gift, 1);
  gift_ = gift;
}

void GuideNpcCopyTalkView::dispose() {
  // The arena was hidden only if start() has added the view to a parent, and only the first
  // disposal may show it again. The check has to come before the base class disposes of the view.
  if (!isDisposed() && parent()) layers().updateArenaVisible(true);
  Layer::dispose();
}

void GuideNpcCopyTalkView::nextPanel() {
  if (nextBubble_ == infoList_.size()) return finish();
  auto [textId, position, direction, ticks] = infoList_[nextBubble_];
  ++nextBubble_;
  ticksLeft_ = ticks;
  // 1 = below right, 2 = below left, 3 = above right, 4 = above left. Any other number keeps the
  // side of the bubble before; a first bubble then lies above right.
  if (direction >= 1 && direction <= 4) side_ = {.isRight = direction % 2 == 1, .isAbove = direction > 2};
  if (bubble_) bubble_->dispose();
  auto bubble = make<SpeechBubble>(descriptions(std::to_string(textId)), side_, MAX_BUBBLE_WIDTH);
  isAtSpeaker_ = position == Point{};
  // The middle of the window is a fallback: followSpeaker() moves the bubble away as soon as it
  // finds the speaker.
  bubble->position(isAtSpeaker_ ? Point{size().w / 2, size().h / 2} : position);
  add(*bubble);
  bubble_ = *bubble;
  followSpeaker();
}

// Speech bubbles that open to the left belong to the hero, and those that open to the right to the nearest enemy.
void GuideNpcCopyTalkView::followSpeaker() {
  constexpr Point MOUTH_OFFSET{52, 100};  // distance from the feet, so that the bubble does not cover the name
  auto hero = selfOnMap();
  auto foe = hero ? sceneInfo().sceneMonsterList.getCanAttackMonsterNearPoint(hero->getPosition()) : nullptr;
  // Runs before the return below, so the characters face each other even while a bubble has a
  // fixed position.
  if (foe) {
    turnTowards(*hero, *foe);
    for (auto& [id, monster] : sceneInfo().sceneMonsterList.getMonsters()) turnTowards(*monster, *hero);
  }
  bool isSpeakerThere = side_.isRight ? foe != nullptr : hero != nullptr;
  if (!isAtSpeaker_ || !bubble_ || !isSpeakerThere) return;
  Point feet = side_.isRight ? foe->getPosition() : hero->getPosition();
  bubble_->position(layers().sceneObjContainer->toWindow(
      {feet.x + (side_.isRight ? MOUTH_OFFSET.x : -MOUTH_OFFSET.x), size().h - feet.y + MOUTH_OFFSET.y}));
  Rect bounds = bubble_->drawnBounds();
  // In a window 960 wide, a bubble from 900 to 1000 gives 40 and moves left; one that begins at
  // -30 gives -30 and moves right.
  float beyondEdge = std::max(0.f, bounds.right() - size().w) + std::min(0.f, bounds.x);
  bubble_->x(bubble_->x() - beyondEdge);  // keeps the whole bubble within the window
}

void GuideNpcCopyTalkView::tick() {
  // A bubble with 3 ticks is counted down to 2, then to 1, and is replaced on the third tick. With
  // 0 or 1, it is replaced on the first.
  if (ticksLeft_ <= 1) return nextPanel();
  --ticksLeft_;
  followSpeaker();
}

void GuideNpcCopyTalkView::finish() {
  models::tutorialInfo->setCopyWithSeenTalk(globalData.currentCopyId);
  startFight();
}

void GuideNpcCopyTalkView::startFight() {
  dispose();
  bus().dispatch(GlobalEventType::trigger_hangUp, true);
}
