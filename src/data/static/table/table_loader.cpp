/*
 * Reads the binary file of all tables in small steps, so that a caller can spread the work over
 * several calls. The constructor cuts the file into blocks, one per table; readFor then repeats
 * readNext until the time is up or no block is left. A step opens a block, parses one row or
 * closes the table, and table_, rowsRead_ and rowCount_ carry the position from call to call.
 */
#include "data/static/table/table_loader.h"

#include <algorithm>
#include <chrono>
#include <utility>

#include "core/paths.h"
#include "data/static/people/word_filter_lists.h"
#include "data/static/table/template_list.h"
#include "data/static/world/effect_template.h"
#include "engine/base/log.h"
#include "engine/services/files.h"

TableLoader::TableLoader(std::string file) : file_(std::move(file)) {
  ByteReader in(file_);
  int count = in.ubyte();
  // An empty file fails here already, as it lacks even the count byte.
  isComplete_ = !in.hasFailed();
  for (int i = 0; i < count; ++i) {
    int id = in.ubyte();
    uint32_t length = in.uint32();
    if (in.hasFailed() || length > in.bytesLeft()) {
      logLine("the data tables break off in table " + std::to_string(id) + ", " + std::to_string(i) + " of " + std::to_string(count) +
              " are whole");
      isComplete_ = false;
      // The whole tables before the break are still loaded.
      break;
    }
    blocks_.push_back({id, in.subReader(length)});
  }
  // Blocks are taken from the back, so this restores the order of the file.
  std::ranges::reverse(blocks_);
  // The effect table moves to the back, where reading begins, because the loading screen already shows effects.
  std::ranges::stable_partition(blocks_, [](const Block& block) { return block.id != allTemplates::effectTemplateList.id; });
}

bool TableLoader::readFor(double milliseconds) {
  using Clock = std::chrono::steady_clock;
  // The time limit is checked only after 16 steps, so a call can overrun it.
  constexpr int ROWS_PER_CLOCK_CHECK = 16;
  auto end = Clock::now() + std::chrono::duration<double, std::milli>(milliseconds);
  do {
    for (int i = 0; i < ROWS_PER_CLOCK_CHECK; ++i)
      if (!readNext()) return false;
  } while (Clock::now() < end);
  return true;
}

bool TableLoader::readNext() {
  if (!table_) return beginBlock();
  if (rowsRead_ < rowCount_) parseOne();
  else endTable();
  return true;
}

bool TableLoader::beginBlock() {
  if (blocks_.empty()) return false;
  active_ = blocks_.back();
  blocks_.pop_back();
  rowsRead_ = 0;
  table_ = BaseTable::find(active_.id);
  if (table_) {
    rowCount_ = table_->beginTable(active_.bytes);
    return true;
  }
  auto* blockReader = findIn(blockReaders_, active_.id);
  if (!blockReader) {
    logLine("未解析模板表：" + std::to_string(active_.id));
    // table_ is still null, so the next step goes on to the next block.
    return true;
  }
  auto reader = std::exchange(*blockReader, [](ByteReader) {});  // a second block with this id is ignored
  reader(active_.bytes);
  return true;
}

void TableLoader::parseOne() {
  if (table_->parseOne(active_.bytes)) {
    ++rowsRead_;
    return;
  }
  logLine("table " + std::to_string(active_.id) + " breaks off in row " + std::to_string(rowsRead_ + 1) + " of " +
          std::to_string(rowCount_));
  // Makes the next step close the table with the rows it has: if row 7 of 10 fails, both numbers
  // are 6.
  rowCount_ = rowsRead_;
}

void TableLoader::endTable() {
  if (size_t rest = active_.bytes.bytesLeft())
    logLine("table " + std::to_string(active_.id) + " has " + std::to_string(rest) + " bytes after its last row: has it other columns?");
  table_->complete();
  table_ = nullptr;
}

bool loadTables() {
  TableLoader loader(files::read(paths::getConfigPath()).value_or(""));
  loader.setBlockReader(WordFilterLists::TABLE, [](ByteReader) {});  // skips the word filter, which only the client needs
  while (loader.readFor()) {}
  return loader.isComplete();
}
