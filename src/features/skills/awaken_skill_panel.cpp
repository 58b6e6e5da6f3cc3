/*
 * Runs the skill window, which pairs a paged list of skills with several plans of numbered slots.
 * Slot changes go through writeSlot(), which updates the model and tells the server, and
 * refreshPlan() then redraws from the model. planType_ is the plan on show and skillChoice the
 * plan in use; they can differ, and several steps depend on whether they do. Putting a skill into
 * the plan in use, or activating a plan, also dispatches changeSkill.
 */
#include "features/skills/awaken_skill_panel.h"

#include "core/events/skills.h"
#include "core/notice.h"
#include "core/sounds.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/skill_template.h"
#include "engine/base/divide.h"
#include "engine/base/find.h"
#include "features/skills/skill_item_grid.h"
#include "protocol/fight.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/text/captions.h"

namespace {

constexpr int SKILLS_PER_PAGE = 4;
constexpr int FIRST_FREE_SLOT = SkillItemList::FIRST_FREE_SLOT, SLOT_COUNT = std::tuple_size_v<SkillItemList::Plan>;

// Slots count from 1 but the plan is indexed from 0, so slot 2 is element 1.
int skillInSlot(int plan, int slotNumber) { return models::skillList->getSkillByPlanType(plan)[slotNumber - 1]; }

void writeSlot(int plan, int slotNumber, int id) {
  // The model is changed without waiting for an answer, so a refreshPlan() right afterwards
  // already shows the new skill.
  models::skillList->setSkillPlan(plan, slotNumber, id);
  CommonMessageAdder::sendChangeSkillPlan(1, id, -1, slotNumber, plan);
}

// The skill plan in use cannot be changed while one of its skills is on cooldown.
bool checkNoCooldown() {
  // An id for which the list has no skill counts as not cooling, so it does not block a change.
  auto isCooling = [](int id) {
    auto skill = models::skillList->getSkillByGroupId(id);
    return skill && skill->getLeftCoolingTime() > 0;
  };
  // Tests the plan in use, whichever plan is on show, because activating another plan replaces its
  // skills too.
  if (std::ranges::none_of(models::skillList->getSkillByPlanType(models::skillList->skillChoice), isCooling)) return true;
  notice().showTip(texts("AwakenSkillPanel.text9"));
  return false;
}

void showAsTab(View& view, const std::string& button, bool selected, std::string_view frame, std::string_view selectedFrame) {
  view.showFrame(button, selected ? selectedFrame : frame);
  view.showColour(button + "/btnLabel", selected ? palette::ink : palette::ivory);
}

}  // namespace

AwakenSkillPanel::AwakenSkillPanel() : BaseSkillPanel("SkillPanel2", "AwakenSkillPanel.text12"), dots_(putPageDots(*this, "dots")) {
  setCaptions(*this, {{"explainLabel", "AwakenSkillPanel.text1"},
                      {"careerSkillBtn/btnLabel", "AwakenSkillPanel.text2"},
                      {"commonSkillBtn/btnLabel", "AwakenSkillPanel.text3"}});
  onTap("careerSkillBtn", [this] { showList(false); });
  onTap("commonSkillBtn", [this] { showList(true); });
  // The cells must exist before showList(), which ends in setPage() and fills them.
  addCells();
  addPlans();
  showList(false);
  refreshPlan();
}

void AwakenSkillPanel::addCells() {
  auto turn = [this](int step) { turnPage(step); };
  onSwipe(at<Widget>("item_panel"), turn);
  for (int number = 1; number <= SKILLS_PER_PAGE; ++number) {
    auto* cell = &put<SkillItemGrid>(formatText("place%s", number));
    // Each card gets the swipe handler as well as the panel, so that a swipe starting on a card
    // also turns the page; a plain tap selects the skill.
    onSwipe(cell->at<Widget>("card"), turn, [this, cell] {
      sounds::playSound(sounds::BTN);
      selectSkill(cell);
    });
    gridList_.push_back(cell);
  }
}

void AwakenSkillPanel::addPlans() {
  // There must be a key for every plan up to SkillItemList::PLANS, since plan 1 reads element 0
  // and so on.
  constexpr const char* NUMBER_KEYS[] = {"AwakenSkillPanel.text6", "AwakenSkillPanel.text7", "AwakenSkillPanel.text8"};
  for (int plan = 1; plan <= SkillItemList::PLANS; ++plan) {
    set(formatText("planBtn%s/btnLabel", plan), texts("AwakenSkillPanel.text4"), texts("AwakenSkillPanel.text5"),
        texts(NUMBER_KEYS[plan - 1]));
    onTap(formatText("planBtn%s", plan), [this, plan] { showPlan(plan); });
  }
  showPicture("skillIcon1", skillIconPath(formatText("30000%s", CareerType::getCareerNoSex(selfInfo().career))),
              SourceStaticType::neverClear);
  for (int slotNumber = FIRST_FREE_SLOT; slotNumber <= SLOT_COUNT; ++slotNumber)
    onTap(formatText("skillBtn%s", slotNumber), [this, slotNumber] { pickSkillForSlot(slotNumber); });
  onTap("chooseBtn", [this] { activatePlan(); });
}

