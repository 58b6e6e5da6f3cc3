/*
 * Checks how the bridge to an SDK encodes calls and delays callbacks: the values of a call reach
 * the test bridge as one string, and each step() hands over just the reports that were waiting
 * before it.
 */
#include <gtest/gtest.h>

#include "engine/services/services.h"
#include "tests/support/log_capture.h"

struct Sdk : testing::Test {
  ~Sdk() override {
    testSdkBridge().onCallback({});
    useSdkBridge(nullptr);
  }
};

TEST_F(Sdk, JoinsTheValuesOfACallAndLogsOnlyCodes) {
  LogCapture log;
  EXPECT_EQ(sdkBridge().sdkId(), 0);
  EXPECT_EQ(sdkBridge().call(13), "");
  useSdkBridge(&testSdkBridge());
  testSdkBridge().calls.clear();
  EXPECT_EQ(sdkBridge().call(13), "1.0");
  sdkBridge().call(5, {"1", "nick#@#@$$name", ""});  // removing the separator must not create a new one
  // Taking #@$ out of nick#@#@$$name once leaves nick#@$name, so it has to be taken out until none
  // remains.
  EXPECT_EQ(testSdkBridge().calls, (std::vector<std::string>{"13", "5#@$1#@$nickname#@$"}));
  std::vector<int> codes;
  sdkBridge().onCallback([&](int code, std::string) {
    codes.push_back(code);
    if (code == 107) sdkBridge().report(108, "token");
  });
  testSdkBridge().report(107);
  EXPECT_TRUE(codes.empty());
  sdkBridge().step();
  EXPECT_EQ(codes, std::vector{107});
  sdkBridge().step();
  EXPECT_EQ(codes, (std::vector{107, 108}));
  EXPECT_TRUE(log.has("sdk call 5"));
  EXPECT_FALSE(log.has("nick"));
  EXPECT_FALSE(log.has("token"));
}
