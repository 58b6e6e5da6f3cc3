#include "hud/scene_skill_panel.h"

#include <array>

#include "core/events/chat.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/events/skill.h"
#include "core/events/trigger.h"
#include "core/events/tutorial.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/skill_template.h"
#include "data/static/world/scene_obj_type.h"
#include "engine/app/app.h"
#include "engine/scene/sprite.h"
#include "protocol/fight.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/npc/npc_task_view.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

namespace {
constexpr int ATTACK = 1;  // number of the button for the basic attack
constexpr int HANGUP_LEVEL = 5, HANGUP_EFFECT = 37;
constexpr std::array LAYERS{"skill_panel", "dati_panel", "yiChui_panel", "tanBao_panel", "sweep_panel"};
constexpr std::array PLACES{1, 2, 3, 4, 5, 6, 7, 8, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30};
constexpr std::string_view GATHER_ICON = "300005";

bool inPlan(int place) { return place >= 2 && place <= std::ssize(SkillItemList::Plan{}); }
}  // namespace

SceneSkillPanel::SceneSkillPanel() : View("skillBtnPanel") {
  for (const char* layer : LAYERS) show(layer, layer == LAYERS[Skills]);
  addItems();
  addPlans();
  onTap("hangup_btn", [this] {
    bus().dispatch(GlobalEventType::trigger_hangUp, !isHangup_);
    if (globalData.currentCopyId > 0) bus().dispatch(GlobalEventType::tutorial_hidePointer);
  });
  checkShowHangUp();
  if (!models::skillList->getSkills().empty()) updateInfo();
  models::skillList->addEventListener(GlobalEventType::playerInfo_skillList, &SceneSkillPanel::updateInfo, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &SceneSkillPanel::checkShowHangUp, this);
  bus().addEventListener(GlobalEventType::changeSkill, &SceneSkillPanel::chosePlan, this);
  bus().addEventListener(GlobalEventType::isWakeUp, &SceneSkillPanel::wakeUp, this);
  bus().addEventListener(GlobalEventType::scene_showChatPanel, &SceneSkillPanel::chatOpened, this);
  bus().addEventListener(GlobalEventType::scene_hideChatPanel, &SceneSkillPanel::chatClosed, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &SceneSkillPanel::reConnect, this);
  bus().addEventListener(GlobalEventType::playerInfo_selfInfo, &SceneSkillPanel::selfInfoUpdate, this);
}

bool SceneSkillPanel::awakened() const { return selfInfo().career > 10; }

std::string SceneSkillPanel::basicIcon() const {
  int profession = CareerType::getCareerNoSex(selfInfo().career);
  return skillIcon(gathering_ ? std::string(GATHER_ICON) : "30000" + std::to_string(profession));
}

void SceneSkillPanel::addItems() {
  for (int place : PLACES) {
    std::string number = std::to_string(place);
    auto& item = skillItemList_.emplace_back(std::make_unique<SceneSkillItemView>(
        at<Sprite>("skillIcon" + number), at<Widget>("skillBtn" + number), [this, place] { tap(place); }, place));
    item->setEnabled(false);
  }
}

void SceneSkillPanel::addPlans() {
  selectedPlan_ = models::skillList->skillChoice;
  for (int plan = 1; plan <= SkillItemList::PLANS; ++plan) {
    std::string button = "Button_" + std::to_string(plan);
    set(button, texts("SceneSkillPanel.text" + std::to_string(plan)));
    onTap(button, [this, plan] { choosePlan(plan); });
  }
  onTap("mainBtn", [this] { isShowSkillPlan(!isPlanOpen_); });
  isShowSkillPlan(false);
  checkShowPlans();
}

void SceneSkillPanel::setLayer(Layer layer) {
  show(LAYERS[currentLayer_], false);
  currentLayer_ = layer;
  show(LAYERS[currentLayer_], true);
  isShowSkillPlan(false);
  checkShowPlans();
}

// Only awakened heroes have skill plans, and not on maps with skills of their own.
void SceneSkillPanel::checkShowPlans() { show("mainBtn", awakened() && currentLayer_ == Skills); }

void SceneSkillPanel::setTarget(const SceneObjInfo* target) {
  bool gather = target && target->getObjType() == SceneObjType::collect;
  if (currentLayer_ != Skills || gather == gathering_) return;
  gathering_ = gather;
  skillItemList_.front()->setImage(basicIcon());
}

void SceneSkillPanel::tap(int place) {
  isShowSkillPlan(false);
  auto item = std::ranges::find(skillItemList_, place, [](auto& each) { return each->place; });
  auto& attack = globalManager.sceneModule->attackTester;
  if (auto& skill = (*item)->getSkillInfo()) attack.selectSkill(skill);
  else if (gathering_) attack.selectCollect();
  else attack.selectSkill(models::skillList->getSkillByPlace(ATTACK));
}

// Returns the skill on a button. For awakened heroes, the skill plan assigns some of the buttons.
Ref<SkillItemInfo> SceneSkillPanel::planned(int place) const {
  auto& skills = *models::skillList;
  if (!awakened() || !inPlan(place)) return skills.getSkillByPlace(place);
  return skills.getSkillByGroupId(skills.getSkillByPlanType(skills.skillChoice)[static_cast<size_t>(place) - 1]);
}

