#include "core/triggers.h"

#include <gtest/gtest.h>

#include "core/event.h"
#include "core/events/trigger.h"
#include "core/trigger_type.h"

namespace {
struct Triggers : testing::Test {
  Triggers() {
    triggers().setHandler(3, [this](const TriggerInfo& trigger) {
      calls += trigger.describe;
      if (trigger.describe == "new") start({{3, 1, 0, "n"}});
    });
  }
  ~Triggers() override { triggers().clear(); }
  std::string start(const std::vector<TriggerInfo>& list) {
    calls.clear();
    triggers().handlerList(list);
    return calls;
  }
  std::string report(int step) {
    calls.clear();
    bus().dispatch(GlobalEventType::trigger_next, step);
    return calls;
  }
  static TriggerInfo wait(int step, int group = 0) { return {1, TriggerEventType::waitToNext, group, "", {step}}; }
  std::string calls;
};
}  // namespace

TEST_F(Triggers, AGroupRunsFromItsLastToItsFirst) {
  EXPECT_EQ(start({{3, 1, 0, "a"}, {3, 1, 0, "b"}, {9, 1, 0, "nobody"}, {3, 1, 0, "c"}}), "cba");
}

TEST_F(Triggers, LaterGroupsWaitForTheTutorial) {
  EXPECT_EQ(start({{3, 1, 0, "talk"}, wait(7), {3, 1, 1, "walk"}, wait(8, 1), {3, 1, 2, "end"}}), "talk");
  EXPECT_EQ(report(5), "");
  EXPECT_EQ(report(7), "walk");
  EXPECT_EQ(report(7), "");
  EXPECT_EQ(report(8), "end");
  EXPECT_EQ(report(8), "");
}

TEST_F(Triggers, ANewListReplacesTheWaitingOne) {
  start({wait(7), {3, 1, 1, "late"}});
  EXPECT_EQ(start({{3, 1, 0, "link"}}), "link");
  EXPECT_EQ(report(7), "");
  start({{3, 1, 0, "a"}, {3, 1, 0, "new"}, {3, 1, 1, "late"}});  // the trigger "new" starts a list that replaces the rest of this one
  EXPECT_EQ(calls, "na");
}

TEST(TriggerInfo, ReadsAndWritesLinks) {
  EXPECT_EQ(TriggerInfo::parse("7$2003$0$剑$5001$0"), (TriggerInfo{7, 2003, 0, "剑", {5001, 0}}));
  EXPECT_EQ(TriggerInfo::parse("4$1404$0$go$5$x$6"), (TriggerInfo{4, 1404, 0, "go", {5, 6}}));
  EXPECT_EQ(TriggerInfo::parse("4$1404$0"), TriggerInfo());
  TriggerInfo named{7, 20011, 0, "a$}b", {1LL << 60, 2, 3, 4}};
  EXPECT_EQ(TriggerInfo::parse(named.toString()), named);
  EXPECT_EQ(TriggerInfo::parse(TriggerInfo{9, 902, 0, "", {}}.toString()), (TriggerInfo{9, 902, 0, " ", {0, 0, 0, 0}}));
}

TEST(TriggerInfo, HasAFormInTables) {
  ByteWriter out;
  out.record(TriggerInfo{3, 1300, 1, "go", {1001, 40}});
  EXPECT_EQ(out.bytes(), std::string("\x03\x14\x05\x01\x02\x00go\xE9\x03\0\0\x28\0\0\0\0\0\0\0\0\0\0\0", 24));
  ByteReader in(out.bytes());
  TriggerInfo read;
  read.fields(in);
  EXPECT_EQ(read, (TriggerInfo{3, 1300, 1, "go", {1001, 40, 0, 0}}));
}