void AwakenSkillPanel::showList(bool isCommon) {
  skillInfoList_ = isCommon ? models::skillList->getCommonSkills() : careerSkills();
  showAsTab(*this, "careerSkillBtn", !isCommon, "btn/ui_tabBtn1_1.png", "btn/ui_tabBtn1_2.png");
  showAsTab(*this, "commonSkillBtn", isCommon, "btn/ui_tabBtn1_1.png", "btn/ui_tabBtn1_2.png");
  setPage(1);
}

// Rounds up so that a partly filled last page counts: 9 skills make 3 pages, and an empty list
// makes 0.
int AwakenSkillPanel::totalPage() const { return static_cast<int>(divideUp(skillInfoList_.size(), SKILLS_PER_PAGE)); }

void AwakenSkillPanel::setPage(int page) {
  currentPage_ = page;
  dots_.show(totalPage(), page);
  // Page 3 comes after (3 - 1) * 4 = 8 skills, so its cells take numbers 9 to 12; cells past the
  // end of the list get nullptr.
  int skillsBefore = (page - 1) * SKILLS_PER_PAGE;
  for (auto [number, cell] : numbered(gridList_)) {
    auto* skill = findNth(skillInfoList_, skillsBefore + number);
    cell->setSkillTemplate(skill ? *skill : nullptr);
  }
  // The cells now hold other skills, so the selection has to be made again.
  selectASkill();
}

void AwakenSkillPanel::turnPage(int step) {
  // Swipes beyond either end do nothing, and with an empty list no page passes the test.
  if (int page = currentPage_ + step; page >= 1 && page <= totalPage()) setPage(page);
}

void AwakenSkillPanel::showPlan(int plan) {
  planType_ = plan;
  // Only the first free slot is looked at: a 0 there makes the whole plan count as empty, and
  // filling it overwrites the later slots too.
  if (skillInSlot(plan, FIRST_FREE_SLOT) == 0) fillEmptyPlan();
  refreshPlan();
}

void AwakenSkillPanel::fillEmptyPlan() {
  auto skills = careerSkills();
  // Slot n takes the nth career skill, so the skills that would fall before FIRST_FREE_SLOT are
  // passed over. If the skills run out first, the remaining slots stay as they were.
  for (int slotNumber = FIRST_FREE_SLOT; slotNumber <= SLOT_COUNT && slotNumber <= std::ssize(skills); ++slotNumber)
    writeSlot(planType_, slotNumber, skills[slotNumber - 1]->templateId);
}

void AwakenSkillPanel::refreshPlan() {
  for (int plan = 1; plan <= SkillItemList::PLANS; ++plan)
    showAsTab(*this, formatText("planBtn%s", plan), plan == planType_, "btn/ui_tabBtn3_1.png", "btn/ui_tabBtn3_2.png");
  for (int slotNumber = FIRST_FREE_SLOT; slotNumber <= SLOT_COUNT; ++slotNumber) {
    auto* skill = allTemplates::skillTemplateList->getTemplate(skillInSlot(planType_, slotNumber));
    auto icon = formatText("skillIcon%s", slotNumber);
    // Without a template the icon is hidden, or the slot would keep the picture from the plan
    // shown before.
    show(icon, skill != nullptr);
    if (skill) showPicture(icon, skillIconPath(skill->iconPath), SourceStaticType::neverClear);
  }
  bool isInUse = planType_ == models::skillList->skillChoice;
  set("chooseBtn", texts(isInUse ? "AwakenSkillPanel.text10" : Word::use));
  showUsable("chooseBtn", !isInUse);
}

void AwakenSkillPanel::pickSkillForSlot(int slotNumber) {
  // Cooldowns block only the plan in use; the other plans can be edited at any time.
  if (planType_ == models::skillList->skillChoice && !checkNoCooldown()) return;
  skillPicker_.open([this, slotNumber](int id) { putSkill(slotNumber, id); });
}

void AwakenSkillPanel::putSkill(int slotNumber, int id) {
  writeSlot(planType_, slotNumber, id);
  refreshPlan();
  // Editing a plan that is not in use leaves the player's current skills alone, so nothing is
  // announced.
  if (planType_ == models::skillList->skillChoice) bus().dispatch(GlobalEventType::changeSkill, planType_);
}

void AwakenSkillPanel::activatePlan() {
  if (!checkNoCooldown()) return;
  // The message carries both the old and the new plan, so it has to be sent before usePlan()
  // changes which one is in use.
  CommonMessageAdder::sendChooseSkillPlan(models::skillList->skillChoice, planType_);
  models::skillList->usePlan(planType_);
  // Comes after usePlan() so that the button is drawn as already in use and can no longer be
  // pressed.
  refreshPlan();
  bus().dispatch(GlobalEventType::changeSkill, planType_);
}
