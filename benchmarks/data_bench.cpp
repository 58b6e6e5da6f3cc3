/*
 * Packs 60,000 rows of goods into one block and lets TableLoader read it in steps, as between the
 * frames of a game. Packing happens before the clock starts.
 */
#include <chrono>

#include "benchmarks/bench.h"
#include "data/static/goods/goods_template.h"
#include "data/static/table/table_loader.h"

static Bench tables("data tables", [] {
  GoodsTemplateInfo goods;
  goods.name = "九转还魂丹";
  goods.descriptionId = "100003";
  goods.regularPropertyList = {{1, 60, -1}, {8, 240, -1}};
  goods.triggers.resize(1);
  std::vector<GoodsTemplateInfo> rows(60000, goods);
  for (size_t i = 0; i < rows.size(); ++i) rows[i].templateId = static_cast<int>(i);
  std::string block = ByteWriter().list<int32_t>(rows).take();
  TableLoader loader(ByteWriter().ubyte(1).ubyte(14).uint32(block.size()).raw(block).take());
  double longest = 0;
  for (bool more = true; more;) {
    auto start = std::chrono::steady_clock::now();
    more = loader.readFor();
    // The longest step counts and not the sum, because a single slow step already delays a frame:
    // at 60 frames a second there are 16.7 ms for each.
    longest = std::max(longest, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }
  printValue("the longest frame while 60,000 rows load", longest, "ms", "<16.7");
});
