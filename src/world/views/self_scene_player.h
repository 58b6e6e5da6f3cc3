#pragma once
#include <optional>

#include "world/views/scene_player.h"
#include "world/views/sprite_fly_behavior.h"

// The own player. Besides being seen it walks by the pad, through gates, and keeps an eye on its target.
class SelfScenePlayer : public ScenePlayer {
 public:
  explicit SelfScenePlayer(SelfScenePlayerInfo& info);
  SelfScenePlayerInfo& getObjInfo() const override { return static_cast<SelfScenePlayerInfo&>(ScenePlayer::getObjInfo()); }
  bool checkShow() const override { return SceneAttackableRole::checkShow(); }
  bool responseMouse() const override { return false; }  // the finger means the ground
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
  int event_ = 0;  // what has happened since the last frame, several times or once
  SpriteFlyBehavior spriteFly_{SPRITE};
  int frameCount_ = 0;
  int untilStep_ = 0;              // frames until the pad is asked again
  Point padWay_;                   // where it has pointed for a while
  Point leg_;                      // of that way, the last one
  std::optional<float> turnedAt_;  // how far along that way he last turned round
  bool fought_ = false, dead_ = false;
  bool farFromGates_ = false;  // who arrives at a gate stays until it has gone away and come back
  bool chasedHere_ = false;    // near a gate, by auto-fight
  bool inGate_ = false;        // in its middle
};
