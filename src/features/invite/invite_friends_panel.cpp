/*
 * Runs the invite window with its two pages, one for sharing the player's own code and one for
 * entering a friend's. The constructor fills in texts and rewards, connects the buttons, shows an
 * empty state and then asks the server for the code. The answer comes back as
 * playerInfo_inviteCode; updateView() stores it in ownCode_, which the share and claim buttons
 * read when tapped. The reward items listen to the same event on their own.
 */
#include "features/invite/invite_friends_panel.h"

#include "core/events/invite.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/sdk_call.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/people/invite_friends_template.h"
#include "engine/base/find.h"
#include "engine/scene/edit_box.h"
#include "engine/scene/scroll.h"
#include "engine/services/services.h"
#include "features/invite/invite_friends_item.h"
#include "protocol/invite.h"
#include "ui/kit/text/captions.h"

InviteFriendsPanel::InviteFriendsPanel() : PopUp("invitFriendPanel", "closeBtn", Click::Silent) {
  showTexts();
  showRewards();
  showArt("friendBtn1", "outPic/initFriendBtn1.png");
  showArt("friendBtn2", "outPic/initFriendBtn2.png");
  onTap("btn1", [this] { showPage(true); }, Click::Silent);
  onTap("btn2", [this] { showPage(false); }, Click::Silent);
  onTap("friendBtn1", [this] { shareByLine(); }, Click::Silent);
  onTap("friendBtn2", [this] { shareByFacebook(); }, Click::Silent);
  onTap("codePanel/okBtn", [this] { useCode(); }, Click::Silent);
  onTap("quitBtn", [this] { claimWelcome(); }, Click::Silent);
  bus().addEventListener(GlobalEventType::playerInfo_inviteCode, &InviteFriendsPanel::updateView, this);
  updateView({});
  showPage(true);
  // Sent last, when the panel and the items made by showRewards() are already listening for the
  // answer.
  CommonMessageAdder::sendGetInviteCode();
}

void InviteFriendsPanel::showTexts() {
  // Joins several short texts into one caption, in the order of the keys.
  auto joined = [](std::initializer_list<const char*> keys) {
    std::string words;
    for (auto key : keys) words += texts(key);
    return words;
  };
  set("btn1", joined({"ChaosItemView.text9", "ChaosItemView.text7", "ChaosItemView.text10", "ChaosItemView.text11"}));
  set("btn2", joined({"InviteFriendsPanel.text3", "InviteFriendsPanel.text4", "InviteFriendsPanel.text5", "InviteFriendsPanel.text6",
                      "InviteFriendsPanel.text7"}));
  setCaptions(*this, {{"content2", "InviteFriendsPanel.text1"}, {"content3", "InviteFriendsPanel.text2"}, {"codePanel/okBtn", Word::ok}});
  set("titleLabel_Copy0", texts("InviteFriendsPanel.text8", InviteCodeGet::MIN_LEVEL_FOR_WELCOME));
}

void InviteFriendsPanel::showRewards() {
  auto tiers = allTemplates::inviteFriendsTemplateList->getTiers();
  // Numbers count from 1 and tell each item which digit of the claim record is its own, so the
  // tiers must come in the order the server uses.
  for (auto [number, tier] : numbered(tiers)) at<ListView>("itemView").push(*make<InviteFriendsItem>(*tier, number));
  if (auto* welcome = allTemplates::inviteFriendsTemplateList->getWelcome()) showInviteAwards(*this, "reward", *welcome);
}

void InviteFriendsPanel::showPage(bool isOwnCodePage) {
  // The first element spells out std::pair so that the bare braces of the second can convert to
  // the same type.
  for (auto [tab, selected] : {std::pair{"btn1", isOwnCodePage}, {"btn2", !isOwnCodePage}}) {
    showFrame(tab, selected ? "btn/ui_tabBtn2_2.png" : "btn/ui_tabBtn2_1.png");
    showColour(formatText("%s/btnLabel", tab), selected ? palette::ink : palette::ivory);
  }
  set("info_label1", descriptions(isOwnCodePage ? "10038" : "10040"));
  set("info_label2", descriptions(isOwnCodePage ? "10039" : "10041"));
  set("content1", texts(isOwnCodePage ? "InviteFriendsPanel.text9" : "InviteFriendsPanel.text10"));
  show("fristPanel", isOwnCodePage);
  show("sharePanel", isOwnCodePage);
  show("secondPanel", !isOwnCodePage);
  show("codePanel", !isOwnCodePage);
}

// The state is replaced as a whole, so nothing from an earlier answer remains.
void InviteFriendsPanel::updateView(InviteCodeGet inviteCode) {
  ownCode_ = std::move(inviteCode);
  set("codeLabel", ownCode_.code);
  set("hasLabel", texts("InviteFriendsPanel.text11", ownCode_.count));
  showInviteClaim(*this, "quitBtn", ownCode_.state);
}

// There is nothing to share until the server has sent the code.
void InviteFriendsPanel::shareByLine() {
  if (!ownCode_.code.empty())
    sdkBridge().call(SdkCall::inviteLine, {formatText(descriptions("10042"), ownCode_.code, globalData.config.storeUrl)});
}

void InviteFriendsPanel::shareByFacebook() {
  if (ownCode_.code.empty()) return;
  // The code and the user id travel as one argument, joined by "#": code "K7" of user 1001 becomes
  // "K7#1001".
  sdkBridge().call(SdkCall::inviteFacebook,
                   {selfInfo().nick, formatText("%s#%s", ownCode_.code, selfInfo().userId), descriptions("10043")});
}

void InviteFriendsPanel::useCode() {
  std::string code = at<EditBox>("input").text();
  if (code.empty()) return notice().showTip(texts("InviteFriendsPanel.text15"));
  // size() counts bytes, not characters, so a code with letters outside ASCII measures longer than
  // it looks.
  if (code.size() != InviteCodeGet::LENGTH) return notice().showTip(texts("InviteFriendsPanel.text16", InviteCodeGet::LENGTH));
  // The field is emptied without waiting for the result, which onCodeUsed() reports in a tip.
  CommonMessageAdder::sendUseInviteCode(code);
  set("input", "");
}

void InviteFriendsPanel::claimWelcome() {
  // Must come before the next check, which would also catch a claimed reward and show the tip for
  // one that is not ready.
  if (ownCode_.state == InviteCodeGet::claimed) return notice().showTip(texts("InviteFriendsPanel.text14"));
  if (ownCode_.state != InviteCodeGet::ready) return notice().showTip(texts("InviteFriendsPanel.text13"));
  // Without a welcome row in the templates there is no award id, and nothing is sent.
  if (auto* welcome = allTemplates::inviteFriendsTemplateList->getWelcome()) CommonMessageAdder::sendGetInviteCodeAward(welcome->awardId);
}
