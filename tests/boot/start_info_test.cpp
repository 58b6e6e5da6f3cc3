/*
 * Checks how the start screen's data sorts its servers, replaces an unknown one, and reads the
 * account's reply. The lists are built by infoOf, which gives ids by position, so the id of a
 * server and the number in its title can differ.
 */
#include "boot/login/start_info.h"

#include <gtest/gtest.h>

#include "engine/base/json.h"

namespace {
StartInfo infoOf(const std::vector<std::pair<const char*, int>>& servers) {  // title and state of each; the ids begin with 1
  GameConfig config;
  for (auto [title, state] : servers)
    config.server_list.push_back({std::to_string(config.server_list.size() + 1), title, std::to_string(state), "", 1});
  StartInfo info;
  info.setServerInfo(config);
  return info;
}
}  // namespace

TEST(StartInfo, ServersAreSortedByTheNumberInTheirTitle) {
  // A number behind the S counts only if a dash follows: S996-a gives 996, S12 gives 0. A number
  // at the very beginning needs no dash.
  for (auto [title, number] : {std::pair{"S996-a", 996}, {"S12", 0}, {"5x", 5}, {"7-b", 7}, {"-S3", 0}, {"", 0}})
    EXPECT_EQ(infoOf({{title, 3}}).serverList[0].idx, number) << title;
  // Sorted as text, S10-c would come before S2-b.
  auto info = infoOf({{"S9-a", 3}, {"S2-b", 3}, {"S10-c", 3}});
  EXPECT_EQ(info.serversByNumber()[0].title, "S2-b");
  EXPECT_EQ(info.serversByNumber()[2].title, "S10-c");
}

TEST(StartInfo, AnUnknownServerIsReplacedByTheLastRecommendedOneOrElseTheLastOne) {
  // State 1 marks a recommended server. Servers 1 and 2 have it, so the later one is taken,
  // although 3 ends the list.
  EXPECT_EQ(infoOf({{"S1-a", 1}, {"S2-b", 1}, {"S3-c", 3}}).getServer(99)->id, 2);
  EXPECT_EQ(infoOf({{"S1-a", 3}, {"S2-b", 0}}).getServer(99)->id, 2);
  EXPECT_EQ(infoOf({{"S2-a", 1}, {"S1-b", 1}}).getServer(99)->id, 2) << "the last one in the list, whatever its number";
  EXPECT_EQ(infoOf({}).getServer(1), nullptr);
}

TEST(StartInfo, RemembersTheLastFourServers) {
  auto info = infoOf({{"S1-a", 3}, {"S2-b", 3}, {"S3-c", 3}, {"S4-d", 3}, {"S5-e", 3}});
  struct Case {
    std::vector<int> before;
    int played;
    std::vector<int> after;
  };
  // Server 2 moves to the end instead of appearing twice, 5 pushes out the oldest, and 99 is
  // dropped because no such server is listed.
  for (auto& each :
       {Case{{1, 2, 3, 4}, 2, {1, 3, 4, 2}}, Case{{1, 2, 3, 4}, 5, {2, 3, 4, 5}}, Case{{1, 99}, 3, {1, 3}}, Case{{}, 1, {1}}}) {
    info.lastServer = each.before;
    info.addLastServer(each.played);
    EXPECT_EQ(info.lastServer, each.after);
  }
}

TEST(StartInfo, TheImeiFlagIsSetUnlessItIsMissingOrTheTextZero) {
  // Only the text "0" clears the flag; the number 0 counts as set.
  for (auto [reply, flag] : {std::pair{"{}", 0}, {R"({"isimei": "0"})", 0}, {R"({"isimei": "1"})", 1}, {R"({"isimei": 0})", 1}}) {
    StartInfo info;
    info.setAccount(Json::parse(reply));
    EXPECT_EQ(info.isImei, flag) << reply;
  }
}
