/*
 * Builds a leaderboard from the current heroes or guilds each time a page is requested, and keeps
 * no ranking between requests. sendPage() checks the request and cuts out the page,
 * rankedEntries() collects, sorts and numbers the entries, and entryOf() fills in one hero. The
 * arena places and the guild entries come through `arenaPlace` and `guildEntries`, which may be
 * unset.
 */
#include "sandbox/leaderboards/leaderboards.h"

#include "data/static/companions/companion_template.h"
#include "sandbox/companions/companions.h"
#include "sandbox/leaderboards/pages.h"
#include "sandbox/map/sight.h"
#include "sandbox/treasures/magic_treasures.h"
#include "sandbox/veins/veins.h"

namespace sandbox {

namespace {

constexpr size_t MAX_ENTRIES = 50;

// Maps the boards that rank companions to their kind. entryOf() uses the result as a condition, so
// `none` has to convert to false.
CompanionKind::Kind companionKindOf(RankKind kind) {
  switch (kind) {
    case RankKind::rider: return CompanionKind::rider;
    case RankKind::pet: return CompanionKind::pet;
    case RankKind::wing: return CompanionKind::wing;
    case RankKind::god: return CompanionKind::god;
    case RankKind::sprite: return CompanionKind::sprite;
    case RankKind::fazhen: return CompanionKind::fazhen;
    case RankKind::longhun: return CompanionKind::longhun;
    default: return CompanionKind::none;
  }
}

// Sort key of an entry: entries with greater keys rank higher.
std::pair<int, int> sortKey(const RankItemInfo& entry, RankKind kind) {
  switch (kind) {
    case RankKind::level: return {entry.level, entry.personFight};
    case RankKind::fight: return {entry.personFight, entry.level};
    // A lower arena place is better, so it is negated: place 1 becomes -1 and sorts above place 5
    // with -5.
    case RankKind::arena: return {-entry.othersFight, entry.personFight};
    case RankKind::club: return {entry.othersFight, entry.level};
    default: return {entry.stage, entry.othersFight};
  }
}

}  // namespace

Leaderboards::Leaderboards(World& theWorld) : Feature(theWorld) { on(MessageType::RANK_INFO, &Leaderboards::sendPage); }

// Returns nothing for a hero who does not belong on this board. `stage` and `othersFight` change
// their meaning with the board; for the arena, `othersFight` holds the place.
std::optional<RankItemInfo> Leaderboards::entryOf(const Hero& hero, RankKind kind) {
  auto figure = world.sight.figure(hero);
  RankItemInfo entry{.userId = hero.id,
                     .level = hero.level,
                     .career = hero.career,
                     .personFight = figure.combat,
                     .serverId = hero.server,
                     .vipLevel = figure.vipLevel,
                     .userName = hero.name,
                     .clubName = figure.guildName};
  // These two boards rank by level and power, which each hero has, so nobody is left out.
  if (kind == RankKind::level || kind == RankKind::fight) return entry;
  if (kind == RankKind::fabao) entry.stage = world.feature<MagicTreasures>().levelsOf(hero);
  if (kind == RankKind::lingmai) entry.stage = world.feature<Veins>().levelOf(hero);
  if (kind == RankKind::arena && arenaPlace) entry.othersFight = arenaPlace(hero);
  if (auto companion = companionKindOf(kind)) {
    entry.stage = world.feature<Companions>().read(hero, companion).stage;
    auto* row = companionFacts(companion).stageRow(entry.stage);
    // A stage without a table row means there is no companion to show, so the hero is left out.
    if (!row) return {};
    entry.otherName = row->name;
    entry.othersFight = world.feature<Companions>().combatPower(hero, companion);
  }
  // Heroes who have neither a stage nor a value here are dropped, for instance those with an arena
  // place of 0.
  return entry.stage > 0 || entry.othersFight > 0 ? std::optional(entry) : std::nullopt;
}

std::vector<RankItemInfo> Leaderboards::rankedEntries(RankKind kind) {
  std::vector<RankItemInfo> entries;
  if (kind != RankKind::club) {
    for (auto* hero : world.allHeroes())
      if (auto entry = entryOf(*hero, kind)) entries.push_back(*entry);
  } else if (guildEntries) {
    entries = guildEntries();
  }
  std::ranges::stable_sort(entries, std::greater{}, [kind](auto& entry) { return sortKey(entry, kind); });
  // Cut after sorting and before numbering, so ranks run from 1 to at most 50.
  entries.resize(std::min(entries.size(), MAX_ENTRIES));
  for (auto [rank, entry] : numbered(entries)) entry.rank = rank;
  return entries;
}

void Leaderboards::sendPage(Player& player, const RankInfoRequest& request) {
  if (request.kind < RankKind::level || request.kind > RankKind::club || request.page < 1 || request.count < 1)
    return world.reportInvalidRequest(player, "asks for a page that no leaderboard has");
  auto entries = rankedEntries(request.kind);
  // On the guild board the entries carry guild ids in `userId`, so the player's own rank is found
  // through the guild.
  int64_t ownId = request.kind == RankKind::club ? world.sight.figure(player.hero).guildId : player.id;
  RankInfoRecord page{.kind = request.kind, .pages = pageOf(static_cast<int>(entries.size()), request.count)};
  for (auto& entry : entries) {
    // Checked for each entry and not just those on the requested page. A player below the last
    // listed place keeps the default rank.
    if (entry.userId == ownId) page.ownRank = entry.rank;
    if (pageOf(entry.rank, request.count) == request.page) page.entries.push_back(entry);
  }
  player.send(MessageType::RANK_INFO, page);
}

void Features::addLeaderboards(World& world) { world.feature<Leaderboards>(); }

}  // namespace sandbox
