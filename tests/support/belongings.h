#pragma once
// Fixture for tests whose hero needs items and money. told() returns the latest floating message.
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "protocol/items.h"
#include "tests/support/screen_test.h"
#include "tests/support/server_end.h"

class BelongingsTest : public ScreenTest, private Notice {
 protected:
  explicit BelongingsTest(const std::vector<Install>& features) : ScreenTest(features) {
    loadTables();
    useNotice(this);
    selfInfo().level = 60;
    selfInfo().moneyInfo.copper = 1'000'000;
    selfInfo().moneyInfo.gold = selfInfo().moneyInfo.bindGold = 0;
  }

  // Puts an item into the bag. If it has no goodsId, it gets one from its position.
  static void own(GoodsRecord goods) {
    if (goods.goodsId == 0) goods.goodsId = 1000 + goods.position;
    models::goodsInfoList->updateGoods({{{goods.position, true, 0, goods}}});
  }
  static void lose(int position) { models::goodsInfoList->updateGoods({{{position, false, 0, {}}}}); }

  std::string told() { return std::exchange(lastTip_, ""); }

  ServerEnd server;

 private:
  void tip(std::string_view words) override { lastTip_ = words; }
  void fightChange(int64_t, int64_t) override {}
  std::string lastTip_;
};
