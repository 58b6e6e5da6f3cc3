#pragma once
#include <optional>

#include "world/views/gate_watch.h"
#include "world/views/scene_player.h"
#include "world/views/sprite_fly_behavior.h"

// The local player. This view also handles the joystick and walking through gates, and selects or deselects the target.
class SelfScenePlayer : public ScenePlayer {
 public:
  explicit SelfScenePlayer(SelfScenePlayerInfo& info);
  SelfScenePlayerInfo& getObjInfo() const override { return static_cast<SelfScenePlayerInfo&>(ScenePlayer::getObjInfo()); }
  bool checkShow() const override { return SceneAttackableRole::checkShow(); }
  bool responseMouse() const override { return false; }  // touches go to the ground behind the player
  void updateFrame() override;

 protected:
  bool showName() const override { return true; }
  void onLookChange() override;
  void updateState() override;

 private:
  void levelUpdateHandler() { pendingEvents_ |= LEVEL_UP; }
  void taskAcceptHandler() { pendingEvents_ |= TASK_ACCEPTED; }
  void taskSubmitHandler() { pendingEvents_ |= TASK_SUBMITTED; }
  void playEventEffects();
  void walkByJoystick();
  bool walkTowards(Point direction, float lookahead);
  bool slideAlong(Point direction, float lookahead);
  void pickUpNearbyDrop();
  void moveSprite();
  void passNearbyGate();
  void updateTarget();

  enum : int { LEVEL_UP = 1, TASK_ACCEPTED = 2, TASK_SUBMITTED = 4 };
  int pendingEvents_ = 0;  // flags
  SpriteFlyBehavior spriteFly_{SPRITE_OFFSET};
  int frameCount_ = 0;
  int framesUntilStep_ = 0;          // until the joystick is read again
  Point joystickDirection_;          // without small changes
  Point lastStretch_;                // the last straight piece walked with the joystick, as a vector from its start to its end
  std::optional<float> lastTurnAt_;  // position along joystickDirection_, in pixels, at which the player last turned round
  bool isFighting_ = false, isDead_ = false;
  GateWatch gateWatch_;
};
