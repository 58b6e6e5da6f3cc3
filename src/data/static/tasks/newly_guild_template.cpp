/*
 * Defines the tutorial's table and splits each row's param after fields() has read it: "7,abc"
 * gives argument 7 and hint "abc".
 */
#include "data/static/tasks/newly_guild_template.h"

#include "core/split.h"
#include "data/static/table/define_table.h"

Table<NewlyGuildTemplateList> allTemplates::newlyGuildTemplateList{51, "newlyGuild"};

void NewlyGuildTemplateInfo::derive() {
  auto pieces = splitString(param, ",");
  if (!pieces.empty()) argument = static_cast<int>(toNumber(pieces[0]).value_or(0));
  if (pieces.size() > 1) hint = pieces[1];
}
