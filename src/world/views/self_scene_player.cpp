#include "world/views/self_scene_player.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/events/task.h"
#include "core/global_manager.h"
#include "core/sounds.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/world/effect_template.h"
#include "engine/scene/action.h"
#include "ui/kit/effects/effect_creator.h"
#include "world/map/a_star.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

using namespace GlobalEventType;

namespace {
constexpr int FRAMES_PER_STEP = 7, FRAMES_PER_LOOK = 15, FRAMES_TO_STRIKE = 2;

// Distances in pixels at which a target is given up. LOST_CHOSEN is for monsters and players that were not selected automatically.
constexpr float LOST = 300, LOST_CHOSEN = 1500;

float dot(Point a, Point b) { return a.x * b.x + a.y * b.y; }
bool turnsRound(Point leg, Point from) { return dot(leg, from) < -0.5f * distance(leg, {}) * distance(from, {}); }
}  // namespace

SelfScenePlayer::SelfScenePlayer(SelfScenePlayerInfo& info) : ScenePlayer(info) {
  selfInfo().addEventListener(playerInfo_level, &SelfScenePlayer::levelUpdateHandler, this);
  bus().addEventListener(playerInfo_taskAccept, &SelfScenePlayer::taskAcceptHandler, this);
  bus().addEventListener(playerInfo_taskSubmit, &SelfScenePlayer::taskSubmitHandler, this);
}

void SelfScenePlayer::follow() {
  if (hasFallen()) sceneInfo().scenePlayerList.doRider(false);
  ScenePlayer::follow();
  selfInfo().scenePos = getScenePos();
  if (event_) celebrate();
  walkByPad();
  floatSprite();
  if (++frameCount_ % FRAMES_PER_STEP == 0) pickUpByTheWay();
  if (frameCount_ % FRAMES_PER_LOOK == 0) {
    takeGate();
    watchTarget();
  }
}

void SelfScenePlayer::floatSprite() {
  auto* sprite = getSpriteEffect();
  if (!sprite) return;
  spriteFly_.tick();
  sprite->move(spriteFly_.place().x, spriteFly_.place().y);
  if (int depth = spriteFly_.isBehind() ? GROUND : ABOVE; sprite->z() != depth) sprite->z(depth);
}

void SelfScenePlayer::pickUpByTheWay() {
  constexpr float WITHIN = 50;
  if (!CopyRules::autoDropWhenWalk(globalData.currentCopyId)) return;
  Point place = getObjInfo().getPosition();
  auto drop = sceneInfo().sceneDropList.getNearlyCanPickItem(place);
  if (drop && distance(drop->getPosition(), place) < WITHIN) globalManager.sceneModule->walkTester.doDrop(*drop);
}

void SelfScenePlayer::celebrate() {
  auto play = [this](int effectId) {
    auto effect = globalManager.effectCreator->create(effectId);
    if (!effect) return;
    add(*effect);
    effect->move(0, 0);
    effect->play();
  };
  int event = std::exchange(event_, 0);
  if (event & LEVEL) {
    sounds::playSound(sounds::UPLEVEL);
    play(EffectTemplateList::upgrade);
  }
  if (event & ACCEPTED) play(EffectTemplateList::acceptTask);
  if (event & SUBMITTED) play(EffectTemplateList::submitTask);
}

// Walks towards a point some distance ahead, and chooses the next point before reaching it. When the joystick is released, the player still
// walks to the point that was chosen last, because the server expects that.
void SelfScenePlayer::walkByPad() {
  constexpr float ONE_WAY = 0.2f;  // radians; smaller changes are only the thumb trembling
  Point way = globalData.padWay;
  if (distance(way, padWay_) > ONE_WAY) padWay_ = way, leg_ = {}, turnedAt_ = {};
  auto& walk = globalManager.sceneModule->walkTester;
  auto& info = getObjInfo();
  untilStep_ = std::max(untilStep_ - 1, -FRAMES_TO_STRIKE);
  int due = info.stateInfo.getAttack() ? -FRAMES_TO_STRIKE : 0;  // lets an attack tapped with the other thumb strike first
  if (untilStep_ > due || way == Point{} || !walk.canWalk()) return;
  untilStep_ = FRAMES_PER_STEP;
  globalManager.sceneModule->attackTester.steerAway();
  float ahead = info.speed * GlobalData::speedOffset;
  if (goTowards(way, ahead) || slideAlong(way, ahead)) info.setCollectId(-1);
}

