#include "sandbox/child/children.h"

#include "data/static/child/child_template.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/companions/look_template.h"
#include "data/static/goods/shop_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/hero/outfit_template.h"
#include "data/static/hero/skill_template.h"
#include "data/static/world/scene_obj_type.h"
#include "engine/base/text.h"
#include "protocol/fight.h"
#include "protocol/welfare.h"
#include "sandbox/bonds/marriages.h"
#include "sandbox/companions/companions.h"
#include "sandbox/fight/fight.h"
#include "sandbox/hero/wardrobes.h"
#include "sandbox/map/sight.h"

namespace sandbox {

Children::Children(World& theWorld) : Topic(theWorld) {
  on(MessageType::CHILD_INFO, &Children::tell);
  on(MessageType::CHILD_ACTIVE, &Children::activate);
  on(MessageType::CHILD_CHANGE_NAME, &Children::rename);
  on(MessageType::CHILD_UP_LEVEL, &Children::levelUp);
  on(MessageType::CHILD_TEACH, &Children::teach);
  on(MessageType::CHILD_OUT_ACTIVE_OR_LEVEL_UP, &Children::raiseLook);
  on(MessageType::CHILD_HUANHUA, &Children::wear);
  on(MessageType::CHILD_HUANHUA_DOWN, [this](Player& player) { wear(player, {0, ChildOutLookTemplateInfo::costume}); });
  on(MessageType::CHILD_ATTACK, &Children::attack);
}

static bool hurriesCheaply(const Hero& hero) { return hero.onTrial(); }

void Children::loggedIn(Player& player) {
  ConsumenGiftShow show;
  show.events.push_back({ConsumenGiftShow::childDiscount, hurriesCheaply(player.hero), world.midnight() + World::DAY});
  player.send(MessageType::CONSUMENGIFTSHOW, show);
  tell(player);
}

ChildValues Children::valuesOf(const Hero& hero) {
  OwnLooks own{world.topic<Companions>().read(hero, CompanionKind::fazhen).specialLooks, {}};
  auto wardrobe = world.topic<Wardrobes>().costumesOf(hero);
  for (int id : wardrobe.owned) own.costumes[id] = 0;
  for (auto [id, stars] : wardrobe.stars) own.costumes[id] = stars;
  auto& [child, pieces] = kept_.read(hero.id);
  return childValues(child, child.stage, child.level, pieces, lookSuits(child, own));
}

// Updates the child's combat power after a change of the hero's costumes or magic circles, because the child gets a bonus for each costume
// or circle that matches one of the hero's.
void Children::did(Player& player, const Deed& deed) {
  using namespace MessageType;
  constexpr int OF_HIS_LOOKS[] = {FASHION_ACTIVE, FASHION_STARUP, XIAOFEI_HUAXING, XIAOFEI_JINGHUA, Deed::itemUsed};
  if (!std::ranges::count(OF_HIS_LOOKS, deed.kind) || kept_.read(player.id).child.level == 0) return;
  if (kept_.read(player.id).child.fightNum != static_cast<int>(combatOf(valuesOf(player.hero)))) changed(player);
}

void Children::tell(Player& player) {
  auto kept = kept_.read(player.id);
  player.send(MessageType::CHILD_EQUIP_INFO, ChildEquipRecord{kept.pieces});
  player.send(MessageType::CHILD_INFO, kept.child);
}

ChildRecord Children::onMap(int64_t heroId) {
  auto child = kept_.read(heroId).child;
  ChildRecord record{.sex = child.sex, .stage = child.stage, .name = child.childName};
  for (auto& look : child.outLookList)
    if (look.worn) (look.kind == ChildOutLookTemplateInfo::circle ? record.array : record.outfit) = look.id;
  return record;
}

void Children::appear(const Player& player, Appearance& seen) { seen.child = onMap(player.id); }

void Children::changed(Player& player) {
  auto& [child, pieces] = of(player);
  for (auto& row : allTemplates::childEquipTemplateList->getTemplates())
    if (row.activeLevel <= child.level && row.pos > std::ssize(pieces)) drawSuit(pieces.emplace_back(ChildPiece{.position = row.pos}));
  child.stage = world.topic<Marriages>().gradeOf(player.id) + 1;
  child.fightNum = static_cast<int>(combatOf(valuesOf(player.hero)));
  tell(player);
  world.tell(player, MessageType::MAP_CHILD_UPDATE, MapChildUpdate{player.id, onMap(player.id)});
  world.refresh(player);
}

void Children::drawSuit(ChildPiece& piece) {
  piece.suitShapes.resize(ChildPiece::SLOTS);
  for (int& shape : piece.suitShapes) shape = world.chance(1, ChildPiece::SHAPES);
  piece.suit.clear();
  for (auto& range : allTemplates::childEquipTemplateList->getTemplate(piece.position)->randList) {
    auto number = [&](int index) { return static_cast<int>(numberAt(range, index)); };
    piece.suit.push_back({number(0), world.chance(number(1), number(2))});
  }
}

bool Children::payOrBuy(Player& player, GoodsEntry need, Goods more) {
  auto* offer = allTemplates::shopTemplateList->getForgeShopItems(need.goodsTemplateId).gold;
  int missing = offer ? static_cast<int>(std::max<int64_t>(0, need.count - world.owns(player.hero, need.goodsTemplateId))) : 0;
  if (missing > 0) more.push_back(gold(offer->price * missing));
  if (missing < need.count) more.push_back({need.goodsTemplateId, need.count - missing});
  return world.pay(player, more);
}

bool Children::isName(Player& player, const std::string& name) {
  bool fits = utf8::length(name) >= 2 && utf8::length(name) <= 6;
  if (!fits) world.refuse(player, "名字应为2至6个字");
  return fits;
}

void Children::activate(Player& player, const ChildName& request) {
  constexpr int LEVEL_ON_TRIAL = 30;  // old enough for skills and equipment
  constexpr int FIRST_GROWTH = 10;
  constexpr int CIRCLE_CARD = 709017;
  auto& child = of(player).child;
  auto& row = allTemplates::childTemplateList->first();
  if (child.level > 0) return world.refuse(player);  // the player has tapped twice
  if (player.level < NewModuleLevelConfig::child)
    return world.refuse(player, filled("%s级后才能激活仙童", int{NewModuleLevelConfig::child}));
  if (!isName(player, request.name) || !payOrBuy(player, firstGoods(row.itemList))) return;
  child = {.sex = world.chance(1, 2), .childName = request.name, .level = player.hero.onTrial() ? LEVEL_ON_TRIAL : 1};
  for (auto& attribute : row.baseAttreList) child.groupUpList.push_back({attribute.propertyId, FIRST_GROWTH});
  child.totleNum = static_cast<int>(child.groupUpList.size()) * FIRST_GROWTH;
  if (player.hero.onTrial()) world.give(player, {{ChildPiece::STONE_OF_SHAPE[0], 4}, {CIRCLE_CARD, 2}});
  changed(player);
}

void Children::rename(Player& player, const ChildName& request) {
  if (of(player).child.level == 0) return world.refuse(player, "仙童尚未激活");
  if (of(player).child.childName == request.name) return world.refuse(player, "仙童已经叫这个名字了");
  if (!isName(player, request.name) || !world.pay(player, {{CategoryType::CHANGE_NAME_CARD, 1}})) return;
  of(player).child.childName = request.name;
  changed(player);
}

void Children::levelUp(Player& player) {
  constexpr int WAIT_A_LEVEL = 120;  // seconds that each level adds to the wait for the next one
  auto& child = of(player).child;
  if (child.level == 0 || child.level >= ChildInfoRecord::TOP_LEVEL) return world.refuse(player, "仙童现在无法升级");
  int price = hurryPrice(child.time - world.seconds(), hurriesCheaply(player.hero));
  if (price > 0 && !world.pay(player, {gold(price)})) return;
  child.time = world.seconds() + WAIT_A_LEVEL * ++child.level;
  changed(player);
}

void Children::teach(Player& player) {
  constexpr int LESSON = 5;
  auto& child = of(player).child;
  auto* stage = allTemplates::childStageTemplateList->getTemplate(world.topic<Marriages>().gradeOf(player.id) + 1);
  auto weakest = std::ranges::min_element(child.groupUpList, {}, &ChildGrowth::value);
  if (!stage || weakest == child.groupUpList.end() || weakest->value >= stage->top) return world.refuse(player, "成长已达到当前品阶的上限");
  if (!payOrBuy(player, firstGoods(allTemplates::childTemplateList->first().teachList))) return;
  int gain = std::min(LESSON, stage->top - weakest->value);
  weakest->value += gain;
  child.totleNum += gain;
  changed(player);
}

void Children::raiseLook(Player& player, const ChildLookStep& step) {
  auto& child = of(player).child;
  auto owned = std::ranges::find(child.outLookList, step.look.id, &ChildLook::id);
  bool isNew = owned == child.outLookList.end();
  auto* row = childLookRow(step.look.id, child.sex, step.level);
  if (!row || step.level != (isNew ? 0 : owned->level + 1)) return world.refuse(player, "现在无法提升这个外形");
  if (!world.pay(player, goodsOf(row->itemList))) return;
  if (isNew) child.outLookList.push_back({row->id, row->type});
  else ++owned->level;
  changed(player);
}

void Children::wear(Player& player, const ChildLookRequest& request) {
  auto& child = of(player).child;
  if (child.level == 0 || (request.id && !std::ranges::count(child.outLookList, request.id, &ChildLook::id)))
    return world.refuse(player, "还没有这个外形");
  for (auto& look : child.outLookList)
    if (look.kind == request.kind) look.worn = look.id == request.id;
  changed(player);
}

void Children::attack(Player& player, const AttackRequest& request) {
  auto child = kept_.read(player.id).child;
  auto* skill = allTemplates::skillTemplateList->getTemplate(request.skillId);
  bool plain = request.skillId == CompanionFacts::PET_DEFAULT_SKILL;
  bool known = plain || std::ranges::count(child.bagSkillList, request.skillId, &ChildSkill::skillId) > 0;
  if (child.level == 0 || !skill || !known) return world.complain(player, "lets its child strike with a skill that it does not have");
  Attributes attributes;
  attributes.add(valuesOf(player.hero), plain ? 1 : 2);
  world.fight.followerAttack(player, SceneObjType::child, attributes.powers(), *skill, request);
}

template class Listed<Children>;

}  // namespace sandbox
