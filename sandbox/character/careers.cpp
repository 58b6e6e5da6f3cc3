// Awakening, change of career, and renaming. Awakening takes several paid steps. The last one gives the hero's career its second form, with
// which the player can choose between three sets of skills, called skill plans.

#include "data/model/hero/skill_item_list.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/property_type.h"
#include "data/static/hero/skill_template.h"
#include "data/static/hero/wake_up_template.h"
#include "engine/base/text.h"
#include "protocol/account.h"
#include "protocol/fight.h"
#include "protocol/hero.h"
#include "protocol/name_length.h"
#include "protocol/player.h"
#include "sandbox/chat/talk.h"
#include "sandbox/outfits/wardrobes.h"
#include "sandbox/saved_data.h"
#include "sandbox/server/store.h"

namespace sandbox {

namespace {

// Each paid step of the wake-up table raises awakeningSteps and adds attributes. The last step
// moves the career to its second form and opens the skill plans. A change of career translates
// whatever depends on the career: skills, items, plans and wardrobe.
class Careers : public Feature {
 public:
  explicit Careers(World& theWorld) : Feature(theWorld) {
    on(MessageType::WAKEUP_INFO, &Careers::sendAwakening);
    on(MessageType::WAKEUP_UPDATE, &Careers::awaken);
    on(MessageType::CHANGE_SKILL_OF_PLAN, &Careers::setSkillSlot);
    on(MessageType::CHOOSE_SKILL_PLAN, &Careers::choosePlan);
    on(MessageType::CHANGE_NAME, &Careers::rename);
    on(MessageType::CHANGE_PROFESSION, &Careers::changeCareer);
  }

 private:
  static constexpr int AWAKENED_CAREER_OFFSET = 10, PLAN_COUNT = SkillItemList::PLANS;
  static constexpr int SECRET_SCROLL_ID = 712002;

  // In the plans, skill id 0 marks a slot without a skill.
  struct Progress {
    int awakeningSteps = 0;
    std::map<int, std::map<int, int>> plans;  // skill ids by skill plan and slot number
    int currentPlan = 1;
    void fields(auto& io) { io(awakeningSteps, plans, currentPlan); }
  };

  void equipForTrial(Player& player) override {
    world.give(
        player,
        {{AWAKENING_STONE_ID, 30}, {SECRET_SCROLL_ID, 30}, {CategoryType::CHANGE_NAME_CARD, 2}, {CategoryType::CHANGE_CAREER_CARD, 2}});
  }
  void onLogin(Player& player) override {
    if (progress_.read(player.id).awakeningSteps > 0) sendAwakening(player);
    if (player.hero.isAwakened()) sendPlans(player);
  }
  // Four steps add 2000 and 200. As the sum enters the hero's powers, awaken() has to refresh the
  // hero after a step.
  void addAttributes(const Hero& hero, Attributes& sum) override {
    int steps = progress_.read(hero.id).awakeningSteps;
    sum.add(PropertyType::HEARTH_POWER, 500 * steps);
    sum.add(PropertyType::NORMAL_ATTACK, 50 * steps);
  }

  // The leading 0 says that no awakening was completed just now; awaken() sends true there after
  // the last step.
  void sendAwakening(Player& player) { player.send(MessageType::WAKEUP_INFO, {0, progress_.read(player.id).awakeningSteps}); }

