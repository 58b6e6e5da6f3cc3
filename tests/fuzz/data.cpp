// The data tables.
#include "data/static/all_tables.h"
#include "data/static/table/all_templates.h"
#include "data/static/table/table_loader.h"
#include "tests/fuzz/fuzz.h"

// One row of every table.
static std::string tables() {
  ByteWriter blocks;
  int count = 0;
  auto add = [&](int id, const std::string& bytes) { blocks.ubyte(id).uint32(bytes.size()).raw(bytes); ++count; };
#define TABLE(id, List, name) add(id, ByteWriter().list<List::CountType>(std::vector<List::RowType>(1)).take());
#include "data/static/tables.def"
#undef TABLE
  return ByteWriter().ubyte(count).raw(blocks.bytes()).take();
}

static Fuzz dataTables("data tables", {tables()}, [](std::string_view bytes) {
  TableLoader loader{std::string(bytes)};
  while (loader.step()) {}
});
