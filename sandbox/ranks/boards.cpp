/*
 * Builds ranked lists and answers requests for one page of them. Each kind has a function in
 * boards_ that returns its entries best first; of() runs it anew on each call, cuts the list and
 * numbers it. tellPage() then picks the page and the player's own place from that list.
 */
#include "sandbox/ranks/boards.h"

#include <algorithm>

#include "protocol/world.h"
#include "sandbox/map/sight.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr size_t PLACES_ON_A_BOARD = 50;

Boards::Boards(World& theWorld) : Topic(theWorld) {
  on(MessageType::RANK_INFO, &Boards::tellPage);
  supply(RankKind::level, [this] { return heroesBy(&RankItemInfo::level); });
  supply(RankKind::fight, [this] { return heroesBy(&RankItemInfo::personFight); });
}

// `value` must be one of the fields filled in below; otherwise all entries tie and keep the order
// of everybody().
Boards::Entries Boards::heroesBy(int RankItemInfo::*value) {
  Entries entries;
  for (auto* hero : world.everybody()) {
    auto figure = world.sight.figure(*hero);
    auto& entry = entries.emplace_back();
    entry.userId = hero->id;
    entry.userName = hero->name;
    entry.level = hero->level;
    entry.career = hero->career;
    entry.serverId = hero->server;
    entry.personFight = figure.combat;
    entry.vipLevel = figure.vipLevel;
    entry.clubName = figure.guildName;
  }
  std::ranges::stable_sort(entries, std::greater{}, value);
  return entries;
}

Boards::Entries Boards::of(int kind) {
  Entries entries = boards_.contains(kind) ? boards_[kind]() : Entries{};
  if (entries.size() > PLACES_ON_A_BOARD) entries.resize(PLACES_ON_A_BOARD);
  int rank = 0;
  for (auto& entry : entries) entry.rank = ++rank;
  return entries;
}

void Boards::tellPage(Player& player, const RankInfoRequest& request) {
  auto entries = of(request.kind);
  // A page size below 1 becomes 1, as the divisions below need a divisor above zero.
  int size = std::max(1, request.count);
  int64_t own = request.kind == RankKind::club ? world.sight.figure(player.hero).guildId : player.id;
  // Rounds up: 50 entries at 20 a page make 69 / 20 = 3 pages, the last with ranks 41 to 50.
  RankInfoRecord page{.kind = request.kind, .pages = (static_cast<int>(entries.size()) + size - 1) / size, .entries = {}};
  for (auto& entry : entries) {
    if (entry.userId == own) page.ownRank = entry.rank;
    if ((entry.rank - 1) / size + 1 == request.page) page.entries.push_back(entry);
  }
  player.send(MessageType::RANK_INFO, page);
}

template class Listed<Boards>;

}  // namespace sandbox
