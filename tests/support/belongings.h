#pragma once
// Fixture for tests whose hero needs items and money.
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "protocol/items.h"
#include "tests/support/fake_server.h"
#include "tests/support/screen_test.h"
#include "tests/support/tip_capture.h"

class BelongingsTest : public ScreenTest {
 protected:
  explicit BelongingsTest(const std::vector<Install>& features) : ScreenTest(features) {
    loadTables();
    selfInfo().level = 60;
    selfInfo().moneyInfo.copper = 1'000'000;
    selfInfo().moneyInfo.gold = selfInfo().moneyInfo.bindGold = 0;
  }

  // Puts an item into the bag. If it has no goodsId, it gets one from its position.
  static void putGoods(GoodsRecord goods) {
    if (goods.goodsId == 0) goods.goodsId = 1000 + goods.position;
    models::goodsInfoList->updateGoods({{{goods.position, true, 0, goods}}});
  }
  static void removeGoods(int position) { models::goodsInfoList->updateGoods({{{position, false, 0, {}}}}); }

  std::string takeTip() { return tips_.take(); }

  FakeServer server;

 private:
  TipCapture tips_;
};
