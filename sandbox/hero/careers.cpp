// Awakening, change of career, and renaming. Awakening takes several paid steps. The last one gives the hero's career its second form, with
// which the player can choose between three sets of skills, called skill plans.

#include "data/static/goods/goods_template.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/property_type.h"
#include "data/static/hero/skill_template.h"
#include "data/static/hero/wake_up_template.h"
#include "engine/base/text.h"
#include "protocol/account.h"
#include "protocol/fight.h"
#include "protocol/hero.h"
#include "protocol/player.h"
#include "sandbox/chat/talk.h"
#include "sandbox/hero/wardrobes.h"
#include "sandbox/kept.h"
#include "sandbox/server/store.h"

namespace sandbox {

namespace {

// Keeps each hero's awakening steps and skill plans in a Path, while the career itself is part of
// the hero. An awakened career is the basic number plus AWAKENED, so 3 becomes 13, and the
// remainder of a division by AWAKENED gives the basic career again. Skill tables and item
// requirements are compared by that basic number.
class Careers : public Topic {
 public:
  explicit Careers(World& theWorld) : Topic(theWorld) {
    on(MessageType::WAKEUP_INFO, &Careers::tellAwakening);
    on(MessageType::WAKEUP_UPDATE, &Careers::awaken);
    on(MessageType::CHANGE_SKILL_OF_PLAN, &Careers::changeSlot);
    on(MessageType::CHOOSE_SKILL_PLAN, &Careers::choosePlan);
    on(MessageType::CHANGE_NAME, &Careers::rename);
    on(MessageType::CHANGE_PROFESSION, &Careers::changeCareer);
  }

 private:
  static constexpr int AWAKENED = 10, PLANS = 3, SLOTS = 5;
  static constexpr int AWAKENING_STONE = 712001, SECRET_SCROLL = 712002;

  struct Path {
    int steps = 0;                            // completed steps of the awakening
    std::map<int, std::map<int, int>> plans;  // skill ids by skill plan and slot
    int plan = 1;
    void fields(auto& io) { io(steps, plans, plan); }
  };

  void equipForTrial(Player& player) override {
    world.give(player,
               {{AWAKENING_STONE, 30}, {SECRET_SCROLL, 30}, {CategoryType::CHANGE_NAME_CARD, 2}, {CategoryType::CHANGE_CAREER_CARD, 2}});
  }
  void loggedIn(Player& player) override {
    if (paths_.read(player.id).steps > 0) tellAwakening(player);
    if (player.hero.awakened()) tellPlans(player);
  }
  void addPowers(const Hero& hero, Attributes& sum) override {
    // Each completed step counts, even before the awakening is finished: four steps give 2000 and
    // 200.
    int steps = paths_.read(hero.id).steps;
    sum.add(PropertyType::HEARTH_POWER, 500 * steps);
    sum.add(PropertyType::NORMAL_ATTACK, 50 * steps);
  }

  void tellAwakening(Player& player) { player.send(MessageType::WAKEUP_INFO, WakeupInfo{0, paths_.read(player.id).steps}); }

  void awaken(Player& player) {
    auto& table = allTemplates::wakeUpTemplateList;
    // Steps count from 1, so the next one is the number of completed steps plus one. There is no
    // such row after the last step, which also ensures that the career below is raised only once.
    auto* step = table->getTemplate(paths_.read(player.id).steps + 1);
    if (!step) return world.refuse(player, "已经完成觉醒");
    if (player.level < step->needLevel) return world.refuse(player, filled("%s级后才能觉醒", step->needLevel));
    // Paying is the last check, so a refused player loses nothing.
    if (!world.pay(player, goodsOf(step->item))) return;
    int steps = ++paths_[player.id].steps;
    // Looks one step further: if the table ends here, this step was the last one.
    bool done = !table->getTemplate(steps + 1);
    if (done) {
      // The career changes before tellPlans() and the announcement, which use the hero's new
      // state.
      player.hero.career += AWAKENED;
      player.send(MessageType::CAREER_UPDATE, CareerUpdate{player.hero.career});
      tellPlans(player);
      world.talk.announce({.code = NoticeCode::wakeUp, .name = player.hero.name, .kind = player.hero.career});
    }
    player.send(MessageType::WAKEUP_INFO, WakeupInfo{done, steps});
    world.tip(player, done ? "觉醒成功！可以学习通用技能、搭配技能方案了" : "觉醒“" + step->name + "”已完成");
    world.refresh(player);
  }

  void tellPlans(Player& player) {
    auto& path = paths_[player.id];
    SkillPlanInit message;
    for (int plan = 1; plan <= PLANS; ++plan) {
      auto& told = message.plans.emplace_back(plan, plan == path.plan);
      // Only the first plan is prepared, when it is first told. The other plans stay empty until
      // the player fills them.
      if (plan == 1 && path.plans[plan].empty()) path.plans[plan] = firstPlan(player.hero);
      for (auto [slot, skill] : path.plans[plan]) told.slots.push_back({slot, 0, skill});
    }
    player.send(MessageType::SKILL_PLAN_INIT, message);
  }

  static std::map<int, int> firstPlan(const Hero& hero) {
    std::map<int, int> slots;
    // The skill table is asked for the basic career, also for an awakened hero. Default skills are
    // left out of the plan.
    for (auto* skill : allTemplates::skillTemplateList->getCareerSkill(hero.career % AWAKENED))
      if (!skill->isDefault()) slots[skill->place] = skill->templateId;
    return slots;
  }

