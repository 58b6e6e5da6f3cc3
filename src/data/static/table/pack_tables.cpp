/*
 * Packs the text tables into one binary file: a count byte, then for each table its number, its
 * length and its bytes. packTables first prepares all texts, then moves each table out of
 * `sources` as it is packed, so whatever is left at the end belongs to no table.
 */
#include "data/static/table/pack_tables.h"

#include "data/static/hero/property_info.h"
#include "data/static/people/word_filter_lists.h"
#include "data/static/table/table.h"
#include "data/static/table/table_text.h"
#include "engine/base/bytes.h"
#include "engine/base/find.h"

static std::string packWordFilter(std::span<TableText> sources) {
  ByteWriter out;
  for (auto& lists : sources.front().records<WordFilterLists>()) out.record(lists);
  return out.take();
}

static std::string combatPowerText(const std::string& properties) {
  return std::to_string(static_cast<int64_t>(combatPowerOf(parseProperty(properties))));
}

static std::set<std::string> idsOfItems(std::map<std::string, std::vector<TableText>>& sources) {
  std::set<std::string> ids;
  if (auto* texts = findIn(sources, "goods"))
    for (auto& text : *texts)
      for (auto& row : text.rows()) ids.insert(text.cellText(row, "id"));
  return ids;
}

std::string packTables(std::map<std::string, std::vector<TableText>> sources, std::vector<std::string>& errors) {
  // Must run before the packing, which takes the goods texts out of `sources`.
  const std::set<std::string> itemIds = idsOfItems(sources);
  for (auto& [name, texts] : sources)
    for (auto& text : texts) {
      text.computeColumns(combatPowerText);
      // Without goods texts there is nothing to check items against, so itemIds is left as it is.
      if (!itemIds.empty()) text.itemIds = &itemIds;
    }
  // The tables are collected first because their count precedes them in the file.
  ByteWriter tables;
  int count = 0;
  auto pack = [&](int id, const std::string& name, BaseTable::Pack packRows) {
    auto found = sources.extract(name);
    if (!found) return;
    std::string bytes = packRows(found.mapped());
    // Errors are gathered after packRows, because packing a text can add some.
    for (auto& text : found.mapped()) errors.insert(errors.end(), text.errors().begin(), text.errors().end());
    tables.ubyte(id).uint32(bytes.size()).raw(bytes);
    ++count;
  };
  pack(WordFilterLists::TABLE, "wordFilter", packWordFilter);
  for (auto& [id, table] : BaseTable::all()) pack(id, table->name, table->pack);
  for (auto& [name, texts] : sources) errors.push_back(name + ".txt: no table has this name");
  ByteWriter file;
  return file.ubyte(count).raw(tables.bytes()).take();
}