bool SelfScenePlayer::goTowards(Point way, float ahead) {
  Point place = getObjInfo().getPosition();
  auto target = globalManager.astar->getAroundIndex2(place + way * ahead, place, 1, 3);
  if (!target || dot(*target - place, way) <= 0) return false;  // for example at a shore, where the player would run to and fro
  auto& path = globalManager.astar->findNearPath(place, *target);
  if (path.size() < 2) return false;  // for example behind a wall
  // The path may lead around a tree but not back, otherwise the player would tremble there. Only the short step to the middle of the
  // player's own cell may lead back.
  bool inOwnCell = path.size() > 2 && distance(path[1], place) < GlobalData::GRID_SIZE * 0.7f;
  Point first = path[inOwnCell ? 2 : 1] - place;
  if (turnsRound(first, way)) return false;
  if (turnsRound(first, leg_)) {  // the player may turn round to get past a tree, but must have advanced since the previous turn
    float far = dot(place, padWay_);
    if (turnedAt_ && far < *turnedAt_ + GlobalData::GRID_SIZE) return false;
    turnedAt_ = far;
  }
  leg_ = first;
  globalManager.sceneModule->walkTester.take({path[0], path[1]});  // only one straight line; the next step continues around the obstacle
  return true;
}

// Slides along an obstacle if the joystick points at it diagonally.
bool SelfScenePlayer::slideAlong(Point way, float ahead) {
  constexpr float ASLANT = 0.35f;
  if (std::min(std::abs(way.x), std::abs(way.y)) < ASLANT) return false;
  Point place = getObjInfo().getPosition();
  for (Point side : {Point{way.x, 0}, Point{0, way.y}}) {
    if (turnsRound(side, leg_)) continue;
    for (float far = ahead; far > GlobalData::GRID_SIZE / 2; far /= 2) {
      Point end = place + side * (far / distance(side, {}));
      if (!sceneInfo().sceneMapList.canWalk(end) || !globalManager.astar->isClear(place, end)) continue;
      leg_ = side;
      globalManager.sceneModule->walkTester.take({place, end});
      return true;
    }
  }
  return false;
}

void SelfScenePlayer::takeGate() {
  constexpr float MIDDLE = 60;
  auto gate = sceneInfo().sceneGateList.getNearlyGate(getScenePos());
  bool comes = std::exchange(farFromGates_, !gate) && gate;
  // Outside of dungeons, auto-fight alone must not leave the map.
  bool chases = getObjInfo().stateInfo.getAfk() && globalData.currentCopyId <= 0;
  chasedHere_ = gate && (chases || chasedHere_);
  bool inMiddle = gate && distance(gate->getPosition(), getScenePos()) < MIDDLE;
  // After auto-fight has led the player near a gate, the player goes through it only by stepping into its middle.
  bool enters = !std::exchange(inGate_, inMiddle) && inMiddle && chasedHere_;
  if ((!comes && !enters) || chases) return;
  chasedHere_ = false;
  globalManager.sceneModule->walkTester.takeGate(static_cast<int>(gate->getObjId()));
}

// While the player stands still and is not in auto-fight: drops a target that is too far away, and selects the nearest enemy.
void SelfScenePlayer::watchTarget() {
  auto& info = getObjInfo();
  if (info.isWalking || info.stateInfo.getAfk()) return;
  if (auto target = sceneInfo().getCurrentSelectObjInfo()) {
    bool fighter = target->getObjType() == SceneObjType::monster || target->getObjType() == SceneObjType::player;
    float lost = fighter && !sceneInfo().autoChangeSelect ? LOST_CHOSEN : LOST;
    if (distance(target->getPosition(), getScenePos()) > lost) sceneInfo().setCurrentSelectObjInfo({});
  }
  if (!CopyRules::walkCompleteSelectPlayer(globalData.currentCopyId)) return;
  if (sceneInfo().getCurrentSelectObjInfo() && !sceneInfo().autoChangeSelect) return;
  sceneInfo().setCurrentSelectObjInfo(sceneInfo().getNearlySelectable(getScenePos(), {.players = true, .monsters = true}));
  if (info.stateInfo.getAttack()) globalManager.sceneModule->attackTester.stopAFK();
}

void SelfScenePlayer::lookHandler() {
  ScenePlayer::lookHandler();
  // A player transformed into a monster cannot ride.
  if (getObjInfo().figureInfo->characterInfo->isbuffChange) sceneInfo().scenePlayerList.doRider(false);
}

void SelfScenePlayer::updateState() {
  ScenePlayer::updateState();
  auto& state = getObjInfo().stateInfo;
  bool wasDead = std::exchange(dead_, state.getIsDead());
  if (dead_ && !wasDead) {
    bus().dispatch(scene_stopAfk);
    globalManager.sceneModule->walkTester.stopMoving();
    selfInfo().errand = {};
  }
  if (dead_) return;
  if (wasDead) {
    farFromGates_ = chasedHere_ = false;  // otherwise a player who revives beside a gate would go through it immediately
    // An action chosen on the death screen, such as opening a page, waits in selfInfo().errand. If the player revives on another map, it
    // runs when that map is ready, otherwise after a second.
    run(sequence(delay(1), call([] {
                   if (selfInfo().errand.mapId == 0) globalManager.sceneModule->walkTester.goOn();
                 })));
  }
  bool fought = std::exchange(fought_, state.getIsFight());
  if (fought && !fought_) bus().dispatch(playerInfo_riderUpAndDown, true);  // mounts again after the fight
}
