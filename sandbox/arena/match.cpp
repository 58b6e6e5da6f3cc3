/*
 * Opens a run for players who were matched, gathers its human players and bots, and closes it with
 * a short stay for the humans. The ranking helpers are independent of any run and work on all
 * heroes of the world. The icon part keeps, per player, the set of icons already shown and sends a
 * message only when an icon's visibility changes.
 */
#include "sandbox/arena/match.h"

#include <ranges>

#include "protocol/daily.h"

namespace sandbox {

// The list must not be empty, because a refusal goes to its first player.
Run* Match::openRunFor(const std::vector<Player*>& players, int copyId, size_t maxPlayers) {
  Run* run = copies().openRun(copyId);
  if (!run) {
    world.refuse(*players.front(), "副本暂未开放");
    return nullptr;
  }
  for (auto* player : players | std::views::take(maxPlayers)) copies().join(*run, *player);
  return run;
}

std::vector<Player*> Match::playersIn(Run& run) {
  auto players = copies().members(run), bots = dungeonBots().botsOn(run.zone);
  players.insert(players.end(), bots.begin(), bots.end());
  return players;
}

void Match::endMatch(Run& run) {
  copies().endRun(run, Run::won);
  dungeonBots().dismissAll(run.zone);
  run.endsAt = world.now() + STAY_SECONDS;
}

std::vector<const Hero*> Match::rankHeroes(int minLevel, const std::function<int(const Hero&)>& scoreOf) {
  auto heroes = world.allHeroes();
  std::erase_if(heroes, [&](auto* hero) { return hero->level < minLevel; });
  // Heroes with equal scores keep the order of allHeroes(), and each gets a rank of its own. The
  // sort calls scoreOf repeatedly, so it must give the same score for a hero throughout.
  std::ranges::stable_sort(heroes, std::greater(), [&](auto* hero) { return scoreOf(*hero); });
  return heroes;
}

int Match::rankOf(const std::vector<const Hero*>& ranking, int64_t heroId) {
  auto found = std::ranges::find(ranking, heroId, &Hero::id);
  return found == ranking.end() ? 0 : static_cast<int>(found - ranking.begin()) + 1;
}

void EventIcons::onSecond() {
  using Icon = ActivityIconList;
  for (int iconId : {Icon::PVP11, Icon::STARCRAFT, Icon::PVP33, Icon::BANGZHANAPLLICANT})
    for (auto* player : world.onlinePlayers())
      if (player->isOnMap) updateIcon(*player, iconId);
}

void EventIcons::updateIcon(Player& player, int iconId) {
  auto& shownIcons = shownIcons_[player];
  // This creates an empty function for an icon without an entry, hence the test before the call
  // below.
  auto& checkPlayer = mayJoin[iconId];
  auto hours = hoursOf(iconId);
  bool isVisible = hours.isNow(world) && hasLevelForEvent(player, iconId) && (!checkPlayer || checkPlayer(player));
  bool wasVisible = shownIcons.contains(iconId);
  if (isVisible == wasVisible) return;
  if (isVisible) {
    shownIcons.insert(iconId);
    player.send(MessageType::WAR_TIME, {iconId, WarTime::running, hours.fromSecondOfDay, hours.toSecondOfDay});
  } else {
    shownIcons.erase(iconId);
    player.send(MessageType::BROADCAST_QUIT_MAP, {iconId});
  }
}

void Features::addEventIcons(World& world) { world.feature<EventIcons>(); }

}  // namespace sandbox