  void awaken(Player& player) {
    auto& table = allTemplates::wakeUpTemplateList;
    // The row after the steps already done is the next one to pay for. If it is missing, the table
    // is finished.
    auto* step = table->getTemplate(progress_.read(player.id).awakeningSteps + 1);
    if (!step) return world.refuse(player, "已经完成觉醒");
    if (player.level < step->needLevel) return world.refuse(player, formatText("%s级后才能觉醒", step->needLevel));
    if (!world.pay(player, goodsOf(step->item))) return;
    int& steps = progress_[player.id].awakeningSteps;
    ++steps;
    // With a table of five rows, the fifth step finds no row 6 and so completes the awakening.
    bool isAwakened = !table->getTemplate(steps + 1);
    if (isAwakened) {
      player.hero.career = Career{player.hero.career + AWAKENED_CAREER_OFFSET};
      player.send(MessageType::CAREER_UPDATE, {player.hero.career});
      sendPlans(player);
      world.talk.announce({.code = NoticeCode::wakeUp, .name = player.hero.name, .kind = player.hero.career});
    }
    player.send(MessageType::WAKEUP_INFO, {isAwakened, steps});
    world.showTip(player, isAwakened ? "觉醒成功！可以学习通用技能、搭配技能方案了" : "觉醒“" + step->name + "”已完成");
    world.refreshHero(player);
  }

  void sendPlans(Player& player) {
    auto& progress = progress_[player.id];
    // The first plan starts with the skills of the career. The others stay empty until the player
    // fills them, and the index operator in the loop below creates their entries.
    if (progress.plans[1].empty()) progress.plans[1] = defaultPlan(player.hero);
    SkillPlanInit message;
    for (int plan = 1; plan <= PLAN_COUNT; ++plan) {
      auto& entry = message.plans.emplace_back(plan, plan == progress.currentPlan);
      for (auto [slotNumber, skillId] : progress.plans[plan]) entry.slots.push_back({slotNumber, 0, skillId});
    }
    player.send(MessageType::SKILL_PLAN_INIT, message);
  }

  // Looks up the base career, because the hero may already have the second form when sendPlans()
  // asks for the plan.
  static std::map<int, int> defaultPlan(const Hero& hero) {
    std::map<int, int> slots;
    for (auto* skill : allTemplates::skillTemplateList->getCareerSkill(hero.baseCareer()))
      if (!skill->isDefault()) slots[skill->place] = skill->templateId;
    return slots;
  }

  // If another slot of the plan already holds the skill, the two slots swap their skills.
  void setSkillSlot(Player& player, const ChangeSkillOfPlanRequest& request) {
    bool isPlan = request.plan >= 1 && request.plan <= PLAN_COUNT;
    bool isSlot = request.toSlotNumber >= SkillItemList::FIRST_FREE_SLOT && request.toSlotNumber <= std::ssize(SkillItemList::Plan{});
    if (!isPlan || !isSlot) return world.reportInvalidRequest(player, "fills a slot that no plan has");
    auto& slots = progress_[player.id].plans[request.plan];
    // An empty slot yields 0, so the slot that gives up its skill becomes empty in turn.
    int previousSkillId = slots[request.toSlotNumber];
    // Has to run before the slot is filled, or it would replace the new skill too. If slot 5 holds
    // A and slot 6 holds B, putting B into 5 first gives A to 6, then B to 5.
    for (auto& [slotNumber, skillId] : slots)
      if (skillId == request.skillId) skillId = previousSkillId;
    slots[request.toSlotNumber] = request.skillId;
  }

  void choosePlan(Player& player, const ChooseSkillPlanRequest& request) {
    if (request.toPlan < 1 || request.toPlan > PLAN_COUNT) return world.reportInvalidRequest(player, "chooses a plan that nobody has");
    progress_[player.id].currentPlan = request.toPlan;
  }

  void rename(Player& player, const ChangeNameRequest& request) {
    // The reason travels in the answer to the renaming, hence the silent refusal after it.
    auto refuse = [&](const char* reason) {
      player.send(MessageType::CHANGE_NAME, {0, reason});
      world.refuseSilently(player);
    };
    // Counts characters and not bytes: a name of two Chinese characters takes six bytes in UTF-8.
    if (!NameLength::isAllowed(utf8::length(request.name))) return refuse("名字应为2至6个字");
    if (world.heroNamed(request.name)) return refuse("这个名字已经有人用了，换一个吧");
    if (!world.pay(player, {{CategoryType::CHANGE_NAME_CARD, 1}})) return;
    world.store.rename(player.id, request.name);
    player.hero.name = request.name;
    player.send(MessageType::CHANGE_NAME, {1, "改名成功"});
    world.refreshHero(player);
  }

