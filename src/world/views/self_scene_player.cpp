#include "world/views/self_scene_player.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/events/tasks.h"
#include "core/global_manager.h"
#include "core/sounds.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/world/effect_template.h"
#include "data/static/world/map_template.h"
#include "engine/scene/action.h"
#include "ui/kit/effects/effect_on.h"
#include "world/map/a_star.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

using namespace GlobalEventType;

namespace {
constexpr int FRAMES_PER_JOYSTICK_STEP = 7, FRAMES_PER_SURROUNDINGS_CHECK = 15, ATTACK_DELAY_FRAMES = 2;

// Distances in pixels at which a target is given up. MAX_CHOSEN_TARGET_DISTANCE is for monsters and players that were not selected
// automatically.
constexpr float MAX_TARGET_DISTANCE = 300, MAX_CHOSEN_TARGET_DISTANCE = 1500;

float dot(Point a, Point b) { return a.x * b.x + a.y * b.y; }
bool isBackwards(Point a, Point b) { return dot(a, b) < -0.5f * distance(a, {}) * distance(b, {}); }
}  // namespace

SelfScenePlayer::SelfScenePlayer(SelfScenePlayerInfo& info) : ScenePlayer(info) {
  selfInfo().addEventListener(playerInfo_level, &SelfScenePlayer::levelUpdateHandler, this);
  bus().addEventListener(playerInfo_taskAccept, &SelfScenePlayer::taskAcceptHandler, this);
  bus().addEventListener(playerInfo_taskSubmit, &SelfScenePlayer::taskSubmitHandler, this);
}

void SelfScenePlayer::updateFrame() {
  if (isLyingDead()) sceneInfo().scenePlayerList.doRider(false);
  ScenePlayer::updateFrame();
  selfInfo().scenePos = getScenePos();
  if (pendingEvents_) playEventEffects();
  walkByJoystick();
  moveSprite();
  ++frameCount_;
  if (frameCount_ % FRAMES_PER_JOYSTICK_STEP == 0) pickUpNearbyDrop();
  if (frameCount_ % FRAMES_PER_SURROUNDINGS_CHECK == 0) {
    passNearbyGate();
    updateTarget();
  }
}

void SelfScenePlayer::moveSprite() {
  auto* sprite = getSpriteEffect();
  if (!sprite) return;
  spriteFly_.tick();
  sprite->move(spriteFly_.position().x, spriteFly_.position().y);
  if (int depth = spriteFly_.isBehind() ? GROUND : ABOVE; sprite->z() != depth) sprite->z(depth);
}

void SelfScenePlayer::pickUpNearbyDrop() {
  constexpr float PICK_UP_RANGE = 50;
  if (!CopyRules::autoDropWhenWalk(globalData.currentCopyId)) return;
  Point position = getObjInfo().getPosition();
  auto drop = sceneInfo().sceneDropList.getNearlyCanPickItem(position);
  if (drop && distance(drop->getPosition(), position) < PICK_UP_RANGE) globalManager.sceneModule->walkTester.doDrop(*drop);
}

void SelfScenePlayer::playEventEffects() {
  int events = std::exchange(pendingEvents_, 0);
  if (events & LEVEL_UP) {
    sounds::playSound(sounds::UPLEVEL);
    playEffectOn(*this, EffectTemplateList::upgrade);
  }
  if (events & TASK_ACCEPTED) playEffectOn(*this, EffectTemplateList::acceptTask);
  if (events & TASK_SUBMITTED) playEffectOn(*this, EffectTemplateList::submitTask);
}

// Walks towards a point some distance ahead, and chooses the next point before reaching it. When the joystick is released, the player still
// walks to the point that was chosen last, because the server expects that.
void SelfScenePlayer::walkByJoystick() {
  constexpr float LOOKAHEAD_FRAMES = 20;
  constexpr float MIN_DIRECTION_CHANGE = 0.2f;  // radians; smaller changes are only the thumb trembling
  Point direction = globalData.joystickDirection;
  if (distance(direction, joystickDirection_) > MIN_DIRECTION_CHANGE) {
    joystickDirection_ = direction;
    lastStretch_ = {};
    lastTurnAt_ = {};
  }
  auto& walk = globalManager.sceneModule->walkTester;
  auto& info = getObjInfo();
  framesUntilStep_ = std::max(framesUntilStep_ - 1, -ATTACK_DELAY_FRAMES);
  int earliestStep = info.stateInfo.getAttack() ? -ATTACK_DELAY_FRAMES : 0;  // lets an attack tapped with the other thumb strike first
  if (framesUntilStep_ > earliestStep || direction == Point{} || !walk.canWalk()) return;
  framesUntilStep_ = FRAMES_PER_JOYSTICK_STEP;
  globalManager.sceneModule->attackTester.onJoystickSteer();
  float lookahead = info.speed * LOOKAHEAD_FRAMES;
  if (walkTowards(direction, lookahead) || slideAlong(direction, lookahead)) info.setCollectId(-1);
}

