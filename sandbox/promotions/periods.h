// The dates from which the days of timed activities are counted. The client and the server use the same dates.
#pragma once
#include <optional>

#include "data/static/activities/operate_template.h"
#include "sandbox/world.h"

namespace sandbox {

// The dates on which the server was opened, and merged with another one. The client gets them at login, and they stay the same until the
// next login.
class ServerDates : public Feature {
 public:
  using Feature::Feature;
  void recordLogin(const Hero& hero) { loggedInAt_[hero.id] = world.now(); }
  // The server counts as opened when the hero was created. The trial server counts as opened anew every week after that, so that the
  // activities of the first days come back.
  ServerTime openedAt(const Hero& hero) const;
  // Only the trial server counts as merged, always on the day before the login. Returns ServerTime::never for heroes of the normal server.
  ServerTime mergedAt(const Hero& hero) const;

 private:
  ServerTime loggedInAt(const Hero& hero) const;

  std::map<int64_t, ServerTime> loggedInAt_;
};

inline ServerCalendar calendarFor(World& world, const Hero& hero) {
  return {world.now(), World::startOfDay(world.feature<ServerDates>().openedAt(hero))};
}

// When the operators' event of this kind runs for the hero; nullopt if it does not run now.
inline std::optional<ActivityPeriod> runningPeriod(World& world, const Hero& hero, OperateActiveTemplateInfo::Kind kind) {
  auto* row = allTemplates::operateActiveTemplateList->getTemplate(kind);
  if (!row) return {};
  auto period = row->periodOnServer(hero.isOnTrial());
  return period.runs(calendarFor(world, hero)) ? std::optional(period) : std::nullopt;
}

}  // namespace sandbox
