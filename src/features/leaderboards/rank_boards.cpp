/*
 * Describes the leaderboards and turns their entries into columns of text. BOARDS ties each kind
 * of ranking to its view, inspection page, companion and feature tab. Entries from the rankings go
 * straight through columns(); for the player's own row, ownColumns() first has ownEntry() build an
 * entry from the local models, so both are formatted alike. The fields of RankItemInfo change
 * meaning with the board, so ownEntry() and columns() must agree for every kind.
 */
#include "features/leaderboards/rank_boards.h"

#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/arena/arena_info.h"
#include "data/model/companions/companions.h"
#include "data/model/goods/fabao_info.h"
#include "data/model/hero/ling_mai_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/inspection.h"
#include "data/model/people/league_info.h"
#include "data/model/rank/rank_info.h"
#include "data/static/companions/companion_template.h"
#include "data/static/goods/fabao_template.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/lingmai_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/people/league_template.h"
#include "ui/kit/windows/ui_panel_container.h"

namespace {

namespace Tab = PanelTab;
using Page = InspectPage;
namespace Own = CompanionKind;
namespace From = NewModuleLevelConfig;

// The last two values are the lowest level for openFeature() and the text shown when the companion
// is missing. Fazhen and longhun have a level but no text, so openFeature() does not check whether
// the player owns one.
const RankBoard BOARDS[] = {
    {RankKind::club, "RankClubView", Page::role, Own::none, Tab::league, From::clubLevel},
    {RankKind::fight, "RankFightView", Page::role, Own::none, Tab::property},
    {RankKind::level, "RankLevelView", Page::role, Own::none, Tab::property},
    {RankKind::rider, "RankRiderView", Page::rider, Own::rider, Tab::rider, 0, Word::needsMount},
    {RankKind::pet, "RankPetView", Page::pet, Own::pet, Tab::pet, 0, Word::needsPet},
    {RankKind::wing, "RankWingView", Page::wing, Own::wing, Tab::wing, 0, Word::needsWing},
    {RankKind::god, "RankGodView", Page::god, Own::god, Tab::god, 0, Word::needsGod},
    {RankKind::sprite, "RankSpriteView", Page::sprite, Own::sprite, Tab::sprite, 0, Word::needsSprite},
    {RankKind::fazhen, "RankFazhenView", Page::fazhen, Own::fazhen, Tab::fazhen, From::fazhenLevel},
    {RankKind::longhun, "RankLonghunView", Page::longhun, Own::longhun, Tab::longhun, From::longhunLevel},
    {RankKind::fabao, "RankFabaoView", Page::role, Own::none, Tab::fabao, From::fabaoLevel},
    {RankKind::lingmai, "RankLingmaiView", Page::role, Own::none, Tab::lingmai, From::lingmaiLevel},
    {RankKind::arena, "RankArenaView", Page::role, Own::none, Tab::arena, From::warLevel},
};

std::vector<std::string> veinColumns(int level) {
  using Veins = LingMaiTemplateList;
  constexpr int STARS_PER_STAGE = 5;
  // The star cycles from 1 to 5 as the level rises. At 7 times Veins::POINTS, 7 % 5 + 1 gives 3
  // stars; at 10 times, it is back to 1.
  return {Veins::getNameByLevel(level),
          Veins::getStageByLevel(level) + std::to_string(level / Veins::POINTS % STARS_PER_STAGE + 1) + texts(Word::star),
          std::to_string(std::llround(allTemplates::lingmaiTemplateList->getFight(level)))};
}

// Fits the guild into a player's entry: userId holds the guild's id, stage its member count,
// othersFight its total power and userName its master. Without a guild the entry stays empty,
// which ownColumns() recognises by userId 0.
RankItemInfo ownGuildEntry() {
  auto& guild = *models::leagueInfo;
  if (guild.id == 0) return {};
  return {.userId = guild.id,
          .level = guild.level,
          .stage = guild.member,
          .othersFight = guild.totalFight,
          .userName = guild.masterName,
          .clubName = guild.name};
}

}  // namespace

