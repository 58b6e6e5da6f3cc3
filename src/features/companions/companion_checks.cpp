#include "features/companions/companion_checks.h"

#include "core/events/companion.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/companion_template.h"
#include "data/static/companions/wing_rune_template.h"
#include "features/companions/companion_tabs.h"
#include "guide/red_dots/bag_tally.h"
#include "guide/red_dots/player_info_tester.h"
#include "protocol/companions.h"

int64_t advanceItemsFor(const Companion& companion) {
  return BagTally::stageUpItems(companion.facts.advanceItem.category, companion.stage);
}

int pillsToTake(const Companion& companion, CompanionFacts::Pill pill) {
  return static_cast<int>(std::min<int64_t>(companion.pillRoom(pill), BagTally::ofCategory(companion.facts.pills[pill].category)));
}

bool canRaiseSkill(int level) {
  auto [grade, count] = booksToRaise(level);
  return count > 0 && BagTally::skillBooks(grade) >= count;
}

int firstAffordableTalent(const Companion& companion) {
  int place = 0;
  for (int level : companion.talentList)
    if (TalentRules::affordableLevels(level, models::goodsInfoList->getGoodsCount(TalentRules(companion.kind).item(++place))) > 0)
      return place;
  return 0;
}

Runes ownRunes() {
  auto& wing = models::companions->of(CompanionKind::wing);
  return {wing.mainRuneLevel, wing.runeList};
}

bool canRaiseRune(int place) {
  Runes runes = ownRunes();
  return runes.affordableLevels(place, models::goodsInfoList->getGoodsCount(runes.item(place))) > 0;
}

namespace {

// Whether the companion gets a red dot. Items for advancing are considered only during the first stages, because later on the player nearly
// always has some.
bool canGrow(const Companion& companion) {
  auto* row = companion.getTemplate();
  if (!row) return false;
  if (std::ranges::any_of(CompanionFacts::PILLS, [&](auto pill) { return pillsToTake(companion, pill) > 0; })) return true;
  if (selfInfo().level < companion.facts.level) return false;
  if (companion.stage < CompanionStage::TALENTS && advanceItemsFor(companion) >= row->needItemCount) return true;
  return std::ranges::any_of(companion.skillList, [](auto& skill) { return canRaiseSkill(skill.second); });
}

bool canRaiseAnyRune() {
  if (models::companions->of(CompanionKind::wing).stage < CompanionStage::TALENTS) return false;
  for (int place = Runes::MAIN; place <= WingRuneTemplateInfo::SIDE_RUNES; ++place)
    if (canRaiseRune(place)) return true;
  return false;
}

void addChecksOf(Companion& companion) {
  using namespace GlobalEventType;
  constexpr int TALENT_PART = 1;
  auto& checks = playerInfoTester();
  int kind = companion.kind, dot = tabsOf(kind).dot;
  bool talented = CompanionKind::hasTalents(kind);
  checks
      .add({.type = dot,
            .reminder = talented ? Reminder::petOrRider : Reminder::otherCompanion,
            .count = [&] { return canGrow(companion); }})
      .on(companion, companion_info)
      .at(Moment::bag, Moment::levelUp);
  if (talented)
    checks
        .add({.type = dot,
              .part = TALENT_PART,
              .reminder = kind == CompanionKind::pet ? Reminder::petTalent : Reminder::riderTalent,
              .count = [&] { return companion.stage >= CompanionStage::TALENTS && firstAffordableTalent(companion) > 0; }})
        .on(companion, companion_stage, companion_talents)
        .at(Moment::bag);
  if (CompanionKind::canHide(kind))  // asks the server to activate the magic circle or the dragon soul once the hero's level suffices
    checks.at(
        Moment::levelUp,
        [&] {
          if (companion.stage == 0) CommonMessageAdder::sendActiveCompanion(companion.kind);
        },
        companion.facts.level);
}

}  // namespace

void addCompanionChecks() {
  for (auto& companion : models::companions->all) addChecksOf(companion);
  playerInfoTester()
      .add({.type = PopType::wingRune, .reminder = Reminder::wingRune, .count = canRaiseAnyRune})
      .on(models::companions->of(CompanionKind::wing), GlobalEventType::companion_info)
      .at(Moment::bag);
}
