#pragma once
// The skill bar under the right thumb: the basic attack, the skills around it, auto-fight, and the choice of a plan for awakened
// players. Some copies bring skills of their own, which then lie there instead.
#include <memory>
#include <vector>

#include "hud/guide_new_skill_view.h"
#include "hud/scene_skill_item_view.h"

class Effect;
class SceneObjInfo;

class SceneSkillPanel : public View {
 public:
  enum Layer { Skills, DaTi, YiChui, TanBao, Sweep };

  SceneSkillPanel();
  void setLayer(Layer layer);
  void setTarget(const SceneObjInfo* target);  // something to gather turns the basic attack into gathering
  void clientStateUpdate(bool isHangup);       // auto-fight runs or not
  void isShowHangup(bool allowed);             // on this map
  void isShowSkillPlan(bool open);             // the list of the plans

 private:
  bool awakened() const;
  std::string basicIcon() const;
  void addItems();
  void addPlans();
  void tap(int place);
  Ref<SkillItemInfo> planned(int place) const;
  void updateInfo();
  void setItem(SceneSkillItemView& item, const Ref<SkillItemInfo>& skill);
  void choosePlan(int plan);
  void chosePlan(int plan);
  void changeSkill();
  void checkShowHangUp();
  void checkShowPlans();
  void selfInfoUpdate();
  void wakeUp() { show("mainBtn", true); }
  void chatOpened() { detach(); }
  void chatClosed();
  void reConnect();
  void showNewSkill(const SkillTemplateInfo& skill, SceneSkillItemView& item);
  void flyToPlace();
  void newSkillShown();

  std::vector<std::unique_ptr<SceneSkillItemView>> skillItemList_;
  Layer currentLayer_ = Skills;
  bool gathering_ = false, isHangup_ = false, isShowHangup_ = true, isPlanOpen_ = false;
  bool isFirst_ = true;  // the skills that the player has already are not announced
  int selectedPlan_ = 1;
  WeakRef<Effect> effect_;
  WeakRef<GuideNewSkillView> skillGuide_;
  SceneSkillItemView* announced_ = nullptr;
};
