// Measures the checks for red dots with a full bag that keeps changing. Sixty checks are added to those of the game, and each goes through
// the whole bag eight times.
#include <numeric>

#include "benchmarks/bench.h"
#include "benchmarks/in_game.h"
#include "data/model/goods/goods_info_list.h"
#include "data/models.h"
#include "data/static/table/table_loader.h"
#include "guide/red_dots/bag_tally.h"
#include "guide/red_dots/player_info_tester.h"
#include "protocol/account.h"
#include "protocol/items.h"

static Bench redDotsBench("red dots", [] {
  runInGame([] {
    loadTables();
    enterRole(Login{.userId = 1});  // on no map, so that a frame has little else to do
    constexpr int CHECKS = 60, WALKS_PER_CHECK = 8, FRAMES = 2 * PlayerInfoTester::HALF_MINUTE_FRAMES, POTION = 100001;
    ItemPlaceUpdate fullBag;
    for (int place = GoodsInfoList::BAG; place < GoodsInfoList::BAG_END; ++place)
      fullBag.slots.push_back({.exists = true, .goods = {.goodsId = place, .templateId = POTION, .count = 9, .position = place}});
    models::goodsInfoList->updateGoods(fullBag);
    fullBag.slots.resize(1);

    auto walkBag = [] {
      int64_t itemCount = 0;
      for (int walk = 0; walk < WALKS_PER_CHECK; ++walk) itemCount += BagTally::ofTemplate(POTION + walk);
      return static_cast<int>(itemCount);
    };
    for (int part = 0; part < CHECKS; ++part)
      playerInfoTester().add({.type = PopType::open, .part = part, .count = walkBag}).at(Moment::bag, Moment::everyHalfMinute);

    Samples frames;
    for (int frame = 0; frame < FRAMES; ++frame) {
      if (frame % (PlayerInfoTester::BAG_QUIET_FRAMES + 1) == 0) models::goodsInfoList->updateGoods(fullBag);
      app().runFrames(1);
      frames.values.push_back(app().lastFrameCost().logicMs);
    }
    printValue("red dots: a frame on average", std::accumulate(frames.values.begin(), frames.values.end(), 0.0) / FRAMES, "ms", "<0.1");
    printValue("red dots: slowest frame", frames.quantile(1), "ms", "<4");
  });
});
