#include "data/static/copies/copy_rules.h"

#include <algorithm>
#include <initializer_list>

#include "data/static/copies/copy_id.h"
#include "engine/base/find.h"

using namespace CopyId;

namespace CopyRules {
namespace {

struct Row {
  int copyId;
  std::initializer_list<Rule> rules;
  int lastCopyId = copyId;  // several dungeons with consecutive ids may share a row
};

constexpr Row ROWS[] = {
    {DUJIE, {UncountedEntries, LeadsToTribulation}},
    {MIJING, {LeadsToTribulation}},
    {LIANYU, {OwnResult}},
    {DATI,
     {NoTimeAndMonsterInfo, TargetsPlayers, HideableOpponents, OwnSkillsOnly, NoAutoFight, NoMounts, NoMountTip, NoPets, NoFairies,
      NoTitles}},
    {SKYDREAMLAND, {PublicMap, NoTimeAndMonsterInfo, Camps, RevivalOnTheSpot, HitsStopGathering, NoMounts}},
    {CHAOS,
     {NoTimeAndMonsterInfo, Camps, NoAutoFight, RevivalOnTheSpot, HitsStopGathering, NoMounts, NoMagicCircles, NoDragonSouls, NoFootprints,
      TwoCampIcons}},
    {TAOYUAN, {ResultOnLeaving, CountsDrops, RevivalOnTheSpot}},
    {XM_FIRST, {ResultOnLeaving}, XM_LAST},
    {YUANGU,
     {NoTimeAndMonsterInfo, Camps, MonsterCamps, TargetsPlayers, NoTapsOnAllies, NoAutoFight, RevivalOnTheSpot, NoPetFigures, NoFairies,
      TemporaryTitles, NoGuildNames, ThreeCampIcons}},
    {ZHANXIAN, {NoTimeAndMonsterInfo, LostOnLeaving, NoAutoFight, NoRevival}},
    {YICHUI, {NoTimeAndMonsterInfo, NoPlayerFights, OwnSkillsOnly, PicksUpDrops, NoPets, NoFairies, NoTitles}},
    {TANBAO, {NoTimeAndMonsterInfo, OwnSkillsOnly, NoAutoFight, PicksUpDrops, GatheringRace, NoPets, NoFairies, NoTitles}},
    {BANGZHAN,
     {NoTimeAndMonsterInfo, GuildsFight, RedGuilds, GuildGuards, NoTapsOnAllies, NoAutoFight, RevivalOnTheSpot, NoMounts, NoPetFigures,
      NoFairies, NoWings, NoDragonSouls, NoTitles}},
    {MATERIAL, {VipEntries, ResultOnLeaving, ResultWithoutVictory, RewardsByDay, CountsDrops}},
    {EXPEDITION, {ResultOnLeaving, CountsDrops}},
    {DEFENED, {NoTimeAndMonsterInfo, Camps, MonsterCamps, NoTapsOnPlayers, NoMonsterHealth}},
    {BOSSVIP1, {ResultOnLeaving, CountsDrops, RevivalOnTheSpot}, BOSSVIP3},
    {TREASURE, {UncountedEntries, CountsDrops}},
    {STARCRAFT, {NoTimeAndMonsterInfo, RedPlayers, NoAutoFight, NoMounts, NoFairies, NoDragonSouls}},
    {CROSSBOSS,
     {NoTimeAndMonsterInfo, GuildsFight, HideableOpponents, RevivalOnTheSpot, NoMounts, NoPetFigures, NoFairies, NoWings, NoDragonSouls,
      NoTitles}},
    {DEMON, {CountsDrops}},
    {MINESWEEPER, {NoTimeAndMonsterInfo, OwnResult, CountsDrops, OwnSkillsOnly, NoAutoFight, NoMounts, NoPets, NoFairies}},
    {QIN_QI_LINGJING, {UncountedEntries}},
    {SHU_LINGJING, {UncountedEntries, NoTimeAndMonsterInfo, OwnResult}},
    {HUA_LINGJING, {UncountedEntries, NoTimeAndMonsterInfo, OwnResult}},
};

}  // namespace

bool has(int copyId, Rule rule) {
  auto* row = std::ranges::find_if(ROWS, [copyId](const Row& each) { return each.copyId <= copyId && copyId <= each.lastCopyId; });
  return row != std::end(ROWS) && contains(row->rules, rule);
}

}  // namespace CopyRules
