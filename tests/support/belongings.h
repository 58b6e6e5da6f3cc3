/*
 * Starts a ScreenTest with the given features, then loads the data tables and sets the hero's
 * level and money.
 */
#pragma once
// Fixture for tests whose hero needs items and money.
#include "core/texts.h"
#include "tests/support/fake_server.h"
#include "tests/support/own_goods.h"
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

  std::string takeTip() { return tips_.take(); }

  // Constructed before the constructor body runs, so the client is connected before the tables
  // load.
  FakeServer server;

 private:
  TipCapture tips_;
};
