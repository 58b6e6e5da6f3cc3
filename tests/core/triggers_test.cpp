/*
 * Checks in which order lists of triggers run and how one trigger is written as a link or as a
 * table record. The fixture's handler for walk appends the word of each trigger to a string. start
 * hands over a list and report announces a step of the tutorial; both empty that string first, so
 * they return what was called since.
 */
#include "core/triggers.h"

#include <gtest/gtest.h>

#include "core/event.h"
#include "core/events/trigger.h"
#include "core/trigger_type.h"

using namespace TriggerEventType;

namespace {
struct Triggers : testing::Test {
  Triggers() {
    triggers().setHandler(walk, [this](const TriggerInfo& trigger) {
      calls += trigger.describe;
      if (trigger.describe == "new") start({say("n")});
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
  static TriggerInfo wait(int step, int group = 0) { return {guide, waitToNext, group, "", {step}}; }
  static TriggerInfo say(const char* word, int group = 0) { return {walk, walkToNpc, group, word, {}}; }
  std::string calls;
};
}  // namespace

TEST_F(Triggers, AGroupRunsFromItsLastToItsFirst) {
  // Nothing handles fly here, and the group goes on without it.
  EXPECT_EQ(start({say("a"), say("b"), {fly, flyToMap, 0, "nobody", {}}, say("c")}), "cba");
}

TEST_F(Triggers, LaterGroupsWaitForTheTutorial) {
  EXPECT_EQ(start({say("talk"), wait(7), say("walk", 1), wait(8, 1), say("end", 2)}), "talk");
  EXPECT_EQ(report(5), "");
  EXPECT_EQ(report(7), "walk");
  // After the first report of 7 the list waits for 8, so a second 7 has no effect.
  EXPECT_EQ(report(7), "");
  EXPECT_EQ(report(8), "end");
  EXPECT_EQ(report(8), "");
}

TEST_F(Triggers, ANewListReplacesTheWaitingOne) {
  start({wait(7), say("late", 1)});
  EXPECT_EQ(start({say("link")}), "link");
  EXPECT_EQ(report(7), "");
  start({say("a"), say("new"), say("late", 1)});  // the trigger "new" starts a list that replaces the rest of this one
  // "new" runs first as the last of its group, and the list it starts empties calls and leaves
  // "n". The group under way still goes on to "a", but the waiting group 1 has been replaced.
  EXPECT_EQ(calls, "na");
}

TEST(TriggerInfo, ReadsAndWritesLinks) {
  EXPECT_EQ(TriggerInfo::parse("7$2003$0$剑$5001$0"), (TriggerInfo{tips, goodsTemplateTip, 0, "剑", {5001, 0}}));
  // The parameter x is no number and is left out, so 6 moves up to second place.
  EXPECT_EQ(TriggerInfo::parse("4$1404$0$go$5$x$6"), (TriggerInfo{fly, flyToMap, 0, "go", {5, 6}}));
  EXPECT_EQ(TriggerInfo::parse("4$1404$0"), TriggerInfo());
  // The word contains the separator $, and the first number needs more than 32 bits; both must
  // survive the link.
  TriggerInfo named{tips, playerMenu2, 0, "a$}b", {1LL << 60, 2, 3, 4}};
  EXPECT_EQ(TriggerInfo::parse(named.toString()), named);
  EXPECT_EQ(TriggerInfo::parse(TriggerInfo{Type{9}, Action{902}, 0, "", {}}.toString()),
            (TriggerInfo{Type{9}, Action{902}, 0, " ", {0, 0, 0, 0}}));
}

TEST(TriggerInfo, HasAFormInTables) {
  ByteWriter out;
  out.record(TriggerInfo{walk, walkToPoint, 1, "go", {1001, 40}});
  // The record has one byte for the type, two for the action, one for the group, two for the
  // length of the word, the word, and four numbers of four bytes, low byte first: E9 03 is 1001.
  // The size of 24 is passed because the literal contains zero bytes.
  EXPECT_EQ(out.bytes(), std::string("\x03\x14\x05\x01\x02\x00go\xE9\x03\0\0\x28\0\0\0\0\0\0\0\0\0\0\0", 24));
  ByteReader in(out.bytes());
  TriggerInfo read;
  read.fields(in);
  EXPECT_EQ(read, (TriggerInfo{walk, walkToPoint, 1, "go", {1001, 40, 0, 0}}));
}