  // If another slot of the plan already holds the skill, the two slots swap their skills.
  void changeSlot(Player& player, const ChangeSkillOfPlanRequest& request) {
    // Slot 1 cannot be changed, only slots 2 to 5.
    if (request.plan < 1 || request.plan > PLANS || request.place < 2 || request.place > SLOTS)
      return world.complain(player, "fills a slot that no plan has");
    auto& slots = paths_[player.id].plans[request.plan];
    // Must be read before the loop. If slot 2 holds skill A and slot 3 holds B, putting B into
    // slot 2 first gives A to slot 3. An empty slot yields 0, so the other slot then becomes
    // empty.
    int before = slots[request.place];
    for (auto& [slot, skill] : slots)
      if (skill == request.skillId) skill = before;
    slots[request.place] = request.skillId;
  }

  void choosePlan(Player& player, const ChooseSkillPlanRequest& request) {
    if (request.to < 1 || request.to > PLANS) return world.complain(player, "chooses a plan that nobody has");
    paths_[player.id].plan = request.to;
  }

  void rename(Player& player, const ChangeNameRequest& request) {
    auto refuse = [&](const char* why) {
      player.send(MessageType::CHANGE_NAME, ChangeName{0, why});
      world.refuse(player);
    };
    // Counts characters, not bytes, as a Chinese character takes several bytes in UTF-8.
    if (int length = utf8::length(request.name); length < 2 || length > 6) return refuse("名字应为2至6个字");
    if (world.heroNamed(request.name)) return refuse("这个名字已经有人用了，换一个吧");
    // The card is taken only after the name has passed both checks.
    if (!world.pay(player, {{CategoryType::CHANGE_NAME_CARD, 1}})) return;
    world.store.rename(player.id, request.name);
    player.hero.name = request.name;
    player.send(MessageType::CHANGE_NAME, ChangeName{1, "改名成功"});
    world.refresh(player);
  }

  void changeCareer(Player& player, const ChangeProfessionRequest& request) {
    auto& hero = player.hero;
    int from = hero.career % AWAKENED, to = request.career;
    bool allowed = to >= CareerType::career1 && to <= CareerType::career6 && to != from && hero.level >= CareerType::CHANGE_LEVEL;
    // The card is paid only if the change is allowed, because the second condition is not
    // evaluated otherwise.
    if (!allowed || !world.pay(player, {{CategoryType::CHANGE_CAREER_CARD, 1}})) {
      player.send(MessageType::CHANGE_PROFESSION, ChangeProfession{0});
      return world.refuse(player);
    }
    // Adding the difference keeps the awakening: from 13 to career 5, `from` is 3 and the result
    // is 15.
    hero.career += to - from;
    changeSkills(hero, from, to);
    // Only the template changes, so an item keeps its slot and everything else stored with it.
    for (auto& [place, item] : hero.items) item.templateId = counterpart(item.templateId, from, to);
    for (auto& [plan, slots] : paths_[player.id].plans)
      for (auto& [slot, skill] : slots) skill = skillInItsPlace(skill, to);
    world.topic<Wardrobes>().changeCareer(hero, from, to);
    // Ends the session after all changes are made, so the player returns with the new career's
    // data. A player without a session needs nothing more.
    if (player.session) player.session->turnAway(AccountLostConnect::careerChanged);
  }

  // Each skill passes its level on to the new career's skill in the same slot.
  static void changeSkills(Hero& hero, int from, int to) {
    std::map<int, int> levels;
    // The old skills are all removed before any new one is added, with their levels noted by slot.
    // A level whose slot has no skill in the new career is lost, and a slot without a known skill
    // gives no new one.
    for (auto* skill : allTemplates::skillTemplateList->getCareerSkill(from))
      if (auto known = hero.skills.extract(skill->templateId)) levels[skill->place] = known.mapped();
    for (auto* skill : allTemplates::skillTemplateList->getCareerSkill(to))
      if (levels.contains(skill->place)) hero.skills[skill->templateId] = levels[skill->place];
  }

  static int skillInItsPlace(int skillId, int career) {
    auto* old = allTemplates::skillTemplateList->getTemplate(skillId);
    // Common skills belong to no single career, so they stay in the plan.
    if (!old || old->isCommon()) return skillId;
    for (auto* skill : allTemplates::skillTemplateList->getCareerSkill(career))
      if (skill->place == old->place) return skill->templateId;
    // 0 leaves the slot empty if the new career has no skill for it.
    return 0;
  }

  // The equivalent item for another career. Items that any career can use stay the same.
  static int counterpart(int templateId, int from, int to) {
    auto* old = allTemplates::goodsTemplateList->getTemplate(templateId);
    if (!old || old->needCareer != from) return templateId;
    // Takes the first item of the same category with equal level and quality. If the new career
    // has none, the item stays as it is.
    for (auto* piece : allTemplates::goodsTemplateList->getTemplateListByCategoryId(old->categoryId))
      if (piece->needCareer == to && piece->needLevel == old->needLevel && piece->quality == old->quality) return piece->templateId;
    return templateId;
  }

  PerHero<Path> paths_{world, "careers"};
};

}  // namespace

template class Listed<Careers>;

}  // namespace sandbox
