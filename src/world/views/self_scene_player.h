#pragma once
#include <optional>

#include "world/views/scene_player.h"
#include "world/views/sprite_fly_behavior.h"

// The local player. This view also handles the joystick and walking through gates, and selects or deselects the target.
class SelfScenePlayer : public ScenePlayer {
 public:
  explicit SelfScenePlayer(SelfScenePlayerInfo& info);
  SelfScenePlayerInfo& getObjInfo() const override { return static_cast<SelfScenePlayerInfo&>(ScenePlayer::getObjInfo()); }
  bool checkShow() const override { return SceneAttackableRole::checkShow(); }
  bool responseMouse() const override { return false; }  // touches go to the ground behind the player
  void follow() override;

 protected:
  bool showName() const override { return true; }
  void lookHandler() override;
  void updateState() override;

 private:
  void levelUpdateHandler() { event_ |= LEVEL; }
  void taskAcceptHandler() { event_ |= ACCEPTED; }
  void taskSubmitHandler() { event_ |= SUBMITTED; }
  void celebrate();
  void walkByPad();
  bool goTowards(Point way, float ahead);
  bool slideAlong(Point way, float ahead);
  void pickUpByTheWay();
  void floatSprite();
  void takeGate();
  void watchTarget();

  enum : int { LEVEL = 1, ACCEPTED = 2, SUBMITTED = 4 };
  int event_ = 0;  // flags of the events since the last frame
  SpriteFlyBehavior spriteFly_{SPRITE};
  int frameCount_ = 0;
  int untilStep_ = 0;              // frames until the joystick is read again
  Point padWay_;                   // direction of the joystick; small changes are ignored
  Point leg_;                      // the last straight piece walked with the joystick, as a vector from its start to its end
  std::optional<float> turnedAt_;  // position along padWay_, in pixels, at which the player last turned round
  bool fought_ = false, dead_ = false;
  // No gate was near at the latest check. A player who has arrived through a gate can use it only after moving away from it.
  bool farFromGates_ = false;
  bool chasedHere_ = false;  // auto-fight has led the player near a gate
  bool inGate_ = false;      // the player is in the middle of a gate
};
