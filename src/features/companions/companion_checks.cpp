/*
 * Compares what a companion can still take with what the bag holds, and registers the results as
 * conditions for red dots. Each companion gets a general check and, depending on its kind, one for
 * talents and a request for activation. The wing's runes have a check of their own. The registered
 * conditions run later, on model events, bag changes or level-ups, and read the models afresh each
 * time.
 */
#include "features/companions/companion_checks.h"

#include "core/events/companions.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/companion_template.h"
#include "data/static/companions/wing_rune_template.h"
#include "engine/base/find.h"
#include "features/companions/companion_tabs.h"
#include "guide/red_dots/bag_tally.h"
#include "guide/red_dots/player_info_tester.h"
#include "protocol/companions.h"

int64_t countAdvanceItems(const Companion& companion) {
  return BagTally::stageUpItems(companion.facts.advanceItem.category, companion.stage);
}

int countUsablePills(const Companion& companion, CompanionFacts::Pill pill) {
  // The smaller number wins: if the companion can take 3 more and the bag holds 20, the result is
  // 3. The comparison is made in 64 bits, before the cast to int.
  return static_cast<int>(std::min<int64_t>(companion.pillsToMaximum(pill), BagTally::ofCategory(companion.facts.pills[pill].category)));
}

bool canRaiseSkill(int level) {
  auto [grade, count] = booksForNextLevel(level);
  // A count of 0 means that there is no further level to buy. Without the first test, an empty bag
  // would satisfy 0 >= 0 and every such skill would look raisable.
  return count > 0 && BagTally::skillBooks(grade) >= count;
}

int firstAffordableTalent(const Companion& companion) {
  TalentRules rules(companion.kind);
  for (auto [slotNumber, level] : numbered(companion.talentList))
    if (TalentRules::affordableLevels(level, models::goodsInfoList->getGoodsCount(rules.itemId(slotNumber))) > 0) return slotNumber;
  return 0;
}

Runes ownRunes() {
  auto& wing = models::companions->of(CompanionKind::wing);
  return {wing.mainRuneLevel, wing.runeList};
}

bool canRaiseRune(int slotNumber) {
  Runes runes = ownRunes();
  return runes.affordableLevels(slotNumber, models::goodsInfoList->getGoodsCount(runes.itemForNextLevel(slotNumber))) > 0;
}

namespace {

// Items for advancing count only during the first stages, because later on the player nearly always has some.
bool needsRedDot(const Companion& companion) {
  auto* row = companion.getTemplate();
  if (!row) return false;
  // Pills are checked before the hero's level, so usable pills raise the dot even below the
  // companion's minimum level. Items for advancing and skill books do not.
  if (std::ranges::any_of(CompanionFacts::PILLS, [&](auto pill) { return countUsablePills(companion, pill) > 0; })) return true;
  if (selfInfo().level < companion.facts.minPlayerLevel) return false;
  if (companion.stage < CompanionStage::MIN_FOR_TALENTS && countAdvanceItems(companion) >= row->needItemCount) return true;
  return std::ranges::any_of(companion.skillList, [](auto& skill) { return canRaiseSkill(skill.second); });
}

bool canRaiseAnyRune() {
  // Below this stage the runes raise no dot, whatever the bag holds.
  if (models::companions->of(CompanionKind::wing).stage < CompanionStage::MIN_FOR_TALENTS) return false;
  // The count starts at the main rune and includes the last side rune.
  for (int slotNumber = Runes::MAIN; slotNumber <= WingRuneTemplateInfo::SIDE_RUNES; ++slotNumber)
    if (canRaiseRune(slotNumber)) return true;
  return false;
}

// The conditions keep a reference to the companion and run long after this function returns, so
// the argument must be the model's own object and not a temporary copy.
void addChecksOf(Companion& companion) {
  using namespace GlobalEventType;
  auto& checks = playerInfoTester();
  auto kind = companion.kind;
  auto popType = tabsOf(kind).popType;
  bool hasTalents = CompanionKind::hasTalents(kind);
  checks
      .add({.type = popType,
            .reminder = hasTalents ? Reminder::petOrMount : Reminder::otherCompanion,
            .count = [&] { return needsRedDot(companion); }})
      .on(companion, companion_info)
      .at(Moment::bag, Moment::levelUp);
  // The talents get a separate dot, which also follows changes of stage, because reaching
  // MIN_FOR_TALENTS can turn it on without new items.
  if (hasTalents)
    checks
        .add({.type = popType,
              .part = Dot::talents,
              .reminder = kind == CompanionKind::pet ? Reminder::petTalent : Reminder::riderTalent,
              .count = [&] { return companion.stage >= CompanionStage::MIN_FOR_TALENTS && firstAffordableTalent(companion) > 0; }})
        .on(companion, companion_stage, companion_talents)
        .at(Moment::bag);
  if (CompanionKind::canHide(kind))  // asks the server to activate the magic circle or the dragon soul once the hero's level suffices
    checks.at(
        Moment::levelUp,
        [&] {
          // Stage 0 means not activated yet, so later level-ups send no further request. The kind
          // is read from the companion because the local variable, captured by reference, no
          // longer exists when this runs.
          if (companion.stage == 0) CommonMessageAdder::requestCompanionActivation(companion.kind);
        },
        companion.facts.minPlayerLevel);
}

}  // namespace

void addCompanionChecks() {
  // Iterates by reference, since the checks hold on to the companions in the model.
  for (auto& companion : models::companions->all) addChecksOf(companion);
  // Registered once, outside the loop, because only the wing has runes.
  playerInfoTester()
      .add({.type = PopType::wingRune, .reminder = Reminder::wingRune, .count = canRaiseAnyRune})
      .on(models::companions->of(CompanionKind::wing), GlobalEventType::companion_info)
      .at(Moment::bag);
}
