#pragma once
#include "world/objects/scene_player_info.h"
#include "world/views/scene_attackable_role.h"

// A player, on foot, on a mount, or as the monster that a spell has made of it.
class ScenePlayer : public SceneAttackableRole {
 public:
  explicit ScenePlayer(ScenePlayerInfo& info);
  void init() override;
  void follow() override;
  ScenePlayerInfo& getObjInfo() const override { return static_cast<ScenePlayerInfo&>(SceneAttackableRole::getObjInfo()); }
  bool checkShow() const override;
  bool responseMouse() const override;
  void doMouseClick() override;
  Size getContentSize() const override { return {80, getNameHeight() - (rides_ ? 25 : 50)}; }  // up to a rider's hair
  Effect* getSpriteEffect() const { return sprite_.effect.get(); }                             // none: it has no sprite, or not here

 protected:
  Motions getMotions() const override;
  void lookHandler() override;
  void scaleValueUpdate(float scale) override;
  bool showShadow() const override;
  float getShadowSize() const override { return rides_ ? 1.5f : 1; }
  bool showName() const override;
  float getNameHeight() const override;
  std::vector<SceneNameLabel::Line> getNameLines() const override;
  std::string getCampIcon() const override { return campIcon(getObjInfo().warState); }
  std::string getSelectIcon() const override;
  static constexpr Point SPRITE{100, -120};  // where it floats

 private:
  CharacterInfo& look() const { return *getObjInfo().figureInfo->characterInfo; }
  void updateFazhenEffect();
  void updateBodyEffect();
  void otherCollectUpdateHandler();
  void leaveFootprint();

  Worn circle_, body_, sprite_;           // under the feet; of a dragon's soul; the small companion beside it
  WeakRef<Node> collectBar_;              // how far it has come with gathering
  float mountOffset_ = 0;                 // how far its mount lifts it
  int walkFrames_ = 0;                    // so far, in all its walks
  bool rides_ = false, changed_ = false;  // as it looks now; its record may already be ahead
};
