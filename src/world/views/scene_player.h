#pragma once
#include "world/objects/scene_player_info.h"
#include "world/views/scene_attackable_role.h"

// A player on foot, on a mount, or transformed into a monster by a spell.
class ScenePlayer : public SceneAttackableRole {
 public:
  explicit ScenePlayer(ScenePlayerInfo& info);
  void init() override;
  void updateFrame() override;
  ScenePlayerInfo& getObjInfo() const override { return static_cast<ScenePlayerInfo&>(SceneAttackableRole::getObjInfo()); }
  bool checkShow() const override;
  bool responseMouse() const override;
  void doMouseClick() override;
  Size getContentSize() const override { return {80, getNameHeight() - (isRiding_ ? 25 : 50)}; }  // reaches up to the rider's head
  Effect* getSpriteEffect() const { return sprite_.effect.get(); }  // the fairy; nullptr if the player has none or the dungeon hides it

 protected:
  Motions getMotions() const override;
  void onLookChange() override;
  void scaleValueUpdate(float scale) override;
  bool showShadow() const override;
  float getShadowSize() const override { return isRiding_ ? 1.5f : 1; }
  bool showName() const override;
  float getNameHeight() const override;
  std::vector<SceneNameLabel::Line> getNameLines() const override;
  std::string getCampIcon() const override { return campIconOf(getObjInfo().warState); }
  std::string getSelectIcon() const override;
  static constexpr Point SPRITE_OFFSET{100, -120};  // position of the fairy beside the player

 private:
  CharacterInfo& look() const { return *getObjInfo().figureInfo->characterInfo; }
  void updateFazhenEffect();
  void updateBodyEffect();
  void otherCollectUpdateHandler();
  void leaveFootprint();

  AttachedEffect magicCircle_, dragonSoul_, sprite_;
  WeakRef<Node> collectBar_;  // progress bar over another player who is gathering
  float mountOffset_ = 0;     // height by which the mount raises the player
  int walkFrames_ = 0;
  bool isRiding_ = false, isTransformed_ = false;  // as shown now; the player's data may already have changed
};
