/*
 * Looks up an event's row by its icon; without a row the hours stay 0 to 0, but a player of any
 * level qualifies.
 */
#include "sandbox/event_hours.h"

#include "data/static/activities/matter_template.h"

namespace sandbox {

EventHours hoursOf(int iconId) {
  auto* event = allTemplates::matterTemplateList->getTemplate(iconId);
  return event ? EventHours{event->startTime, event->endTime} : EventHours{};
}

bool hasLevelForEvent(const Player& player, int iconId) {
  auto* event = allTemplates::matterTemplateList->getTemplate(iconId);
  return !event || player.level >= event->level;
}

}  // namespace sandbox
