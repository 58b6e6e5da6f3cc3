#include "tests/support/headless.h"

HeadlessTest::HeadlessTest(AppOptions options) {
  options.headless = true;
  options.drawing = false;
  options.userFolder = user_ / "";
  if (!app().start(options)) std::abort();
  app().show(*make<Scene>());
}

HeadlessTest::~HeadlessTest() {
  app().stop();
  EXPECT_EQ(Node::living(), 0) << "somebody still holds nodes";
}
