/*
 * Ties an NPC's fixed template row to the quest mark that changes during play.
 */
#pragma once
#include "data/model/hero/character_info.h"
#include "data/static/world/npc_template.h"
#include "world/objects/scene_obj_info.h"

class SceneNpcInfo : public SceneObjInfo {
 public:
  enum TaskState { none = 0, submit = 1, accept = 2, notDone = 3 };  // the quest mark over the NPC's head
  // Created before the constructor body runs, because the body writes the picture into it.
  Ref<CharacterInfo> characterInfo = make<CharacterInfo>(SourceStaticType::npc);

  explicit SceneNpcInfo(const NpcTemplateInfo& row);
  const NpcTemplateInfo& getTemplate() const { return template_; }
  std::string getName() const override { return template_.name; }
  Colour getNameColor() const override { return ColorType::COLORGREEN; }
  int getTitleId() const override;
  TaskState getTaskState() const { return taskState_; }
  void setTaskState(TaskState state);  // dispatches the event sceneInfo_npcState

 private:
  // Held by reference, so the row must outlive the record and cannot be exchanged for another.
  const NpcTemplateInfo& template_;
  TaskState taskState_ = none;
};
