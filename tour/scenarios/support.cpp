/*
 * Sends a report to the game masters and takes a question through customer service: contact
 * details, the question, a reply, a complaint and a rating. The second scenario works on the same
 * questions throughout, so its steps build on each other.
 */
#include "core/global_data.h"
#include "tour/tour.h"

namespace tour {

static void contactGameMasters() {
  open("setupBtn");
  tap("contactGMBtn");
}

// Expects the question form to be open already, and returns once the notice confirms that the
// question was sent.
static void ask(const std::string& title, const std::string& question) {
  type("titleInput", title);
  type("contentInput", question);
  tap("clickBtn");
  waitForNotice(texts("SetUpPersonInfoPanel.text3"));
}

SCENARIO(report) {
  contactGameMasters();
  tap("check3");
  type("GMpanel/input", "希望能增加更多的时装");
  screenshot("form", "GMpanel");
  tap("send_btn");
  waitForNotice(texts("GMMessageHandler.text1"));
  // After sending, the form must have been emptied; npos means that the typed word is no longer
  // there.
  EXPECT_SOON_EQ(readText("GMpanel/input").find("时装"), std::string::npos);
}

SCENARIO(customer_service) {
  auto openHelp = [] {
    // The value is needed only while the window opens. Clearing it afterwards keeps it from
    // affecting later steps.
    globalData.sources = "pq";  // the edition that has customer service
    contactGameMasters();
    waitFor("setUpHelpPanel");
    globalData.sources.clear();
    waitSeconds(0.3);
  };
  openHelp();
  screenshot("help", "setUpHelpPanel");
  tap("在线客服");
  type("nameInput", "张三");
  type("iphoneInput", "13800000000");
  type("qqInput", "10001");
  screenshot("contact", "setUpPersonInfoPanel");
  tap("保存");
  tap("listItemBtn_Copy0");
  screenshot("types", "游戏故障");
  tap("游戏故障");
  type("machineInput", "台式机");
  screenshot("form", "setUpQuestionInfoPanel");
  ask("任务无法完成了", "卡住");

  openHelp();
  tap("在线客服");
  tap("我的问题");
  screenshot("list", "待补充");
  tap("slot1/info_btn");
  waitFor("再写得详细一些");
  type("setUpInfoPanel/input", "镇长的任务交不上去");
  tap("clickBtn");
  waitForNotice(texts("SetUpPersonInfoPanel.text3"));
  tap("close_btn_Copy0");
  tap("slot1/info_btn");
  waitFor("问题已经记录");
  tap("check3");
  screenshot("answer", "setUpInfoPanel");
  tap("clickBtn");
  type("setUpWarmTipPanel/input", "还是交不上去");
  screenshot("complaint", "setUpWarmTipPanel");
  tap("提交投诉");
  waitForNotice("投诉已受理");

  tap("我要提问");
  ask("建议", "希望增加更多的足迹");
  openHelp();
  tap("在线客服");
  tap("我的问题");
  tap("slot1/info_btn");
  waitFor("问题已经记录");
  tap("check1");
  tap("clickBtn");
  waitForNotice("感谢你的评价");
}

}  // namespace tour
