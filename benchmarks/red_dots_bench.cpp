// The checks for red dots, with a full bag that keeps changing. Sixty more than the game has walk the whole bag eight times each.
#include <numeric>

#include "benchmarks/bench.h"
#include "benchmarks/in_game.h"
#include "data/model/goods/goods_info_list.h"
#include "guide/red_dots/bag_tally.h"
#include "guide/red_dots/player_info_tester.h"
#include "protocol/items.h"
#include "tests/support/in_world.h"

static Bench redDotsBench("red dots", [] {
  inGame([] {
    InWorld world;
    world.enter();
    constexpr int CHECKS = 60, WALKS = 8, FRAMES = 2 * PlayerInfoTester::LONG_TICK, POTION = 100001;
    ItemPlaceUpdate fullBag;
    for (int place = GoodsInfoList::BAG; place < GoodsInfoList::BAG_END; ++place)
      fullBag.places.push_back({.exists = true, .goods = {.goodsId = place, .templateId = POTION, .count = 9, .position = place}});
    models::goodsInfoList->updateGoods(fullBag);
    fullBag.places.resize(1);

    auto logic = [&](bool bagChanges) {
      Rounds frames;
      for (int frame = 0; frame < FRAMES; ++frame) {
        if (bagChanges && frame % (PlayerInfoTester::BAG_QUIET + 1) == 0) models::goodsInfoList->updateGoods(fullBag);
        app().frames(1);
        frames.values.push_back(app().lastFrame().logicMs);
      }
      return frames;
    };
    auto mean = [](const Rounds& frames) { return std::accumulate(frames.values.begin(), frames.values.end(), 0.0) / FRAMES; };
    auto walkBag = [] {
      int64_t held = 0;
      for (int walk = 0; walk < WALKS; ++walk) held += BagTally::ofTemplate(POTION + walk);
      return static_cast<int>(held);
    };
    Rounds quiet = logic(false);
    for (int part = 0; part < CHECKS; ++part)
      playerInfoTester().add({.type = PopType::open, .part = part, .count = walkBag}).at(Moment::bag, Moment::longTick);
    Rounds busy = logic(true);
    figure("red dots: recounting, a frame on average", std::max(mean(busy) - mean(quiet), 0.0), "ms", "<0.1");
    figure("red dots: logic of the slowest frame", busy.at(1), "ms", "<4");
  });
});
