#pragma once
#include "data/model/hero/character_info.h"
#include "data/static/world/collect_template.h"
#include "world/objects/scene_obj_info.h"

class ScenePlayerInfo;

// An object that players can gather.
class SceneCollectInfo : public SceneObjInfo {
 public:
  bool clientFlag = false;  // the local player has just gathered it, and the server has not confirmed it yet
  int warState = 0;         // the side that it belongs to, 0 = none
  Ref<CharacterInfo> characterInfo = make<CharacterInfo>(SourceStaticType::collect);

  SceneCollectInfo(int64_t id, const CollectTemplateInfo& row);
  const CollectTemplateInfo& getTemplate() const { return template_; }
  std::string getName() const override { return template_.name; }
  Colour getNameColor() const override { return ColorType::COLORGREEN; }
  bool canCollect(const ScenePlayerInfo& player, bool showTips) const;

 private:
  const char* findStoneRefusal(const ScenePlayerInfo& player) const;  // text key; nullptr if the player may take the stone
  const CollectTemplateInfo& template_;
};