bool SelfScenePlayer::walkTowards(Point direction, float lookahead) {
  Point position = getObjInfo().getPosition();
  auto target = globalManager.astar->getAroundIndex2(position + direction * lookahead, position, 1, 3);
  if (!target || dot(*target - position, direction) <= 0) return false;  // for example at a shore, where the player would run to and fro
  auto& path = globalManager.astar->findNearPath(position, *target);
  if (path.size() < 2) return false;  // for example behind a wall
  // The path may lead around a tree but not back, otherwise the player would tremble there. Only the short step to the middle of the
  // player's own cell may lead back.
  bool inOwnCell = path.size() > 2 && distance(path[1], position) < GlobalData::GRID_SIZE * 0.7f;
  Point first = path[inOwnCell ? 2 : 1] - position;
  if (isBackwards(first, direction)) return false;
  if (isBackwards(first, lastStretch_)) {  // the player may turn round to get past a tree, but must have advanced since the previous turn
    float progress = dot(position, joystickDirection_);
    if (lastTurnAt_ && progress < *lastTurnAt_ + GlobalData::GRID_SIZE) return false;
    lastTurnAt_ = progress;
  }
  lastStretch_ = first;
  globalManager.sceneModule->walkTester.walkAlong({path[0], path[1]});  // one straight line; the next step leads on around the obstacle
  return true;
}

// Slides along an obstacle if the joystick points at it diagonally.
bool SelfScenePlayer::slideAlong(Point direction, float lookahead) {
  constexpr float MIN_DIAGONAL_PART = 0.35f;
  if (std::min(std::abs(direction.x), std::abs(direction.y)) < MIN_DIAGONAL_PART) return false;
  Point position = getObjInfo().getPosition();
  for (Point side : {Point{direction.x, 0}, Point{0, direction.y}}) {
    if (isBackwards(side, lastStretch_)) continue;
    for (float stepLength = lookahead; stepLength > GlobalData::GRID_SIZE / 2; stepLength /= 2) {
      Point end = position + side * (stepLength / distance(side, {}));
      if (!sceneInfo().sceneMapList.canWalk(end) || !globalManager.astar->isLineFree(position, end)) continue;
      lastStretch_ = side;
      globalManager.sceneModule->walkTester.walkAlong({position, end});
      return true;
    }
  }
  return false;
}

void SelfScenePlayer::passNearbyGate() {
  auto gate = sceneInfo().sceneGateList.getNearlyGate(getScenePos());
  bool isLedByAutoFight = getObjInfo().stateInfo.getAfk() && !isInCopy();  // in dungeons, auto-fight may use the gates
  if (gateWatch_.update(gate.get(), getScenePos(), isLedByAutoFight))
    globalManager.sceneModule->walkTester.passGate(static_cast<int>(gate->getObjId()));
}

// While the player stands still and is not in auto-fight: drops a target that is too far away, and selects the nearest enemy.
void SelfScenePlayer::updateTarget() {
  auto& info = getObjInfo();
  if (info.isWalking || info.stateInfo.getAfk()) return;
  if (auto target = sceneInfo().getCurrentSelectObjInfo()) {
    bool isFighter = target->getObjType() == SceneObjType::monster || target->getObjType() == SceneObjType::player;
    bool isChosenEnemy = isFighter && !sceneInfo().autoChangeSelect;
    float maxDistance = isChosenEnemy ? MAX_CHOSEN_TARGET_DISTANCE : MAX_TARGET_DISTANCE;
    if (distance(target->getPosition(), getScenePos()) > maxDistance) sceneInfo().setCurrentSelectObjInfo({});
  }
  if (!CopyRules::walkCompleteSelectPlayer(globalData.currentCopyId)) return;
  if (sceneInfo().getCurrentSelectObjInfo() && !sceneInfo().autoChangeSelect) return;
  sceneInfo().setCurrentSelectObjInfo(sceneInfo().getNearlySelectable(getScenePos(), {.players = true, .monsters = true}));
  if (info.stateInfo.getAttack()) globalManager.sceneModule->attackTester.stopAFK();
}

void SelfScenePlayer::onLookChange() {
  ScenePlayer::onLookChange();
  // A player transformed into a monster cannot ride.
  if (getObjInfo().figureInfo->characterInfo->isbuffChange) sceneInfo().scenePlayerList.doRider(false);
}

void SelfScenePlayer::updateState() {
  ScenePlayer::updateState();
  auto& state = getObjInfo().stateInfo;
  bool wasDead = std::exchange(isDead_, state.getIsDead());
  if (isDead_ && !wasDead) {
    bus().dispatch(scene_stopAfk);
    globalManager.sceneModule->walkTester.stopMoving();
    selfInfo().errand = {};
  }
  if (isDead_) return;
  if (wasDead) {
    gateWatch_ = {};
    // An action chosen on the death screen, such as opening a page, waits in selfInfo().errand. If the player revives on another map, it
    // runs when that map is ready, otherwise after a second.
    run(sequence(delay(1), call([] {
                   if (selfInfo().errand.mapId == 0) globalManager.sceneModule->walkTester.continueErrand();
                 })));
  }
  bool wasFighting = std::exchange(isFighting_, state.getIsFight());
  if (wasFighting && !isFighting_) bus().dispatch(playerInfo_riderUpAndDown, true);  // mounts again after the fight
}
