#include "data/static/world/collect_template.h"

#include "data/static/table/define_table.h"
#include "engine/base/text.h"

Table<CollectTemplateList> allTemplates::collectTemplateList{6, "collect"};

void CollectTemplateInfo::derive() {
  if (!width) width = 80;
  if (!height) height = 100;
  if (!places.empty()) randomPoint = places[static_cast<size_t>(chance::integer(0, static_cast<int64_t>(places.size()) - 1))];
}
