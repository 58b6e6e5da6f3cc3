#include "sandbox/arena/match.h"

#include <ranges>

#include "protocol/daily.h"
#include "sandbox/copies/timed_copy.h"

namespace sandbox {

Run* Match::openFor(const std::vector<Player*>& people, int copyId, size_t places) {
  Run* run = copies().open(copyId);
  if (!run) return world.refuse(*people.front(), "副本暂未开放"), nullptr;
  for (auto* player : people | std::views::take(places)) copies().join(*run, *player);
  return run;
}

std::vector<Player*> Match::everybody(Run& run) {
  auto all = copies().members(run), bots = fighters().standingOn(run.field);
  all.insert(all.end(), bots.begin(), bots.end());
  return all;
}

void Match::finish(Run& run) {
  copies().end(run, Run::won);
  fighters().dismissAll(run.field);
  run.endsAt = world.seconds() + STAY;
}

std::vector<const Hero*> Match::standings(int fromLevel, const std::function<int(const Hero&)>& scoreOf) {
  auto all = world.everybody();
  std::erase_if(all, [&](auto* hero) { return hero->level < fromLevel; });
  std::ranges::stable_sort(all, std::greater(), [&](auto* hero) { return scoreOf(*hero); });
  return all;
}

int Match::placeOf(const std::vector<const Hero*>& standings, int64_t heroId) {
  auto found = std::ranges::find(standings, heroId, &Hero::id);
  return found == standings.end() ? 0 : static_cast<int>(found - standings.begin()) + 1;
}

void EventIcons::everySecond() {
  for (auto& event : {FREE_DUELS, CONTEST_HOURS, CHAOS_HOURS, APPLICATION_HOURS})
    for (auto* player : world.people())
      if (player->onMap) call(*player, event);
}

void EventIcons::call(Player& player, const EventHours& event) {
  auto& called = called_[player];
  auto& may = mayJoin[event.icon];
  bool due = event.hold(world) && isOldEnough(player, event.icon) && (!may || may(player));
  if (due && called.insert(event.icon).second) player.send(MessageType::WAR_TIME, WarTime{event.icon, 1, event.from, event.to});
  if (!due && called.erase(event.icon)) player.send(MessageType::BROADCAST_QUIT_MAP, BroadcastQuitMap{event.icon});
}

template class Listed<EventIcons>;

}  // namespace sandbox
