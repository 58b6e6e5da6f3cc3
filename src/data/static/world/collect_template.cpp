/*
 * Defines the table of things to gather and completes its rows.
 */
#include "data/static/world/collect_template.h"

#include "data/static/table/define_table.h"
#include "engine/base/chance.h"

Table<CollectTemplateList> allTemplates::collectTemplateList{6, "collect"};

void CollectTemplateInfo::derive() {
  if (!width) width = 80;
  if (!height) height = 100;
  // Without places, randomPoint is left as it was.
  if (!places.empty()) randomPoint = chance::pick(places);
}
