/*
 * Fills the buttons of the skill bar from the skill list and turns taps into attacks, gathering or
 * a change of skill plan. A button starts disabled, and updateInfo enables it when a skill for it
 * arrives; that change from disabled to enabled is also how a new skill is recognised and
 * announced. changeSkill, in contrast, refills buttons in use after a change of plan. The
 * auto-fight button has a separate path: clientStateUpdate receives the state and swaps the effect
 * on the button. reConnect returns the bar to its state before the first list.
 */
#include "hud/scene_skill_panel.h"

#include <array>

#include "core/events/chat.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/events/skills.h"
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
#include "data/static/world/effect_template.h"
#include "data/static/world/map_template.h"
#include "engine/app/app.h"
#include "engine/scene/sprite.h"
#include "protocol/fight.h"
#include "protocol/scene_obj_type.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/npc/npc_task_view.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

namespace {
constexpr int ATTACK_BUTTON = 1;
constexpr int AUTO_FIGHT_LEVEL = 5;
// Indexed by Layer, so the order must be that of the enum.
constexpr std::array LAYERS{"skill_panel", "dati_panel", "yiChui_panel", "tanBao_panel", "sweep_panel"};
// The basic attack must stay first, because its icon is changed through the front of
// skillItemList_.
constexpr std::array BUTTON_NUMBERS{1, 2, 3, 4, 5, 6, 7, 8, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30};
constexpr std::string_view GATHER_ICON = "300005";

// Place 1 is the basic attack, which no plan changes.
bool isInPlan(int place) { return place >= 2 && place <= std::ssize(SkillItemList::Plan{}); }
}  // namespace

SceneSkillPanel::SceneSkillPanel() : View("skillBtnPanel") {
  // This compares pointers, not texts. It works because both come from the same array.
  for (const char* layer : LAYERS) show(layer, layer == LAYERS[Skills]);
  addButtons();
  addPlanButtons();
  onTap("hangup_btn", [this] {
    bus().dispatch(GlobalEventType::trigger_hangUp, !isHangup_);
    if (isInCopy()) bus().dispatch(GlobalEventType::tutorial_hidePointer);
  });
  checkShowHangUp();
  // The list may have arrived before this panel was made, in which case no event would follow for
  // it.
  if (!models::skillList->getSkills().empty()) updateInfo();
  models::skillList->addEventListener(GlobalEventType::playerInfo_skillList, &SceneSkillPanel::updateInfo, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &SceneSkillPanel::checkShowHangUp, this);
  bus().addEventListener(GlobalEventType::changeSkill, &SceneSkillPanel::chosePlan, this);
  bus().addEventListener(GlobalEventType::isWakeUp, &SceneSkillPanel::wakeUp, this);
  bus().addEventListener(GlobalEventType::scene_showChatPanel, &SceneSkillPanel::onChatOpen, this);
  bus().addEventListener(GlobalEventType::scene_hideChatPanel, &SceneSkillPanel::onChatClose, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &SceneSkillPanel::reConnect, this);
  bus().addEventListener(GlobalEventType::playerInfo_selfInfo, &SceneSkillPanel::selfInfoUpdate, this);
}

std::string SceneSkillPanel::attackIcon() const {
  int profession = CareerType::getCareerNoSex(selfInfo().career);
  // A career number of 2, for example, gives the folder 300002.
  return skillIcon(isGatherButtonShown_ ? std::string(GATHER_ICON) : "30000" + std::to_string(profession));
}

void SceneSkillPanel::addButtons() {
  for (int number : BUTTON_NUMBERS) {
    auto& icon = at<Sprite>(formatText("skillIcon%s", number));
    auto& area = at<Widget>(formatText("skillBtn%s", number));
    skillItemList_.push_back(std::make_unique<SceneSkillItemView>(icon, area, [this, number] { useButton(number); }, number));
    skillItemList_.back()->setEnabled(false);
  }
}

void SceneSkillPanel::addPlanButtons() {
  // Must precede isShowSkillPlan, which places the highlight on the button of this plan.
  selectedPlan_ = models::skillList->skillChoice;
  for (int plan = 1; plan <= SkillItemList::PLANS; ++plan) {
    std::string button = "Button_" + std::to_string(plan);
    set(button, texts("SceneSkillPanel.text" + std::to_string(plan)));
    onTap(button, [this, plan] { requestPlan(plan); });
  }
  onTap("mainBtn", [this] { isShowSkillPlan(!isPlanListOpen_); });
  isShowSkillPlan(false);
  updatePlanButton();
}

void SceneSkillPanel::setLayer(Layer layer) {
  show(LAYERS[currentLayer_], false);
  currentLayer_ = layer;
  show(LAYERS[currentLayer_], true);
  isShowSkillPlan(false);
  updatePlanButton();
}

// Only awakened heroes have skill plans, and not on maps with skills of their own.
void SceneSkillPanel::updatePlanButton() { show("mainBtn", isAwakened() && currentLayer_ == Skills); }

