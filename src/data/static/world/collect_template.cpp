#include "data/static/world/collect_template.h"

#include "engine/base/text.h"

void CollectTemplateInfo::derive() {
  if (!width) width = 80;
  if (!height) height = 100;
  if (!places.empty()) randomPoint = places[static_cast<size_t>(chance::whole(0, static_cast<int64_t>(places.size()) - 1))];
}