void SceneSkillPanel::updateInfo() {
  checkShowPlans();
  for (auto& item : skillItemList_) {
    auto skill = item->place == ATTACK ? nullptr : planned(item->place);
    if (item->isEnabled() || (item->place != ATTACK && !skill)) continue;
    item->setEnabled(true);
    setItem(*item, skill);
    if (!isFirst_ && skill && skill->getTemplate()) showNewSkill(*skill->getTemplate(), *item);
  }
  isFirst_ = false;
}

void SceneSkillPanel::setItem(SceneSkillItemView& item, const Ref<SkillItemInfo>& skill) {
  auto* row = skill ? skill->getTemplate() : nullptr;
  item.setImage(row ? skillIcon(row->iconPath) : basicIcon());
  item.setSkillInfo(skill);
}

void SceneSkillPanel::choosePlan(int plan) {
  auto& skills = *models::skillList;
  auto cooling = [&](int id) {
    auto skill = skills.getSkillByGroupId(id);
    return skill && skill->isInCooling();
  };
  if (skills.getSkillByPlanType(plan)[1] == 0) return notice().tip(texts("SceneSkillPanel.text4"));
  if (plan == selectedPlan_) return notice().tip(texts("SceneSkillPanel.text5"));
  if (std::ranges::any_of(skills.getSkillByPlanType(selectedPlan_), cooling)) return notice().tip(texts("SceneSkillPanel.text6"));
  CommonMessageAdder::sendChooseSkillPlan(selectedPlan_, plan);
  chosePlan(plan);
}

void SceneSkillPanel::chosePlan(int plan) {
  selectedPlan_ = plan;
  models::skillList->usePlan(plan);
  changeSkill();
  isShowSkillPlan(false);
}

void SceneSkillPanel::changeSkill() {
  if (!awakened()) return;
  for (auto& item : skillItemList_) {
    auto skill = inPlan(item->place) ? planned(item->place) : nullptr;
    if (!skill) continue;
    item->setEnabled(true);
    setItem(*item, skill);
  }
}

void SceneSkillPanel::isShowSkillPlan(bool open) {
  isPlanOpen_ = open;
  show("bg", open);
  at<Widget>("mainBtn").scale(1, open ? 1.0f : -1.0f);
  at<Widget>("selectLight").position(at<Widget>("Button_" + std::to_string(selectedPlan_)).position());
}

void SceneSkillPanel::isShowHangup(bool allowed) {
  isShowHangup_ = allowed;
  if (!isHangup_ && effect_) effect_->dispose();  // the pointing finger was only for the previous dungeon
  checkShowHangUp();
}

void SceneSkillPanel::checkShowHangUp() { show("hangup_btn", isShowHangup_ && selfInfo().level >= HANGUP_LEVEL); }

void SceneSkillPanel::clientStateUpdate(bool isHangup) {
  if (isHangup == isHangup_) return;
  isHangup_ = isHangup;
  frame("hangup_btn", isHangup ? "btn/ui_hanguping.png" : "btn/ui_hangupBtn.png");
  if (effect_) effect_->dispose();
  auto& button = at<Widget>("hangup_btn");
  if (auto effect = isHangup ? globalManager.effectCreator->create(HANGUP_EFFECT) : nullptr) {
    button.add(*effect);
    effect->play();
    effect_ = effect;
  } else if (CopyId::getNewlyCopyType(globalData.currentCopyId) > 0 && selfOnMap() && !selfOnMap()->stateInfo.getIsDead()) {
    // Auto-fight may have been ended by a tap on the ground. Points beginners to the button, because they do not know how to continue.
    auto finger = pointAtForBeginners(button, {});
    if (finger) finger->scale(-1, 1);  // points from the left, because the button is at the right edge
    effect_ = finger;
  }
  isShowSkillPlan(false);
}

void SceneSkillPanel::selfInfoUpdate() {
  skillItemList_.front()->setImage(basicIcon());
  checkShowHangUp();
}

void SceneSkillPanel::chatClosed() {
  if (globalData.isShowSkillBtn && !parent()) layers().fixUIContainer->add(*this, 2);
}

void SceneSkillPanel::reConnect() {
  newSkillShown();
  isFirst_ = true;
  gathering_ = false;
  selectedPlan_ = 1;
  isShowSkillPlan(false);
  isShowHangup(true);
  show("mainBtn", false);
  for (auto& item : skillItemList_) {
    item->setSkillInfo({});
    item->setEnabled(false);
  }
}

// --- a new skill

void SceneSkillPanel::showNewSkill(const SkillTemplateInfo& skill, SceneSkillItemView& item) {
  newSkillShown();
  announced_ = &item;
  item.setVisible(false);
  auto guide = make<GuideNewSkillView>(skill, [this] { flyToPlace(); });
  auto [width, height] = app().windowSize();
  guide->position(toLocal({width / 2, height / 2 - 152}));
  add(*guide, 1);
  skillGuide_ = guide;
}

void SceneSkillPanel::flyToPlace() {
  auto& guide = *skillGuide_;
  guide.hideBg();
  guide.run(sequence(moveTo(0.5f, toLocal(announced_->button().windowRect().centre())), call([this] { newSkillShown(); })));
}

void SceneSkillPanel::newSkillShown() {
  if (skillGuide_) skillGuide_->dispose();
  if (announced_) announced_->setVisible(true);
  announced_ = nullptr;
}