void SceneSkillPanel::setTarget(const SceneObjInfo* target) {
  bool canGather = target && target->getObjType() == SceneObjType::collect;
  // The icon is replaced only on a real change, and not while a dungeon shows its own layer. A
  // null target counts as one that cannot be gathered.
  if (currentLayer_ != Skills || canGather == isGatherButtonShown_) return;
  isGatherButtonShown_ = canGather;
  skillItemList_.front()->setImage(attackIcon());
}

void SceneSkillPanel::useButton(int place) {
  isShowSkillPlan(false);
  hideFinger();  // a player who fights by hand does not need auto-fight
  // The search cannot fail, because the places come from the same numbers that the buttons were
  // made from.
  auto& button = **std::ranges::find(skillItemList_, place, &SceneSkillItemView::place);
  auto& attack = globalManager.sceneModule->attackTester;
  // The basic attack button never holds a skill, so its taps reach the branches below: gathering
  // if the target allows it, otherwise the skill at place 1.
  if (auto& skill = button.getSkillInfo()) attack.selectSkill(skill);
  else if (isGatherButtonShown_) attack.selectCollect();
  else attack.selectSkill(models::skillList->getSkillByPlace(ATTACK_BUTTON));
}

// Returns the skill on a button. For awakened heroes, the skill plan assigns some of the buttons.
Ref<SkillItemInfo> SceneSkillPanel::findSkillOnButton(int place) const {
  auto& skills = *models::skillList;
  if (!isAwakened() || !isInPlan(place)) return skills.getSkillByPlace(place);
  // Plans are indexed from 0 and places from 1, so button 2 takes entry 1.
  return skills.getSkillByGroupId(skills.getSkillByPlanType(skills.skillChoice)[place - 1]);
}

void SceneSkillPanel::updateInfo() {
  updatePlanButton();
  for (auto& button : skillItemList_) {
    bool isAttackButton = button->place == ATTACK_BUTTON;
    auto skill = isAttackButton ? nullptr : findSkillOnButton(button->place);
    // Enabled buttons are left alone, so a further list neither resets them nor announces their
    // skills again. The basic attack button passes without a skill, since it needs just its icon.
    if (button->isEnabled() || (!isAttackButton && !skill)) continue;
    // Must come before setItem, because a disabled button would ignore a cooldown that is already
    // running.
    button->setEnabled(true);
    setItem(*button, skill);
    // The basic attack has no skill here and is therefore not announced.
    if (!awaitsFirstList_ && skill && skill->getTemplate()) showNewSkill(*skill->getTemplate(), *button);
  }
  awaitsFirstList_ = false;
}

void SceneSkillPanel::setItem(SceneSkillItemView& button, const Ref<SkillItemInfo>& skill) {
  auto* row = skill ? skill->getTemplate() : nullptr;
  // Without a skill or its template, the icon of the basic attack is used.
  button.setImage(row ? skillIcon(row->iconPath) : attackIcon());
  button.setSkillInfo(skill);
}

void SceneSkillPanel::requestPlan(int plan) {
  auto& skills = *models::skillList;
  auto isCoolingDown = [&](int id) {
    auto skill = skills.getSkillByGroupId(id);
    // A plan entry without a matching skill does not count as cooling down.
    return skill && skill->isInCooling();
  };
  // Entry 1 belongs to button 2, the first that a plan can fill. If it is 0, the plan is treated
  // as empty and cannot be chosen.
  if (skills.getSkillByPlanType(plan)[1] == 0) return notice().showTip(texts("SceneSkillPanel.text4"));
  if (plan == selectedPlan_) return notice().showTip(texts("SceneSkillPanel.text5"));
  // The plan in use is checked, not the wanted one: no change is possible until its skills have
  // cooled down.
  if (std::ranges::any_of(skills.getSkillByPlanType(selectedPlan_), isCoolingDown)) return notice().showTip(texts("SceneSkillPanel.text6"));
  // Sent before chosePlan, which overwrites selectedPlan_, the old plan in this message. The
  // change is then shown at once, without waiting for an answer.
  CommonMessageAdder::sendChooseSkillPlan(selectedPlan_, plan);
  chosePlan(plan);
}

void SceneSkillPanel::chosePlan(int plan) {
  selectedPlan_ = plan;
  // findSkillOnButton reads the chosen plan from the model, so the model has to change before the
  // buttons are refilled.
  models::skillList->usePlan(plan);
  changeSkill();
  isShowSkillPlan(false);
}

void SceneSkillPanel::changeSkill() {
  if (!isAwakened()) return;
  for (auto& button : skillItemList_) {
    auto skill = isInPlan(button->place) ? findSkillOnButton(button->place) : nullptr;
    if (!skill) continue;
    // Unlike updateInfo, this also refills buttons that are already enabled, and it announces
    // nothing.
    button->setEnabled(true);
    setItem(*button, skill);
  }
}

