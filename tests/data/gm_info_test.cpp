/*
 * Feeds JSON answers into a GmInfo object and checks that types are overwritten by index, info
 * entries are kept under the caller's number, and clearing spares the drafts.
 */
#include "data/model/hero/gm_info.h"

#include <gtest/gtest.h>

#include "engine/base/json.h"

TEST(GmInfo, StoresTheAnswersOfTheCustomerService) {
  GmInfo info;
  info.setTypeList(Json::parse(R"({"type":[{"pt_name":"充值","sysid":"7"},{"pt_name":"建议","sysid":8}]})"));
  info.setTypeList(Json::parse(R"({"type":[{"pt_name":"账号","sysid":9}]})"));
  // The second answer has one entry, so it replaces index 0 and leaves 建议 with id 8 at index 1.
  EXPECT_EQ(info.titleList, (std::vector<std::string>{"账号", "建议"}));
  EXPECT_EQ(info.idList, (std::vector<int64_t>{9, 8}));

  EXPECT_EQ(info.setInfoList(Json::parse(R"([{"sysid":3,"pb_title":"卡住了","pb_award":"50"},{}])"), 2), 2);
  EXPECT_EQ(info.infoList[2][0].pb_title, "卡住了");
  EXPECT_EQ(info.infoList[2][0].pb_award, 50);
  EXPECT_EQ(info.setInfoList(Json::parse("broken"), 1), 0);

  info.drafts["input"] = "卡在桥上";
  info.sinfo = "token";
  info.clearAllData();
  EXPECT_FALSE(info.sinfo);
  EXPECT_TRUE(info.infoList.empty());
  EXPECT_TRUE(info.titleList.empty());
  EXPECT_EQ(info.drafts["input"], "卡在桥上");
}
