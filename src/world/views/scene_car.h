#pragma once
#include "world/objects/scene_car_list.h"
#include "world/views/base_scene_obj.h"

// A cart that follows a player. It is hidden while the player's figure is hidden.
class SceneCar : public BaseSceneObj {
 public:
  explicit SceneCar(SceneCarInfo& info);
  SceneCarInfo& getObjInfo() const override { return static_cast<SceneCarInfo&>(BaseSceneObj::getObjInfo()); }
  void updateFrame() override;
  bool checkShow() const override;
  Size getContentSize() const override { return {0, 0}; }

 protected:
  float getNameHeight() const override;
  float getShadowSize() const override { return 1; }
  bool shouldBeTranslucent() const override;
};