// The span refers to a static array, so it stays valid for the whole run.
std::span<const RankBoard> rankBoards() { return BOARDS; }

std::vector<std::string> RankBoard::columns(const RankItemInfo& entry) const {
  using std::to_string;
  auto career = CareerType::getCareerName(entry.career);
  auto guild = entry.clubName.empty() ? texts(Word::none) : entry.clubName;
  // The same field differs by board: `stage` is the total of levels for fabao, the level for
  // lingmai and the member count for club, while `othersFight` is the rank for arena.
  switch (kind) {
    case RankKind::level: return {career, guild, to_string(entry.level)};
    case RankKind::fight: return {career, guild, to_string(entry.personFight)};
    case RankKind::fabao: return {career, to_string(entry.stage), to_string(entry.stage * FabaoTemplateInfo::FIGHT_PER_LEVEL)};
    // Raises a negative level to 0 before the divisions and lookups.
    case RankKind::lingmai: return veinColumns(std::max(0, entry.stage));
    case RankKind::arena: return {career, to_string(entry.personFight), to_string(entry.othersFight)};
    case RankKind::club:
      return {to_string(entry.level), entry.userName,
              formatText("%s/%s", entry.stage, allTemplates::leagueTemplateList->capacity(entry.level)), to_string(entry.othersFight)};
    // Serves the companion boards; stage 0 leaves its column empty.
    default: return {entry.otherName, entry.stage > 0 ? stageText(entry.stage) : "", to_string(entry.othersFight)};
  }
}

RankItemInfo RankBoard::ownEntry() const {
  if (isOfGuilds()) return ownGuildEntry();
  auto& self = selfInfo();
  RankItemInfo entry{.userId = self.userId,
                     .level = self.level,
                     .career = self.career,
                     .personFight = self.combat,
                     .vipLevel = self.vipLevel,
                     .userName = self.nick,
                     .clubName = self.uniteName};
  // These kinds reuse fields that columns() reads in the same sense, so change both methods
  // together.
  if (kind == RankKind::fabao) entry.stage = models::fabaoInfo->totalLevels();
  if (kind == RankKind::lingmai) entry.stage = models::lingMaiInfo->currentLevel;
  if (kind == RankKind::arena) entry.othersFight = models::arenaInfo->rank;
  if (companionKind) {
    auto& companion = models::companions->of(companionKind);
    entry.stage = companion.stage;
    entry.othersFight = companion.fight;
    // Without a template the name stays empty, but stage and power are still filled in.
    if (auto* row = companion.getTemplate()) entry.otherName = row->name;
  }
  return entry;
}

// An empty result means that the player has nothing to rank: no guild, no companion of this kind,
// or a lingmai level below 1.
std::vector<std::string> RankBoard::ownColumns() const {
  constexpr int MAX_SHOWN_ARENA_RANK = 5000;
  auto entry = ownEntry();
  if ((companionKind || kind == RankKind::lingmai) && entry.stage < 1) return {};
  if (isOfGuilds() && entry.userId == 0) return {};
  auto shown = columns(entry);
  // A rank below 1 is treated like one beyond the limit: 0 and 5001 both show "5000+", while 5000
  // shows as it is. This relies on columns() putting the arena rank last.
  if (kind == RankKind::arena && (entry.othersFight > MAX_SHOWN_ARENA_RANK || entry.othersFight < 1))
    shown.back() = formatText("%s+", MAX_SHOWN_ARENA_RANK);
  return shown;
}

// Checks the level first, so a player who is too low sees the level tip even if the companion is
// missing too.
void RankBoard::openFeature() const {
  if (selfInfo().level < minLevel) return notice().showTip(std::to_string(minLevel) + texts("RankArenaView.text6"));
  if (noCompanionKey && models::companions->of(companionKind).stage == 0) return notice().showTip(texts(noCompanionKey));
  openPage(featureTab);
}
