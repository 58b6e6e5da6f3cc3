/*
 * Gives heroes their starting gear, skills and levels, and works out how strong they are. powers()
 * starts from an empty sum to which the features add through a hook; this class contributes the
 * level and the worn items. refresh() copies the result into the player, fits the hit points to it
 * and tells the client, so it has to follow a change of whatever feeds the sum. Levels rise
 * through addExperience(), skills through learnSkill().
 */
#include "sandbox/character/growth.h"

#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/experience_template.h"
#include "data/static/hero/property_type.h"
#include "data/static/hero/skill_template.h"
#include "engine/base/text.h"
#include "protocol/fight.h"
#include "protocol/hero.h"
#include "protocol/system.h"
#include "sandbox/bag/bag.h"
#include "sandbox/bag/purse.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/sight.h"
#include "sandbox/server/store.h"
#include "sandbox/tasks/quests.h"
#include "sandbox/world.h"

namespace sandbox {

Growth::Growth(World& theWorld) : Feature(theWorld) {
  on(MessageType::SKILL_LEARN, &Growth::learnSkill);
  // An empty handler, so the message is accepted without any effect.
  on(MessageType::QUERY_SELF_OTHER, [](Player&, auto&) {});
}

void Growth::onLogin(Player& player) { sendSkills(player); }

// Bots are created again at each server start. Their items get ids derived from the bot, so that they use up no stored ids.
Item Growth::newItem(const Hero& hero, int templateId, int count) {
  // Bot id 5 and template 712002 would give item id 5712002. This needs template ids below
  // 1,000,000, and two stacks of one template on the same bot would share an id.
  int64_t itemId = hero.isBot() ? hero.id * 1'000'000 + templateId : world.store.newItemId();
  return {itemId, templateId, count, true};
}

void Growth::equipBest(Hero& hero, CategoryType::Category category) {
  const GoodsTemplateInfo* best = nullptr;
  for (auto* goods : allTemplates::goodsTemplateList->getTemplateListByCategoryId(category)) {
    // Among equal level requirements, the first piece in the list wins. If the hero can wear none,
    // the place keeps what it had.
    if (canWear(hero, *goods) && (!best || goods->needLevel > best->needLevel)) best = goods;
  }
  if (best) hero.items[CategoryType::getEquipPlace(category)] = newItem(hero, best->templateId, 1);
}

void Growth::equipNewHero(Hero& hero) {
  // The career must be set before this call, as it selects the skills. Element 0 of
  // upgradeNeedLevel is the requirement for skill level 1.
  for (auto* skill : allTemplates::skillTemplateList->getCareerSkill(hero.baseCareer()))
    if (numberAt(skill->upgradeNeedLevel, 0) <= 1) hero.skills[skill->templateId] = 1;
  hero.gold = 100;
  hero.copper = 1000;
  for (auto category : {CategoryType::WEAPON, CategoryType::CLOTH}) equipBest(hero, category);
  int potion = CategoryType::HP_DRUG_IDS.front();
  if (allTemplates::goodsTemplateList->getTemplate(potion)) hero.items[Bag::FIRST_BAG_SLOT] = newItem(hero, potion, 10);
}

void Growth::raiseTo(Hero& hero, int level) {
  // Comes before equipBest(), which asks canWear() about the hero as it is at that moment.
  hero.level = level;
  if (auto* row = allTemplates::experienceTemplateList->getTemplate(level)) hero.exp = row->totalExp;
  // emplace() leaves skills alone that the hero already has, so their levels are not set back to
  // 1.
  for (auto* skill : allTemplates::skillTemplateList->getCareerSkill(hero.baseCareer()))
    if (numberAt(skill->upgradeNeedLevel, 0) <= level) hero.skills.emplace(skill->templateId, 1);
  using enum CategoryType::Category;
  for (auto category : {WEAPON, NECKLACK, CLOTH, CAESTUS, BANGLE, CUFF, RING, SHOUDER, AMULET}) equipBest(hero, category);
}

void Growth::addAttributes(const Hero& hero, Attributes& attributes) {
  // Level 1 gets the base values 500, 30 and 10; level 11 gets 1300, 110 and 50.
  int gainedLevels = hero.level - 1;
  attributes.add(PropertyType::HEARTH_POWER, 500 + 80 * gainedLevels);
  attributes.add(PropertyType::NORMAL_ATTACK, 30 + 8 * gainedLevels);
  attributes.add(PropertyType::NORMAL_DEFENSE, 10 + 4 * gainedLevels);
  for (auto& [slot, item] : hero.items) {
    // Places below the first bag slot hold what the hero wears. Carried items, and items without a
    // row, add nothing.
    auto* goods = slot < Bag::FIRST_BAG_SLOT ? rowOf(item) : nullptr;
    if (!goods) continue;
    attributes.add(goods->freePropertyList);
    attributes.add(goods->regularPropertyList);
  }
}

Powers Growth::powers(const Hero& hero) const {
  Attributes attributes;
  world.callHook(&Feature::addAttributes, hero, attributes);
  return attributes.powers();
}

static void fillPowers(auto& record, const Powers& powers) {
  record.maxHP = powers.maxHP;
  // Assumes full health. self() and refresh() overwrite this with the player's actual hit points.
  record.currentHP = powers.maxHP;
  record.attack = powers.attack;
  record.defense = powers.defense;
  record.proAttack = powers.proAttack;
  record.proDefense = powers.proDefense;
  record.abilitys = {powers.hit, powers.dodge, powers.critical, powers.tenacity};
  record.hurt = powers.hurt;
  record.inhurt = powers.inhurt;
  record.sunder = powers.sunder;
  record.criHurt = powers.criHurt;
}

DetailRecord Growth::details(const Hero& hero) const {
  DetailRecord record;
  record.figure = world.sight.figure(hero);
  fillPowers(record, powers(hero));
  world.callHook(&Feature::fillDetails, hero, record);
  return record;
}

SelfRecord Growth::self(const Player& player) const {
  SelfRecord self;
  self.detail = details(player.hero);
  self.detail.currentHP = player.hp;
  self.account = player.hero.account;
  self.exp = player.hero.exp;
  self.money = Purse::describe(player.hero);
  self.bagSize = player.hero.bagSize;
  return self;
}

void Growth::refresh(Player& player) {
  player.powers = powers(player.hero);
  // A lower maximum cuts the hit points, but a higher one does not heal: 900 of 1000 becomes 800
  // of 800, or 900 of 1200.
  player.hp = std::min(player.hp, player.powers.maxHP);
  UpdateUserInfo info;
  fillPowers(info, player.powers);
  info.currentHP = player.hp;
  info.combat = player.powers.combat() + player.lentCombat;
  player.send(MessageType::UPDATE_USER_INFO, info);
  world.sight.sendAppearance(player);
}

void Growth::addExperience(Player& player, int64_t exp) {
  if (exp <= 0) return;
  auto& hero = player.hero;
  hero.exp += exp;
  int previousLevel = hero.level;
  // Experience is a running total, so one reward can raise several levels. If levels 2 and 3 need
  // 100 and 300, a hero of level 1 who reaches 350 ends at level 3.
  while (auto* next = allTemplates::experienceTemplateList->getTemplate(hero.level + 1)) {
    if (hero.exp < next->totalExp) break;
    ++hero.level;
  }
  if (hero.level == allTemplates::experienceTemplateList->maxLevel())
    hero.exp = allTemplates::experienceTemplateList->getTemplate(hero.level)->totalExp;  // the experience bar stays full
  player.send(MessageType::UPDATE_SELF_EXP, {hero.exp});
  if (hero.level == previousLevel) return;
  player.level = hero.level;
  // Computed ahead of refresh(), because the healing and the message to the viewers need the new
  // maximum.
  player.powers = powers(hero);
  if (player.isAlive()) player.hp = player.powers.maxHP;  // dead heroes stay dead until they ask to be revived
  world.sendToViewers(player, MessageType::UPDATE_PLAYER_LEVEL, {player.id, player.level, player.powers.maxHP, player.hp});
  refresh(player);
  // Comes last, so that the features find level, powers and hit points already updated.
  world.callHook(&Feature::onLevelUp, player, previousLevel);
}

// After a change of the experience table, a hero may have less experience than the level requires. Such a hero keeps the level, and gets as
// much experience as possible without reaching the next level. After a change of the story, its next quest may require a higher level than
// the hero has reached, who then gets this level.
void Growth::repairExperience(Hero& hero) {
  auto& levels = *allTemplates::experienceTemplateList;
  // Judged before the level can rise; otherwise a hero lifted by the story would count as one who
  // has lost experience.
  bool hasLostExperience = hero.exp < levels.totalExpAt(hero.level);
  hero.level = std::max(hero.level, world.quests.nextStoryLevel(hero));
  hero.exp = std::max(hero.exp, levels.totalExpAt(hero.level));
  // If levels 10 and 11 need 5000 and 6000, a hero who stays at level 10 with 4000 gets 5999.
  if (hasLostExperience) hero.exp = std::max(hero.exp, levels.totalExpAt(hero.level + 1) - 1);
}

void Growth::sendSkills(Player& player) {
  SkillInit list;
  for (auto& [id, level] : player.hero.skills) list.skills.push_back({id, true, world.fight.skillUsedAtMs[player][id], level});
  player.send(MessageType::SKILL_INIT, list);
}

bool Growth::canRaiseSkill(const Player& player) const {
  auto& hero = player.hero;
  return std::ranges::any_of(allTemplates::skillTemplateList->getCareerSkill(hero.baseCareer()), [&](auto* skill) {
    int level = valueAt(hero.skills, skill->templateId);
    // Skills not yet learned do not count. The element at the current level is the requirement for
    // the next one, because element 0 belongs to level 1.
    if (level == 0 || level >= skill->totalLevel() || player.level < numberAt(skill->upgradeNeedLevel, level)) return false;
    if (hero.copper < numberAt(skill->needCopper, level)) return false;  // the server takes no copper, but the client would refuse
    auto books = skill->booksForLevel(level + 1);
    return world.bag.count(hero, books.goodsTemplateId) >= books.count;
  });
}

void Growth::learnSkill(Player& player, const SkillLearnRequest& request) {
  auto* skill = allTemplates::skillTemplateList->getTemplate(request.skillId);
  int level = valueAt(player.hero.skills, request.skillId);
  int newLevel = level + request.levels;
  // Common skills are open to awakened heroes of any career, the others to heroes of the matching
  // base career.
  bool mayLearn = skill && (skill->isCommon() ? player.hero.isAwakened() : skill->needCareer == player.hero.baseCareer());
  if (!mayLearn || request.levels < 1)
    return world.reportInvalidRequest(player, "learns skill " + std::to_string(request.skillId) + ", which is not for it");
  if (newLevel > skill->totalLevel()) return world.refuse(player, "技能已满级");
  // For two more levels from level 3, newLevel is 5 and element 4 is tested.
  int64_t minHeroLevel = numberAt(skill->upgradeNeedLevel, newLevel - 1);
  if (player.level < minHeroLevel) return world.refuse(player, formatText("%s级后才能提升该技能", minHeroLevel));
  Goods price;  // skill books, as the client shows them
  // In the same example, the books for levels 4 and 5 are collected into one price.
  for (int paidLevel = level + 1; paidLevel <= newLevel; ++paidLevel) price.push_back(skill->booksForLevel(paidLevel));
  if (!world.pay(player, price)) return;
  player.hero.skills[request.skillId] = newLevel;
  player.send(MessageType::SKILL_INIT, {{{request.skillId, true, world.fight.skillUsedAtMs[player][request.skillId], newLevel}}});
  // Going from level 0 to 3 reports 2 levels, and so does going from 3 to 5.
  world.reportDeed(player, {MessageType::SKILL_LEARN, newLevel - std::max(1, level)});  // the first level is learned without the player
}

}  // namespace sandbox
