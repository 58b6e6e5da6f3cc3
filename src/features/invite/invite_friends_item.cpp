#include "features/invite/invite_friends_item.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/static/goods/goods_template.h"
#include "data/static/people/invite_friends_template.h"
#include "protocol/invite_codes.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/controls/usable.h"

void showInviteAwards(View& view, std::string_view namePrefix, const InviteFriendsTemplateInfo& reward) {
  constexpr size_t CELL_COUNT = 3;
  for (size_t i = 0; i < CELL_COUNT; ++i) {
    auto widgetName = formatText("%s%s", namePrefix, i + 1);
    view.show(widgetName, i < reward.awardList.size());
    if (i >= reward.awardList.size()) continue;
    auto& cell = view.put<BaseGrid>(widgetName);
    cell.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(numberAt(reward.awardList[i], 0)));
    cell.setCount(numberAt(reward.awardList[i], 1));
  }
}

void showInviteClaim(View& view, std::string_view button, int state) {
  const char* caption = "InviteFriendsPanel.text12";
  if (state == InviteCodeGet::claimed) caption = "common.btnlabel63";
  if (state == InviteCodeGet::ready) caption = "common.btnlabel36";
  greyUnless(view.at<Button>(button), state == InviteCodeGet::ready);
  view.set(button, texts(caption));
}

InviteFriendsItem::InviteFriendsItem(const InviteFriendsTemplateInfo& tier, int index)
    : View("invitFriendItem"), tier_(tier), index_(index) {
  set("label", texts("InviteFriendsPanel.text16", tier.needCount));
  showInviteAwards(*this, "cell", tier);
  onTap("okBtn", [this] { claim(); }, Click::Silent);
  bus().addEventListener(GlobalEventType::playerInfo_inviteCode, &InviteFriendsItem::setUpdate, this);
  setUpdate({});
}

void InviteFriendsItem::setUpdate(InviteCode inviteCode) {
  for (int digit = 0; digit < index_; ++digit) inviteCode.award /= 10;
  bool isClaimed = inviteCode.award % 10 != 0;
  claimState_ = inviteCode.count >= tier_.needCount ? InviteCodeGet::ready : InviteCodeGet::unused;
  if (isClaimed) claimState_ = InviteCodeGet::claimed;
  showInviteClaim(*this, "okBtn", claimState_);
}

void InviteFriendsItem::claim() {
  if (claimState_ == InviteCodeGet::ready) CommonMessageAdder::sendGetInviteCodeAward(tier_.awardId);
  else notice().showTip(texts(claimState_ == InviteCodeGet::claimed ? "common.btnlabel63" : "InviteFriendsPanel.text18"));
}
