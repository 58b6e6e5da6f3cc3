/*
 * Runs the life of a hero's child on the server, from activation to its blows in a fight. A
 * request that changes the child first checks its conditions, then takes any payment, and only
 * then writes to the hero's State, so a refusal leaves the record as it was. It ends in refresh(),
 * which derives the combat power again and passes the result to the owner, to nearby viewers and
 * to the hero's own attributes. Attacks change nothing here and only read the state.
 */
#include "sandbox/child/children.h"

#include "data/static/child/child_template.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/companions/look_template.h"
#include "data/static/goods/shop_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/hero/outfit_template.h"
#include "data/static/hero/skill_template.h"
#include "engine/base/text.h"
#include "protocol/fight.h"
#include "protocol/name_length.h"
#include "protocol/scene_obj_type.h"
#include "protocol/welfare.h"
#include "sandbox/bonds/marriages.h"
#include "sandbox/companions/companions.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/sight.h"
#include "sandbox/outfits/wardrobes.h"

namespace sandbox {

Children::Children(World& theWorld) : Feature(theWorld) {
  on(MessageType::CHILD_INFO, &Children::sendState);
  on(MessageType::CHILD_ACTIVE, &Children::activate);
  on(MessageType::CHILD_CHANGE_NAME, &Children::rename);
  on(MessageType::CHILD_UP_LEVEL, &Children::levelUp);
  on(MessageType::CHILD_TEACH, &Children::teach);
  on(MessageType::CHILD_OUT_ACTIVE_OR_LEVEL_UP, &Children::raiseLook);
  on(MessageType::CHILD_HUANHUA, &Children::wear);
  // Id 0 means no look. wear() skips its ownership check for 0, and since the id matches no owned
  // look, every costume loses its worn flag.
  on(MessageType::CHILD_HUANHUA_DOWN, [this](Player& player) { wear(player, {0, ChildOutLookTemplateInfo::costume}); });
  on(MessageType::CHILD_ATTACK, &Children::attack);
}

// Both the discount shown at login and the price in levelUp() use this test, so the two agree.
static bool hasWaitDiscount(const Hero& hero) { return hero.isOnTrial(); }

void Children::onLogin(Player& player) {
  ConsumenGiftShow show;
  show.events.push_back({ConsumenGiftShow::childDiscount, hasWaitDiscount(player.hero), world.endOfToday()});
  player.send(MessageType::CONSUMENGIFTSHOW, show);
  sendState(player);
  // A child may be older than the quest that asks for it, and cannot be activated again.
  if (stateOf(player).child.level > 0) world.reportDeed(player, {MessageType::CHILD_ACTIVE});
}

// Works out the child's properties from its saved state plus what the hero owns: lookSuitBonuses()
// compares the child's looks with the hero's magic circles and costumes.
ChildProperties Children::propertiesOf(const Hero& hero) {
  OwnLooks ownLooks{world.feature<Companions>().read(hero, CompanionKind::fazhen).specialLooks, {}};
  auto wardrobe = world.feature<Wardrobes>().costumesOf(hero);
  // Owned costumes start at 0 stars and the starred ones then overwrite their entry. In the
  // opposite order, a costume with 3 stars would fall back to 0.
  for (int id : wardrobe.owned) ownLooks.costumes[id] = 0;
  for (auto [id, stars] : wardrobe.stars) ownLooks.costumes[id] = stars;
  auto& [child, pieces] = states_.read(hero.id);
  return childProperties(child, child.stage, child.level, pieces, lookSuitBonuses(child, ownLooks));
}

// Updates the child's combat power after a change of the hero's costumes or magic circles, because the child gets a bonus for each costume
// or circle that matches one of the hero's.
void Children::onDeed(Player& player, const Deed& deed) {
  using namespace MessageType;
  // Using an item counts too, whatever the item is, so many of these deeds leave the child
  // unchanged. The comparison below filters those out.
  constexpr int LOOK_DEEDS[] = {FASHION_ACTIVE, FASHION_STARUP, XIAOFEI_HUAXING, XIAOFEI_JINGHUA, Deed::itemUsed};
  if (!contains(LOOK_DEEDS, deed.kind) || states_.read(player.id).child.level == 0) return;
  // Uses the same cast to int as refresh(). Without it, a fractional power would differ from the
  // stored number each time and cause needless messages.
  if (states_.read(player.id).child.fightNum != static_cast<int>(combatPowerOf(propertiesOf(player.hero)))) refresh(player);
}

void Children::sendState(Player& player) {
  auto state = states_.read(player.id);
  player.send(MessageType::CHILD_EQUIP_INFO, {state.pieces});
  player.send(MessageType::CHILD_INFO, state.child);
}

// Builds what other players see of the child. Circles go to one field and all other looks to the
// other. wear() leaves at most one look worn per kind, so a later look does not overwrite an
// earlier one of its kind.
ChildRecord Children::describe(int64_t heroId) {
  auto child = states_.read(heroId).child;
  ChildRecord record{.sex = child.sex, .stage = child.stage, .name = child.childName};
  for (auto& look : child.outLookList)
    if (look.worn) {
      int& shownId = look.kind == ChildOutLookTemplateInfo::circle ? record.array : record.outfit;
      shownId = look.id;
    }
  return record;
}

void Children::fillAppearance(const Player& player, Appearance& appearance) { appearance.child = describe(player.id); }

// Has to follow every change to the child. The order matters: new pieces and the stage feed
// propertiesOf(), so they come before the combat power, and refreshHero() comes after it because
// addAttributes() adds the stored fightNum to the hero.
void Children::refresh(Player& player) {
  auto& [child, pieces] = stateOf(player);
  // Adds only pieces the child lacks, so existing ones keep their rolled values. With two pieces,
  // an unlocked row at position 3 is added and the row at position 2 is skipped. This relies on
  // rows in ascending position: if 3 came before a missing 2, position 2 would be passed over.
  for (auto& row : allTemplates::childEquipTemplateList->getTemplates())
    if (row.activeLevel <= child.level && row.pos > std::ssize(pieces)) randomizeSuit(pieces.emplace_back(ChildPiece{.position = row.pos}));
  // The stage comes from the ring of the marriage, not from the child's own progress. teach() uses
  // the same formula for its limit.
  child.stage = world.feature<Marriages>().ringGradeOf(player.id) + 1;
  child.fightNum = static_cast<int>(combatPowerOf(propertiesOf(player.hero)));
  sendState(player);
  world.sendToViewers(player, MessageType::MAP_CHILD_UPDATE, {player.id, describe(player.id)});
  world.refreshHero(player);
}

// Rolls the stone shapes and the property values afresh and discards the previous ones. The
// piece's position must have a row in the equipment table.
void Children::randomizeSuit(ChildPiece& piece) {
  piece.suitShapes.resize(ChildPiece::STONE_SLOTS);
  for (int& shape : piece.suitShapes) shape = world.randomInt(1, ChildPiece::STONE_SHAPES);
  piece.suit.clear();
  for (auto& range : allTemplates::childEquipTemplateList->getTemplate(piece.position)->randList) {
    int value = world.randomInt(static_cast<int>(range.lowest), static_cast<int>(range.highest));
    piece.suit.push_back({range.propertyId, value});
  }
}

// Charges everything in a single pay() call, including `more`. Needing 5 items, owning 3, with a
// gold price of 20 each, the player pays 3 items and 40 gold. If the shop has no gold offer, the
// full 5 are demanded as items, so that paying fails when some are missing.
bool Children::payWithItemsOrGold(Player& player, GoodsEntry need, Goods more) {
  auto* offer = allTemplates::shopTemplateList->getForgeShopItems(need.goodsTemplateId).gold;
  // Owning more than needed would give a negative number, hence the lower bound of 0.
  int missing = offer ? static_cast<int>(std::max<int64_t>(0, need.count - world.countOwned(player.hero, need.goodsTemplateId))) : 0;
  if (missing > 0) more.push_back(gold(offer->price * missing));
  // Skipped when gold covers the whole need, which avoids an entry with a count of 0.
  if (missing < need.count) more.push_back({need.goodsTemplateId, need.count - missing});
  return world.pay(player, more);
}

// Counts characters rather than bytes, as a Chinese character takes several bytes in UTF-8. It
// tells the player about the refusal itself, so callers just return.
bool Children::checkName(Player& player, const std::string& name) {
  bool isLengthValid = NameLength::isAllowed(utf8::length(name));
  if (!isLengthValid) world.refuse(player, "名字应为2至6个字");
  return isLengthValid;
}

void Children::activate(Player& player, const ChildName& request) {
  constexpr int TRIAL_LEVEL = 30;  // old enough for skills and equipment
  constexpr int INITIAL_GROWTH = 10;
  constexpr int CIRCLE_CARD_ID = 709017;
  auto& child = stateOf(player).child;
  auto& row = allTemplates::childTemplateList->first();
  if (child.level > 0) return world.refuseSilently(player);  // the player has tapped twice
  if (player.level < NewModuleLevelConfig::child)
    return world.refuse(player, formatText("%s级后才能激活仙童", int{NewModuleLevelConfig::child}));
  // The name is checked first, so an invalid one costs nothing.
  if (!checkName(player, request.name) || !payWithItemsOrGold(player, entryAt(row.itemList, 0))) return;
  child = {.sex = world.randomInt(1, 2), .childName = request.name, .level = player.hero.isOnTrial() ? TRIAL_LEVEL : 1};
  for (auto& attribute : row.baseAttreList) child.groupUpList.push_back({attribute.propertyId, INITIAL_GROWTH});
  // Keeps the total equal to the sum of the growth values: four attributes at 10 each give 40.
  // teach() adds the same gain to both sides.
  child.totleNum = static_cast<int>(child.groupUpList.size()) * INITIAL_GROWTH;
  if (player.hero.isOnTrial()) world.give(player, {{ChildPiece::STONE_ID_BY_SHAPE[0], 4}, {CIRCLE_CARD_ID, 2}});
  refresh(player);
}

void Children::rename(Player& player, const ChildName& request) {
  if (stateOf(player).child.level == 0) return world.refuse(player, "仙童尚未激活");
  // Comes before the payment, so that no card is spent on a name that stays the same.
  if (stateOf(player).child.childName == request.name) return world.refuse(player, "仙童已经叫这个名字了");
  if (!checkName(player, request.name) || !world.pay(player, {{CategoryType::CHANGE_NAME_CARD, 1}})) return;
  stateOf(player).child.childName = request.name;
  refresh(player);
}

// child.time is the moment when the wait for the next level ends. Levelling up before then is
// possible at a price that depends on the time left; otherwise the price is not positive and
// nothing is charged.
void Children::levelUp(Player& player) {
  constexpr int WAIT_SECONDS_PER_LEVEL = 120;
  auto& child = stateOf(player).child;
  if (child.level == 0 || child.level >= ChildInfoRecord::MAX_LEVEL) return world.refuse(player, "仙童现在无法升级");
  int price = skipWaitPrice(child.time - world.now(), hasWaitDiscount(player.hero));
  if (price > 0 && !world.pay(player, {gold(price)})) return;
  ++child.level;
  // The level has already risen here, so the wait grows with the new level: reaching level 2 adds
  // 120 * 2 = 240.
  child.time = world.now() + WAIT_SECONDS_PER_LEVEL * child.level;
  refresh(player);
}

// Each lesson raises the lowest growth value, the first one on a tie, which keeps the attributes
// close together.
void Children::teach(Player& player) {
  constexpr int MAX_GROWTH_PER_LESSON = 5;
  auto& child = stateOf(player).child;
  auto* stage = allTemplates::childStageTemplateList->getTemplate(world.feature<Marriages>().ringGradeOf(player.id) + 1);
  auto weakest = std::ranges::min_element(child.groupUpList, {}, &ChildGrowth::value);
  // The list is empty until activate() fills it, so that test must precede the access to
  // weakest->value. If even the lowest value is at the limit, all of them are, and no lesson could
  // help.
  if (!stage || weakest == child.groupUpList.end() || weakest->value >= stage->top) return world.refuse(player, "成长已达到当前品阶的上限");
  if (!payWithItemsOrGold(player, entryAt(allTemplates::childTemplateList->first().teachList, 0))) return;
  // The last lesson before the limit may give less: with a limit of 52 and a value of 50, the gain
  // is 2 instead of 5.
  int gain = std::min(MAX_GROWTH_PER_LESSON, stage->top - weakest->value);
  weakest->value += gain;
  child.totleNum += gain;
  refresh(player);
}

void Children::raiseLook(Player& player, const ChildLookStep& step) {
  auto& child = stateOf(player).child;
  auto* owned = findBy(child.outLookList, step.look.id, &ChildLook::id);
  auto* row = childLookRow(step.look.id, child.sex, step.level);
  // A look that is not owned must be requested at level 0, and one owned at level 2 only at level
  // 3. A repeated request is therefore refused before it can be charged again.
  int nextLevel = owned ? owned->level + 1 : 0;
  if (!row || step.level != nextLevel) return world.refuse(player, "现在无法提升这个外形");
  if (!world.pay(player, goodsOf(row->itemList))) return;
  if (owned) ++owned->level;
  else child.outLookList.push_back({row->id, row->type});
  refresh(player);
}

// Switches looks within the requested kind only, so a costume and a circle can be worn together.
void Children::wear(Player& player, const ChildLookRequest& request) {
  auto& child = stateOf(player).child;
  if (child.level == 0 || (request.id && !contains(child.outLookList, request.id, &ChildLook::id)))
    return world.refuse(player, "还没有这个外形");
  for (auto& look : child.outLookList)
    if (look.kind == request.kind) look.worn = look.id == request.id;
  refresh(player);
}

void Children::attack(Player& player, const AttackRequest& request) {
  auto child = states_.read(player.id).child;
  auto* skill = allTemplates::skillTemplateList->getTemplate(request.skillId);
  bool isDefaultSkill = request.skillId == CompanionFacts::PET_DEFAULT_SKILL_ID;
  // The default skill needs no entry in the child's skill list; any other skill must be in it.
  bool isKnown = isDefaultSkill || contains(child.bagSkillList, request.skillId, &ChildSkill::skillId);
  if (child.level == 0 || !skill || !isKnown)
    return world.reportInvalidRequest(player, "lets its child strike with a skill that it does not have");
  Attributes attributes;
  attributes.add(propertiesOf(player.hero), isDefaultSkill ? 1 : 2);
  world.fight.attackWithFollower(player, SceneObjType::child, attributes.powers(), *skill, request);
}

void Features::addChildren(World& world) { world.feature<Children>(); }

}  // namespace sandbox