  void changeCareer(Player& player, const ChangeProfessionRequest& request) {
    auto& hero = player.hero;
    BaseCareer from = hero.baseCareer(), to = CareerType::getCareer(request.career);
    bool isOtherCareer = request.career >= CareerType::career1 && request.career <= CareerType::career6 && to != from;
    bool mayChange = isOtherCareer && hero.level >= CareerType::CHANGE_LEVEL;
    // If the conditions above fail, || skips the payment, so no card is taken.
    if (!mayChange || !world.pay(player, {{CategoryType::CHANGE_CAREER_CARD, 1}})) {
      player.send(MessageType::CHANGE_PROFESSION, {0});
      return world.refuseSilently(player);
    }
    // Adding the difference keeps an awakened hero awakened: in a change from 3 to 5, career 13
    // becomes 15.
    hero.career = Career{hero.career + (to - from)};
    changeSkills(hero, from, to);
    // Worn and carried items alike get a new template in place, and keep their id and count.
    for (auto& [slot, item] : hero.items) item.templateId = counterpartOfItem(item.templateId, from, to);
    for (auto& [plan, slots] : progress_[player.id].plans)
      for (auto& [slotNumber, skillId] : slots) skillId = counterpartOfSkill(skillId, to);
    world.feature<Wardrobes>().changeCareer(hero, from, to);
    // The new skills and items are not sent from here. Ending the session makes the client fetch
    // them with the next login.
    if (player.session) player.session->closeWithReason(AccountLostConnect::careerChanged);
  }

  // Each skill passes its level on to the new career's skill in the same slot.
  static void changeSkills(Hero& hero, BaseCareer from, BaseCareer to) {
    std::map<int, int> levels;
    // extract() removes the old skill while its level is noted by place. A skill in place 2 at
    // level 7 turns into the other career's skill in place 2 at level 7; a level whose place the
    // new career lacks is dropped.
    for (auto* skill : allTemplates::skillTemplateList->getCareerSkill(from))
      if (auto known = hero.skills.extract(skill->templateId)) levels[skill->place] = known.mapped();
    for (auto* skill : allTemplates::skillTemplateList->getCareerSkill(to))
      if (levels.contains(skill->place)) hero.skills[skill->templateId] = levels[skill->place];
  }

  // Common skills and ids without a row stay as they are. If the new career has no skill in the
  // same place, the result 0 empties the slot.
  static int counterpartOfSkill(int skillId, BaseCareer career) {
    auto* old = allTemplates::skillTemplateList->getTemplate(skillId);
    if (!old || old->isCommon()) return skillId;
    for (auto* skill : allTemplates::skillTemplateList->getCareerSkill(career))
      if (skill->place == old->place) return skill->templateId;
    return 0;
  }

  // The equivalent item for another career. Items that any career can use stay the same.
  static int counterpartOfItem(int templateId, BaseCareer from, BaseCareer to) {
    auto* old = allTemplates::goodsTemplateList->getTemplate(templateId);
    if (!old || old->needCareer != from) return templateId;
    // The counterpart must agree in category, required level and quality. Without a match, the
    // item keeps its old template.
    for (auto* piece : allTemplates::goodsTemplateList->getTemplateListByCategoryId(old->categoryId))
      if (piece->needCareer == to && piece->needLevel == old->needLevel && piece->quality == old->quality) return piece->templateId;
    return templateId;
  }

  PerHero<Progress> progress_{world, "careers"};
};

}  // namespace

// The class has internal linkage, so other source files can add it to a world only through this
// function.
void Features::addCareers(World& world) { world.feature<Careers>(); }

}  // namespace sandbox
