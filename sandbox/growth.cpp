/*
 * Derives a hero's fighting values from level and worn items, and carries out changes to
 * experience, money and skills. powers() reads only the hero and the tables. refresh() stores its
 * result in the player and sends it out, so it has to follow a change of level or equipment.
 * gain() does this itself after a level-up, while learn() charges through pay() and then reports
 * the new skill level.
 */
#include "sandbox/growth.h"

#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/experience_template.h"
#include "data/static/hero/property_type.h"
#include "data/static/hero/skill_template.h"
#include "sandbox/world.h"

namespace sandbox {

Growth::Growth(World& world) : world_(world) {
  world.requests.on<SkillLearnRequest>(MessageType::SKILL_LEARN, [this](Player& player, auto& request) { learn(player, request); });
  world.requests.on<ChangeSkillOfPlanRequest>(MessageType::CHANGE_SKILL_OF_PLAN, [](Player&, auto&) {});
  world.requests.on<ChooseSkillPlanRequest>(MessageType::CHOOSE_SKILL_PLAN, [](Player&, auto&) {});
}

// The hero's career and level must be set before the call, since they decide the skills, the items
// and the starting hp.
void Growth::begin(Hero& hero) {
  for (auto* skill : allTemplates::skillTemplateList->getCareerSkill(hero.career))
    if (numberAt(skill->upgradeNeedLevel, 0) <= 1) hero.skills[skill->templateId] = 1;
  hero.gold = 100;
  hero.copper = 1000;
  // Gives the first table row of the category that a beginner of this career can use; a needCareer
  // of 0 fits everyone. If no row fits, the place stays empty.
  auto own = [&](int category, int place, int count) {
    for (auto* goods : allTemplates::goodsTemplateList->getTemplateListByCategoryId(category))
      if (goods->needLevel <= 1 && (goods->needCareer == 0 || goods->needCareer == hero.career)) {
        hero.items[place] = {world_.store.newItemId(), goods->templateId, count, true};
        return;
      }
  };
  for (int category : {CategoryType::WEAPON, CategoryType::CLOTH}) own(category, CategoryType::getEquipPlace(category), 1);
  own(CategoryType::REDINSTANT, Bag::FIRST, 10);
  // This comes last because powers() counts the weapon and clothes given above. Computed earlier,
  // the hp would miss their bonus.
  hero.hp = powers(hero).maxHP;
}

int Powers::combat() const {
  using namespace PropertyType;
  return static_cast<int>(fightCalculate(HEARTH_POWER, maxHP) + fightCalculate(NORMAL_ATTACK, attack) +
                          fightCalculate(NORMAL_DEFENSE, defense) + fightCalculate(PROPERTY_ATTACK, proAttack) +
                          fightCalculate(PROPERTY_DEFENSE, proDefense));
}

Powers Growth::powers(const Hero& hero) const {
  int up = hero.level - 1;
  // Level 1 starts from 500, 30 and 10. At level 10, `up` is 9 and the values are 1220, 102 and
  // 46. The last two values come from items alone.
  Powers powers{500 + 80 * up, 30 + 8 * up, 10 + 4 * up, 0, 0};
  for (auto& [place, item] : hero.items) {
    // Places below Bag::FIRST are the worn ones, so items lying in the bag add nothing. A worn
    // item without a table row is skipped.
    auto* goods = place < Bag::FIRST ? allTemplates::goodsTemplateList->getTemplate(item.templateId) : nullptr;
    if (!goods) continue;
    for (auto* list : {&goods->freePropertyList, &goods->regularPropertyList})
      for (auto& property : *list) {
        int value = static_cast<int>(property.propertyValue);
        switch (property.propertyId) {
          case PropertyType::HEARTH_POWER: powers.maxHP += value; break;
          case PropertyType::NORMAL_ATTACK: powers.attack += value; break;
          case PropertyType::NORMAL_DEFENSE: powers.defense += value; break;
          case PropertyType::PROPERTY_ATTACK: powers.proAttack += value; break;
          case PropertyType::PROPERTY_DEFENSE: powers.proDefense += value; break;
        }
      }
  }
  return powers;
}

static void tellPowers(auto& record, const Player& player) {
  record.maxHP = player.powers.maxHP;
  record.currentHP = player.hp;
  record.attack = player.powers.attack;
  record.defense = player.powers.defense;
  record.proAttack = player.powers.proAttack;
  record.proDefense = player.powers.proDefense;
}
static MoneyRecord money(const Hero& hero) { return {.gold = hero.gold, .copper = hero.copper}; }

SelfRecord Growth::self(const Player& player) const {
  SelfRecord self;
  self.detail.figure = world_.sight.figure(player);
  tellPowers(self.detail, player);
  self.account = player.hero.account;
  self.exp = player.hero.exp;
  self.money = money(player.hero);
  self.bagSize = Bag::SIZE;
  return self;
}

// Hp is only ever lowered here: with 900 hp and a new maximum of 800 the player keeps 800, but a
// higher maximum does not heal.
void Growth::refresh(Player& player) {
  player.powers = powers(player.hero);
  player.hp = std::min(player.hp, player.powers.maxHP);
  UpdateUserInfo info;
  tellPowers(info, player);
  info.combat = player.powers.combat();
  player.send(MessageType::UPDATE_USER_INFO, info);
  world_.sight.changed(player);
}

void Growth::gain(Player& player, int64_t exp) {
  if (exp <= 0) return;
  auto& hero = player.hero;
  hero.exp += exp;
  int before = hero.level;
  // Experience is a running total that is not reduced by a level-up, so one large gain can pass
  // several levels. The loop also ends at the last level in the table.
  while (auto* next = allTemplates::experienceTemplateList->getTemplate(hero.level + 1)) {
    if (hero.exp < next->totalExp) break;
    ++hero.level;
  }
  player.send(MessageType::UPDATE_SELF_EXP, UpdateSelfExp{hero.exp});
  if (hero.level == before) return;
  player.level = hero.level;
  player.powers = powers(hero);
  // A level-up heals fully. The new powers must be in place first, and refresh() below could not
  // do this, as it never raises hp.
  player.hp = player.powers.maxHP;
  world_.tell(player, MessageType::UPDATE_PLAYER_LEVEL, UpdatePlayerLevel{player.id, player.level, player.powers.maxHP, player.hp});
  refresh(player);
  world_.quests.levelled(player);
}

// Does not check the balance, so a caller that takes money must do that first, as learn() does.
void Growth::pay(Player& player, int gold, int copper) {
  player.hero.gold += gold;
  player.hero.copper += copper;
  player.send(MessageType::UPDATE_SELF_MONEY, money(player.hero));
}

void Growth::showSkills(Player& player) {
  SkillInit list;
  for (auto& [id, level] : player.hero.skills) list.skills.push_back({id, true, player.skillUsed[id], level});
  player.send(MessageType::SKILL_INIT, list);
}

void Growth::learn(Player& player, const SkillLearnRequest& request) {
  auto* skill = allTemplates::skillTemplateList->getTemplate(request.skillId);
  auto known = player.hero.skills.find(request.skillId);
  int level = known == player.hero.skills.end() ? 0 : known->second, wanted = level + request.levels;
  // Only the last digit of the career is compared, so career 12 learns the skills of 2. The test
  // for a missing skill must stay first, because the later ones read its row.
  if (!skill || skill->needCareer != player.hero.career % 10 || request.levels < 1 || wanted > skill->totalLevel())
    return world_.complain(player, "learns skill " + std::to_string(request.skillId) + ", which is not for it");
  if (player.level < numberAt(skill->upgradeNeedLevel, wanted - 1)) return world_.complain(player, "learns a skill too early");
  int copper = 0, books = 0;  // the first level is free
  // Entry `step` is the price of going from level `step` to the next. From level 2 to 4, entries 2
  // and 3 are added up; from 0 to 3, entries 1 and 2.
  for (int step = std::max(1, level); step < wanted; ++step) {
    copper += static_cast<int>(numberAt(skill->needCopper, step));
    if (static_cast<size_t>(step) < skill->needBooks.size())
      books += static_cast<int>(numberAt(skill->needBooks[static_cast<size_t>(step)], 1));
  }
  // Copper is checked before the books are taken, so a player who lacks copper loses no books.
  if (copper > player.hero.copper || !world_.bag.take(player, CategoryType::SKILL_BOOK, books))
    return world_.complain(player, "learns a skill that it cannot pay");
  if (copper) pay(player, 0, -copper);
  player.hero.skills[request.skillId] = wanted;
  player.send(MessageType::SKILL_INIT, SkillInit{{{request.skillId, true, player.skillUsed[request.skillId], wanted}}});
}

}  // namespace sandbox
