#pragma once
// The skill bar under the right thumb: the basic attack, the skills around it, auto-fight, and the choice of a skill plan for awakened
// players (those with the second form of their career). Some dungeons replace the bar by skills of their own.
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
  void setTarget(const SceneObjInfo* target);  // if the target can be gathered, the basic attack button gathers it
  void clientStateUpdate(bool isHangup);       // called when auto-fight starts or ends
  void isShowHangup(bool visible);             // shows or hides the auto-fight button
  void isShowSkillPlan(bool open);             // shows or hides the list of skill plans

 private:
  std::string attackIcon() const;
  void addButtons();
  void addPlanButtons();
  void useButton(int place);
  Ref<SkillItemInfo> findSkillOnButton(int place) const;
  void updateInfo();
  void setItem(SceneSkillItemView& button, const Ref<SkillItemInfo>& skill);
  void requestPlan(int plan);
  void chosePlan(int plan);
  void changeSkill();
  void checkShowHangUp();
  void updatePlanButton();
  void selfInfoUpdate();
  void pointAtAutoFightButton();
  void hideFinger();  // that points at the auto-fight button
  void wakeUp() { show("mainBtn", true); }
  void onChatOpen() { detach(); }
  void onChatClose();
  void reConnect();  // called when the hero leaves the game or the connection is lost
  void showNewSkill(const SkillTemplateInfo& skill, SceneSkillItemView& button);
  void flyToButton();
  void endAnnouncement();

  std::vector<std::unique_ptr<SceneSkillItemView>> skillItemList_;
  Layer currentLayer_ = Skills;
  bool isGatherButtonShown_ = false, isHangup_ = false, isShowHangup_ = true, isPlanListOpen_ = false;
  bool awaitsFirstList_ = true;  // the skills of the first list are not announced as new
  int selectedPlan_ = 1;
  WeakRef<Effect> autoFightEffect_;  // on the button: shows that auto-fight is on, or points at the button
  WeakRef<GuideNewSkillView> skillGuide_;
  SceneSkillItemView* announcedButton_ = nullptr;
};
