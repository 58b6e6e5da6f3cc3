#include "sandbox/arena/match.h"

#include "protocol/daily.h"
#include "sandbox/copies/timed_copy.h"

namespace sandbox {

bool Match::isFree(const Player& player) { return player.field && player.alive() && !copies().runOf(player); }

void Match::search(Player& player, const std::function<void(Player&)>& found) {
  constexpr int64_t FOUND_AFTER_MS = 4000;
  searches_[player.id] = ++lastSearch_;
  world.after(FOUND_AFTER_MS, [this, id = player.id, number = lastSearch_, found] {
    auto his = searches_.find(id);
    if (his == searches_.end() || his->second != number) return;
    searches_.erase(his);
    auto& who = *world.player(id);
    if (isFree(who)) found(who);
    else if (!copies().runOf(who)) search(who, found);
  });
}

Run* Match::openFor(Player& player, int copyId) {
  Run* run = copies().open(copyId);
  if (run) copies().join(*run, player);
  else world.refuse(player, "副本暂未开放");
  return run;
}

void Match::finish(Run& run, Run::State how) {
  constexpr int STAY = 6;  // s
  copies().end(run, how);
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

void MatchIcons::loggedOut(Player& player) {
  for (auto& [icon, called] : called_) called.erase(player.id);
}

void MatchIcons::everySecond() {
  for (auto& event : {FREE_DUELS, CONTEST_HOURS, CHAOS_HOURS})
    for (auto* player : world.people())
      if (player->onMap) call(*player, event);
}

void MatchIcons::call(Player& player, const EventHours& event) {
  auto& called = called_[event.icon];
  auto& may = mayFight[event.icon];
  bool due = event.hold(world) && isOldEnough(player, event.icon) && (!may || may(player));
  if (due && called.insert(player.id).second) player.send(MessageType::WAR_TIME, WarTime{event.icon, 1, event.from, event.to});
  if (!due && called.erase(player.id)) player.send(MessageType::BROADCAST_QUIT_MAP, BroadcastQuitMap{event.icon});
}

template class Listed<MatchIcons>;

}  // namespace sandbox
