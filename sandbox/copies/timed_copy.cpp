#include "sandbox/copies/timed_copy.h"

#include <algorithm>

#include "data/static/activities/matter_template.h"
#include "data/static/copies/copy_template.h"
#include "engine/base/text.h"
#include "protocol/daily.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

bool isOldEnough(const Player& player, int iconId) {
  auto* event = allTemplates::matterTemplateList->getTemplate(iconId);
  return !event || player.level >= event->level;
}

TimedCopy::TimedCopy(World& theWorld, int copyId, std::vector<Hours> hours)
    : CopyKind(theWorld, {copyId}, {.waves = 0, .shared = true}), copyId_(copyId), hours_(std::move(hours)) {}

TimedCopy::Notice TimedCopy::current() const {
  constexpr int ANNOUNCED_FOR = at(0, 10);
  int now = world.seconds() - world.midnight();
  for (auto [iconId, from, to] : hours_) {
    if (now >= from && now < to) return {iconId, true, from, to};
    if (now >= from - ANNOUNCED_FOR && now < from) return {iconId, false, from - ANNOUNCED_FOR, from};
  }
  return {};
}

void TimedCopy::tell(Player& player, Notice notice) {
  Notice before = std::exchange(told_[player], notice);
  if (before.iconId && before.iconId != notice.iconId) player.send(MessageType::BROADCAST_QUIT_MAP, BroadcastQuitMap{before.iconId});
  if (notice.iconId && notice != before) player.send(MessageType::WAR_TIME, WarTime{notice.iconId, notice.running, notice.from, notice.to});
}

bool TimedCopy::mayCome(const Player& player, int iconId) {
  auto* copy = allTemplates::copyTemplateList->getTemplate(copyId_);
  return copy && isOldEnough(player, iconId) && copies().entriesLeft(player.hero, *copy) > 0 && obstacle(player).empty();
}

void TimedCopy::everySecond() {
  auto now = current();
  for (auto* player : world.people()) {
    if (!player->onMap) continue;
    auto* run = runOf(*player);
    auto notice = run ? told_[*player] : now.iconId && mayCome(*player, now.iconId) ? now : Notice{};
    if (run && run->state > Run::running) notice.to = run->endsAt - world.midnight();
    tell(*player, notice);
  }
}

std::string TimedCopy::nextRound() const {
  int now = world.seconds() - world.midnight();
  auto next = std::ranges::find_if(hours_, [now](auto& hours) { return hours.from > now; });
  bool today = next != hours_.end();
  int minutes = (today ? *next : hours_.front()).from / 60;
  return filled("下一场%s%s点%s开始", today ? "今天" : "明天", minutes / 60, minutes % 60 ? filled("%s分", minutes % 60) : "");
}

bool TimedCopy::admit(Player& player, const CopyMissionTemplateInfo&) {
  if (!current().running && !player.hero.onTrial()) return world.refuse(player, nextRound()), false;
  if (auto why = obstacle(player); !why.empty()) return world.refuse(player, why), false;
  return true;
}

// Besides returning the place of arrival, sends the time to which the client's exit button counts down: the end of the round or, once the
// round is over, the moment when all players are sent out.
MapPoint TimedCopy::placeFor(Run& run, Player& player) {
  int end = run.endsAt ? run.endsAt : world.seconds() + run.copy.copyTime;
  int iconId = current().iconId ? current().iconId : hours_.front().iconId;
  tell(player, {iconId, true, world.seconds() - world.midnight(), end - world.midnight()});
  return arrival(run, player);
}

void TimedCopy::timeUp(Run& run) { copies().end(run, Run::won); }

std::vector<int64_t> byScore(const Run& run) {
  std::vector<int64_t> ids;
  for (auto& [id, share] : run.shares) ids.push_back(id);
  std::ranges::stable_sort(ids, std::greater(), [&](int64_t id) { return run.shares.at(id).score; });
  return ids;
}

int placeOf(const Run& run, int64_t heroId) {
  auto ids = byScore(run);
  return static_cast<int>(std::ranges::find(ids, heroId) - ids.begin()) + 1;
}

}  // namespace sandbox
