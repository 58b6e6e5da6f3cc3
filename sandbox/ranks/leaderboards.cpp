/*
 * Computes a leaderboard from scratch for each request and sends one page of it. board() collects
 * entries, from entryOf() for heroes or from guilds() for the club board, then sorts them by
 * meritOf(), cuts the list and numbers the places. tellPage() checks the request first and takes
 * both the page and the player's own place from the finished board. The boards of guilds and arena
 * depend on the two function members that other topics set.
 */
#include "sandbox/ranks/leaderboards.h"

#include "data/static/companions/companion_template.h"
#include "sandbox/companions/companions.h"
#include "sandbox/hero/veins.h"
#include "sandbox/map/sight.h"
#include "sandbox/treasures/magic_treasures.h"

namespace sandbox {

namespace {

constexpr size_t PLACES = 50;

// Returns 0 for boards that aren't about companions. From wing to longhun the kind is found by its
// offset, so both enumerations must keep the same order there: the board two after wing belongs to
// the companion two after wing.
int companionOfBoard(int kind) {
  if (kind == RankKind::rider) return CompanionKind::rider;
  if (kind == RankKind::pet) return CompanionKind::pet;
  return kind >= RankKind::wing && kind <= RankKind::longhun ? kind - RankKind::wing + CompanionKind::wing : 0;
}

// Sort key of an entry: entries with greater keys rank higher.
std::pair<int, int> meritOf(const RankItemInfo& entry, int kind) {
  // The second number decides ties in the first. Arena places are negated because a lower place is
  // better: place 1 gives -1, which beats -5 for place 5.
  switch (kind) {
    case RankKind::level: return {entry.level, entry.personFight};
    case RankKind::fight: return {entry.personFight, entry.level};
    case RankKind::arena: return {-entry.othersFight, entry.personFight};
    case RankKind::club: return {entry.othersFight, entry.level};
    default: return {entry.stage, entry.othersFight};
  }
}

}  // namespace

Leaderboards::Leaderboards(World& theWorld) : Topic(theWorld) { on(MessageType::RANK_INFO, &Leaderboards::tellPage); }

std::optional<RankItemInfo> Leaderboards::entryOf(const Hero& hero, int kind) {
  auto figure = world.sight.figure(hero);
  RankItemInfo entry{.userId = hero.id,
                     .level = hero.level,
                     .career = hero.career,
                     .personFight = figure.combat,
                     .serverId = hero.server,
                     .vipLevel = figure.vipLevel,
                     .userName = hero.name,
                     .clubName = figure.guildName};
  // These two boards return early, since their entries have no stage or othersFight and would fail
  // the test at the end.
  if (kind == RankKind::level || kind == RankKind::fight) return entry;
  if (kind == RankKind::fabao) entry.stage = world.topic<MagicTreasures>().levelsOf(hero);
  if (kind == RankKind::lingmai) entry.stage = world.topic<Veins>().levelOf(hero);
  // Without a place in the arena othersFight is 0, and the last line drops the hero.
  if (kind == RankKind::arena && arenaPlace) entry.othersFight = arenaPlace(hero);
  if (int companion = companionOfBoard(kind)) {
    entry.stage = world.topic<Companions>().read(hero, companion).stage;
    auto* row = companionFacts(companion).stageRow(entry.stage);
    // A stage without a row in the table has no name to show, so the hero is left off the board.
    if (!row) return {};
    entry.otherName = row->name;
    entry.othersFight = world.topic<Companions>().fight(hero, companion);
  }
  return entry.stage > 0 || entry.othersFight > 0 ? std::optional(entry) : std::nullopt;
}

std::vector<RankItemInfo> Leaderboards::board(int kind) {
  std::vector<RankItemInfo> entries;
  if (kind != RankKind::club) {
    for (auto* hero : world.everybody())
      if (auto entry = entryOf(*hero, kind)) entries.push_back(*entry);
  } else if (guilds) {
    entries = guilds();
  }
  // Heroes equal in both numbers keep their earlier order, and still get different places below.
  std::ranges::stable_sort(entries, std::greater{}, [kind](auto& entry) { return meritOf(entry, kind); });
  entries.resize(std::min(entries.size(), PLACES));
  for (int place = 1; auto& entry : entries) entry.rank = place++;
  return entries;
}

void Leaderboards::tellPage(Player& player, const RankInfoRequest& request) {
  // Also guards the arithmetic below, which divides by count and numbers pages from 1.
  if (request.kind < RankKind::level || request.kind > RankKind::club || request.page < 1 || request.count < 1)
    return world.complain(player, "asks for a page that no leaderboard has");
  auto entries = board(request.kind);
  // On the club board userId is compared with a guild's id, so guilds() must put that id there.
  int64_t ownId = request.kind == RankKind::club ? world.sight.figure(player.hero).guildId : player.id;
  // Rounds up: 12 entries at 5 a page make 16 / 5 = 3 pages, and ranks 11 and 12 fall on page 3.
  RankInfoRecord page{.kind = request.kind, .pages = (static_cast<int>(entries.size()) + request.count - 1) / request.count};
  for (auto& entry : entries) {
    // A player outside the first fifty keeps the default ownRank.
    if (entry.userId == ownId) page.ownRank = entry.rank;
    if ((entry.rank - 1) / request.count + 1 == request.page) page.entries.push_back(entry);
  }
  player.send(MessageType::RANK_INFO, page);
}

template class Listed<Leaderboards>;

}  // namespace sandbox
