/*
 * Answers which special rules apply to a dungeon. A constant table pairs ids, or ranges of
 * consecutive ids, with lists of rules, and has() looks up the row for an id and searches its
 * list. The named questions in the header are thin wrappers around has(), many of them negated, so
 * an id without a row gives the ordinary answer to each. Nothing here changes at run time, so a
 * dungeon's behaviour is changed by editing its row.
 */
#include "data/static/copies/copy_rules.h"

#include <algorithm>
#include <initializer_list>

#include "data/static/copies/copy_id.h"
#include "engine/base/find.h"

using namespace CopyId;

namespace CopyRules {
namespace {

// The lists refer to arrays that live as long as ROWS, because Row is a plain aggregate that is
// filled in place. A constructor that takes the list would end that.
struct Row {
  int copyId;
  std::initializer_list<Rule> rules;
  // Defaults to the row's own copyId, so a row without a third value covers exactly one dungeon.
  int lastCopyId = copyId;  // several dungeons with consecutive ids may share a row
};

// The ranges must not overlap: has() stops at the first row that fits and does not merge the rules
// of several rows.
constexpr Row ROWS[] = {
    {DUJIE, {UncountedEntries, OpensTribulationAfterwards}},
    {MIJING, {OpensTribulationAfterwards}},
    {LIANYU, {FeatureShowsResult}},
    {DATI,
     {NoTimeAndMonsterInfo, AutoTargetsPlayers, HideableOpponents, LentSkillsOnly, NoAutoFight, NoMounts, NoMountTip, NoPets, NoFairies,
      NoTitles}},
    {SKYDREAMLAND, {PublicMap, NoTimeAndMonsterInfo, CampsFight, RevivalOnTheSpot, HitsStopGathering, NoMounts}},
    {CHAOS,
     {NoTimeAndMonsterInfo, CampsFight, NoAutoFight, RevivalOnTheSpot, HitsStopGathering, NoMounts, NoMagicCircles, NoDragonSouls,
      NoFootprints, TwoCampIcons}},
    {TAOYUAN, {ResultOnLeaving, GainsInDropInfo, RevivalOnTheSpot}},
    {XM_FIRST, {ResultOnLeaving}, XM_LAST},
    {YUANGU,
     {NoTimeAndMonsterInfo, CampsFight, MonstersHaveCamps, AutoTargetsPlayers, NoTapsOnAllies, NoAutoFight, RevivalOnTheSpot, NoPetFigures,
      NoFairies, TemporaryTitles, NoGuildNames, ThreeCampIcons}},
    {ZHANXIAN, {NoTimeAndMonsterInfo, LeavingIsDefeat, NoAutoFight, NoRevival}},
    {YICHUI, {NoTimeAndMonsterInfo, NoPlayerFights, LentSkillsOnly, PicksUpDrops, NoPets, NoFairies, NoTitles}},
    {TANBAO, {NoTimeAndMonsterInfo, LentSkillsOnly, NoAutoFight, PicksUpDrops, GatheringRace, NoPets, NoFairies, NoTitles}},
    {BANGZHAN,
     {NoTimeAndMonsterInfo, GuildsFight, OtherGuildsAreRed, GuildsOwnMonsters, NoTapsOnAllies, NoAutoFight, RevivalOnTheSpot, NoMounts,
      NoPetFigures, NoFairies, NoWings, NoDragonSouls, NoTitles}},
    {MATERIAL, {ExtraVipEntries, ResultOnLeaving, ResultWithoutVictory, RewardsByWeekday, GainsInDropInfo}},
    {EXPEDITION, {ResultOnLeaving, GainsInDropInfo}},
    {DEFENED, {NoTimeAndMonsterInfo, CampsFight, MonstersHaveCamps, NoTapsOnPlayers, NoMonsterHealth}},
    {BOSSVIP1, {ResultOnLeaving, GainsInDropInfo, RevivalOnTheSpot}, BOSSVIP3},
    {TREASURE, {UncountedEntries, GainsInDropInfo}},
    {STARCRAFT, {NoTimeAndMonsterInfo, OtherPlayersAreRed, NoAutoFight, NoMounts, NoFairies, NoDragonSouls}},
    {CROSSBOSS,
     {NoTimeAndMonsterInfo, GuildsFight, HideableOpponents, RevivalOnTheSpot, NoMounts, NoPetFigures, NoFairies, NoWings, NoDragonSouls,
      NoTitles}},
    {DEMON, {GainsInDropInfo}},
    {MINESWEEPER, {NoTimeAndMonsterInfo, FeatureShowsResult, GainsInDropInfo, LentSkillsOnly, NoAutoFight, NoMounts, NoPets, NoFairies}},
    {QIN_QI_LINGJING, {UncountedEntries}},
    {SHU_LINGJING, {UncountedEntries, NoTimeAndMonsterInfo, FeatureShowsResult}},
    {HUA_LINGJING, {UncountedEntries, NoTimeAndMonsterInfo, FeatureShowsResult}},
};

}  // namespace

bool has(int copyId, Rule rule) {
  // With id 20005, the row from XM_FIRST to XM_LAST fits, since 20001 <= 20005 <= 20014. With -1
  // no row fits, and the end test below keeps the missing row from being read.
  auto* row = std::ranges::find_if(ROWS, [copyId](const Row& each) { return each.copyId <= copyId && copyId <= each.lastCopyId; });
  return row != std::end(ROWS) && contains(row->rules, rule);
}

}  // namespace CopyRules