void SceneSkillPanel::isShowSkillPlan(bool open) {
  isPlanListOpen_ = open;
  show("bg", open);
  // A negative y scale turns the button upside down while the list is closed.
  at<Widget>("mainBtn").scale(1, open ? 1.0f : -1.0f);
  // Callers that change the plan must set selectedPlan_ first, or the highlight stays on the old
  // one.
  at<Widget>("selectLight").position(at<Widget>("Button_" + std::to_string(selectedPlan_)).position());
}

void SceneSkillPanel::isShowHangup(bool visible) {
  // Stored as a wish: the button also needs the hero's level, so a level-up can reveal it later.
  isShowHangup_ = visible;
  hideFinger();  // was only for the previous dungeon
  checkShowHangUp();
}

void SceneSkillPanel::hideFinger() {
  // The same reference holds the finger or the effect of running auto-fight. While auto-fight is
  // on it is the latter, which must stay.
  if (!isHangup_ && autoFightEffect_) autoFightEffect_->dispose();
}

void SceneSkillPanel::checkShowHangUp() { show("hangup_btn", isShowHangup_ && selfInfo().level >= AUTO_FIGHT_LEVEL); }

void SceneSkillPanel::clientStateUpdate(bool isHangup) {
  if (isHangup == isHangup_) return;
  isHangup_ = isHangup;
  showFrame("hangup_btn", isHangup ? "btn/ui_hanguping.png" : "btn/ui_hangupBtn.png");
  // Whatever the previous state had put on the button, finger or effect, is removed before the new
  // one is chosen.
  if (autoFightEffect_) autoFightEffect_->dispose();
  bool isInTutorial = CopyId::getNewlyCopyType(globalData.currentCopyId) > 0;
  auto effect = isHangup ? globalManager.effectCreator->create(EffectTemplateList::datiEffect) : nullptr;
  if (effect) {
    at<Widget>("hangup_btn").add(*effect);
    effect->play();
    autoFightEffect_ = effect;
  } else if (isInTutorial && selfOnMap() && !selfOnMap()->stateInfo.getIsDead()) {
    pointAtAutoFightButton();
  }
  isShowSkillPlan(false);
}

// Auto-fight may have been ended by a tap on the ground, and beginners do not know how to continue.
void SceneSkillPanel::pointAtAutoFightButton() {
  auto finger = pointAtForBeginners(at<Widget>("hangup_btn"), {});
  if (finger) finger->scale(-1, 1);  // points from the left, because the button is at the right edge
  autoFightEffect_ = finger;
}

// Another hero may have a different career and level, which decide the attack icon and the
// auto-fight button.
void SceneSkillPanel::selfInfoUpdate() {
  skillItemList_.front()->setImage(attackIcon());
  checkShowHangUp();
}

void SceneSkillPanel::onChatClose() {
  // The bar may have been switched off while the chat was open, so the flag is checked. A bar that
  // still has a parent is not added again.
  if (globalData.isShowSkillBtn && !parent()) layers().fixUIContainer->add(*this, 2);
}

void SceneSkillPanel::reConnect() {
  endAnnouncement();
  // The next list fills the disabled buttons again, and without this its skills would be announced
  // as new.
  awaitsFirstList_ = true;
  // The icon follows with the next list, because updateInfo sets it again once the button is
  // disabled.
  isGatherButtonShown_ = false;
  selectedPlan_ = 1;
  isShowSkillPlan(false);
  isShowHangup(true);
  show("mainBtn", false);
  for (auto& button : skillItemList_) {
    // The skill is removed while the button is still enabled. In the other order, the button would
    // ignore the call that clears the cooldown shadow.
    button->setSkillInfo({});
    button->setEnabled(false);
  }
}

// --- a new skill

void SceneSkillPanel::showNewSkill(const SkillTemplateInfo& skill, SceneSkillItemView& button) {
  // If one list brings several new skills, each ends the announcement before it, so that its
  // button does not remain hidden.
  endAnnouncement();
  // The pointer stays valid because the buttons are made once, in the constructor, and held by
  // unique pointers.
  announcedButton_ = &button;
  button.setVisible(false);
  auto guide = make<GuideNewSkillView>(skill, [this] { flyToButton(); });
  auto [width, height] = app().windowSize();
  guide->position(toLocal({width / 2, height / 2 - 152}));
  add(*guide, 1);
  skillGuide_ = guide;
}

void SceneSkillPanel::flyToButton() {
  auto& guide = *skillGuide_;
  guide.hideBg();
  // The guide is a child of this panel, so the button's centre is converted from window
  // coordinates. The button appears only when the flight has ended.
  guide.run(sequence(moveTo(0.5f, toLocal(announcedButton_->button().windowRect().centre())), call([this] { endAnnouncement(); })));
}

void SceneSkillPanel::endAnnouncement() {
  // Both checks allow a call when nothing is being announced, as in reConnect.
  if (skillGuide_) skillGuide_->dispose();
  if (announcedButton_) announcedButton_->setVisible(true);
  announcedButton_ = nullptr;
}
