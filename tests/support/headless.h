#pragma once
// Runs the client without a display, on a clock that advances by 1/60 s in each frame. The test fails if nodes are left at its end.
//
//   using ShopTest = HeadlessTest;
//   TEST_F(ShopTest, TappingAnOfferAsksForIt) { scene().add(*panel); finger.tap(panel->at<Button>("buyBtn")); ... }
#include <gtest/gtest.h>

#include "engine/app/app.h"
#include "engine/app/finger.h"
#include "tests/support/folder.h"

inline void runSeconds(int count) { app().runFrames(60 * count); }

class HeadlessTest : public testing::Test {
 protected:
  explicit HeadlessTest(AppOptions options = {});
  ~HeadlessTest() override;
  Scene& scene() { return *app().scene(); }

 private:
  TestFolder user_;
};
