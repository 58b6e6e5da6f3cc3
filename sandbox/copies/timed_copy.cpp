/*
 * Turns the hours of the day's rounds into an icon on each client and into permission to enter.
 * Every second the current round is checked against each player's right to enter, and sendIcon()
 * passes on only what differs from the icon sent last. A player inside keeps the countdown set by
 * onEntering() until the run is over, when the icon's end moves to the closing time.
 */
#include "sandbox/copies/timed_copy.h"

#include <algorithm>

#include "data/static/copies/copy_template.h"
#include "engine/base/text.h"
#include "protocol/daily.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

TimedCopy::TimedCopy(World& theWorld, int copyId, std::vector<int> iconIds)
    : CopyKind(theWorld, {copyId}, {.waves = 0, .isShared = true}), copyId_(copyId), iconIds_(std::move(iconIds)) {}

// The first match in the order of iconIds_ wins; a start belongs to its round, an end doesn't. A
// round from 72000 to 73800 is announced from 71400 with 72000 as its end, runs from 72000 and has
// no icon at 73800.
TimedCopy::Icon TimedCopy::currentIcon() const {
  constexpr int ANNOUNCEMENT_SECONDS = 10 * 60;
  int secondOfDay = world.secondOfDay();
  for (int iconId : iconIds_) {
    auto [from, to] = hoursOf(iconId);
    if (secondOfDay >= from && secondOfDay < to) return {iconId, true, from, to};
    if (secondOfDay >= from - ANNOUNCEMENT_SECONDS && secondOfDay < from) return {iconId, false, from - ANNOUNCEMENT_SECONDS, from};
  }
  return {};
}

void TimedCopy::sendIcon(Player& player, Icon icon) {
  Icon previous = std::exchange(sentIcons_[player], icon);
  // Only a different id needs a removal. New times for the same id are simply sent again.
  if (previous.id && previous.id != icon.id) player.send(MessageType::BROADCAST_QUIT_MAP, {previous.id});
  if (icon.id && icon != previous)
    player.send(MessageType::WAR_TIME, {icon.id, icon.isRunning ? WarTime::running : WarTime::announced, icon.from, icon.to});
}

bool TimedCopy::mayEnter(const Player& player, int iconId) {
  auto* copy = allTemplates::copyTemplateList->getTemplate(copyId_);
  return copy && hasLevelForEvent(player, iconId) && copies().entriesLeft(player.hero, *copy) > 0 && refusalReason(player).empty();
}

void TimedCopy::onSecond() {
  auto current = currentIcon();
  for (auto* player : world.onlinePlayers()) {
    if (!player->isOnMap) continue;
    auto* run = runOf(*player);
    // Stays empty for a player who is outside and may not enter, which makes sendIcon() remove an
    // earlier icon.
    Icon icon;
    if (run) icon = sentIcons_[*player];
    else if (current.id && mayEnter(*player, current.id)) icon = current;
    // As time passes, the first term grows while the second shrinks: 72000 + 30, then 72001 + 29.
    // While the sum is unchanged, sendIcon() sends nothing.
    if (run && run->state > Run::running) icon.to = world.secondOfDay() + world.secondsUntil(run->endsAt);
    sendIcon(*player, icon);
  }
}

std::string TimedCopy::nextRoundText() const {
  std::set<int> beginnings;  // of all rounds, in seconds since midnight
  for (int iconId : iconIds_) beginnings.insert(hoursOf(iconId).fromSecondOfDay);
  // Strictly later than now, so a round that begins this very second is skipped. With rounds at
  // 43200 and 72000, the time 43200 gives 72000, or hour 20 without minutes; from 72000 on, the
  // answer is hour 12 tomorrow. Needs at least one icon id.
  auto next = beginnings.upper_bound(world.secondOfDay());
  bool isToday = next != beginnings.end();
  int minuteOfDay = (isToday ? *next : *beginnings.begin()) / 60;
  int hour = minuteOfDay / 60, minute = minuteOfDay % 60;
  return formatText("下一场%s%s点%s开始", isToday ? "今天" : "明天", hour, minute ? formatText("%s分", minute) : "");
}

bool TimedCopy::admit(Player& player, const CopyMissionTemplateInfo&) {
  bool isOpen = currentIcon().isRunning || player.hero.isOnTrial();
  auto reason = isOpen ? refusalReason(player) : nextRoundText();
  if (!reason.empty()) world.refuse(player, reason);
  return reason.empty();
}

// The exit button counts down to the end of the round or, once the round is over, to the moment when all players are sent out.
void TimedCopy::onEntering(Run& run, Player& player) {
  // A run without an end yet gets a full copyTime from now.
  ServerTime endsAt = run.endsAt != ServerTime::never ? run.endsAt : world.now() + run.copy.copyTime;
  int currentIconId = currentIcon().id;
  // Trial players can enter between rounds, when there is no current icon. The first one then
  // carries their countdown.
  int iconId = currentIconId ? currentIconId : iconIds_.front();
  sendIcon(player, {iconId, true, world.secondOfDay(), world.secondOfDay() + world.secondsUntil(endsAt)});
}

void TimedCopy::onTimeUp(Run& run) { copies().endRun(run, Run::won); }

std::vector<int64_t> heroesByScore(const Run& run) {
  std::vector<int64_t> ids;
  for (auto& [id, tally] : run.tallies) ids.push_back(id);
  // Equal scores keep their order in run.tallies, so they still get different ranks: scores of 50,
  // 80 and 50 rank 2, 1 and 3.
  std::ranges::stable_sort(ids, std::greater(), [&](int64_t id) { return run.tallies.at(id).score; });
  return ids;
}

int rankOf(const Run& run, int64_t heroId) {
  auto ids = heroesByScore(run);
  // A hero without a tally ranks one place behind the last.
  return static_cast<int>(std::ranges::find(ids, heroId) - ids.begin()) + 1;
}

}  // namespace sandbox
