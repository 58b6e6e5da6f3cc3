/*
 * Starts the client with an empty scene and stops it again around each test.
 */
#include "tests/support/headless.h"

HeadlessTest::HeadlessTest(AppOptions options) {
  options.headless = true;
  options.drawing = false;
  options.userFolder = user_ / "";
  if (!app().start(options)) std::abort();
  app().showScene(*make<Scene>());
}

HeadlessTest::~HeadlessTest() {
  finger.hasTapGuard = false;
  // Must come before the count, as the running app holds the scene.
  app().stop();
  EXPECT_EQ(Node::existingCount(), 0) << "somebody still holds nodes";
}
