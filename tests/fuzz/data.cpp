// Loads broken data tables.
#include "data/static/table/table_loader.h"
#include "tests/fuzz/fuzz.h"

// One row of zeros in every table.
static std::string tables() {
  constexpr int LAST_TABLE = 150;
  ByteWriter file;
  file.ubyte(LAST_TABLE);
  for (int id = 1; id <= LAST_TABLE; ++id) {
    std::string block = ByteWriter().int32(1).raw(std::string(200, '\0')).take();
    file.ubyte(id).uint32(block.size()).raw(block);
  }
  return file.take();
}

static Fuzz dataTables("data tables", {tables()}, [](std::string_view bytes) {
  TableLoader loader{std::string(bytes)};
  while (loader.readFor()) {}
});
