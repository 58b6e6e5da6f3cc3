#include "data/static/table/table_loader.h"

#include <algorithm>
#include <chrono>
#include <utility>

#include "core/paths.h"
#include "data/model/people/word_filters_info.h"
#include "data/static/table/template_list.h"
#include "data/static/world/effect_template.h"
#include "engine/base/log.h"
#include "engine/services/files.h"

TableLoader::TableLoader(std::string file) : file_(std::move(file)) {
  ByteReader in(file_);
  int count = in.ubyte();
  whole_ = !in.failed();
  for (int i = 0; i < count; ++i) {
    int id = in.ubyte();
    uint32_t length = in.uint32();
    if (in.failed() || length > in.left()) {
      logLine("the data tables break off in table " + std::to_string(id) + ", " + std::to_string(i) + " of " + std::to_string(count) +
              " are whole");
      whole_ = false;
      break;
    }
    blocks_.push_back({id, in.part(length)});
  }
  std::ranges::reverse(blocks_);
  // The effect table moves to the back, where reading begins, because the loading screen already shows effects.
  std::ranges::stable_partition(blocks_, [](const Block& block) { return block.id != allTemplates::effectTemplateList.id; });
}

bool TableLoader::step(double milliseconds) {
  using Clock = std::chrono::steady_clock;
  auto end = Clock::now() + std::chrono::duration<double, std::milli>(milliseconds);
  do {
    for (int i = 0; i < 16; ++i)
      if (!parse()) return false;
  } while (Clock::now() < end);
  return true;
}

bool TableLoader::parse() {
  if (!table_) {
    if (blocks_.empty()) return false;
    active_ = blocks_.back();
    blocks_.pop_back();
    parsed_ = 0;
    table_ = BaseTable::find(active_.id);
    if (table_) rows_ = table_->begin(active_.bytes);
    else if (auto other = others_.find(active_.id); other != others_.end())
      std::exchange(other->second, [](ByteReader) {})(active_.bytes);  // a second block with this id is ignored
    else logLine("未解析模板表：" + std::to_string(active_.id));
  } else if (parsed_ < rows_) {
    if (table_->parseOne(active_.bytes)) {
      ++parsed_;
      return true;
    }
    logLine("table " + std::to_string(active_.id) + " breaks off in row " + std::to_string(parsed_ + 1) + " of " + std::to_string(rows_));
    rows_ = parsed_;
  } else {
    if (size_t rest = active_.bytes.left())
      logLine("table " + std::to_string(active_.id) + " has " + std::to_string(rest) + " bytes after its last row: has it other columns?");
    table_->complete();
    table_ = nullptr;
  }
  return true;
}

bool loadTables() {
  TableLoader loader(files::read(paths::getConfigPath()).value_or(""));
  loader.other(WordFiltersInfo::TABLE, [](ByteReader) {});  // skips the word filter, which only the client needs
  while (loader.step()) {}
  return loader.whole();
}
