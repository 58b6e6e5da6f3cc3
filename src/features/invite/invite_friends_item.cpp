#include "features/invite/invite_friends_item.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/static/goods/goods_template.h"
#include "data/static/people/invite_friends_template.h"
#include "protocol/invite_codes.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/controls/usable.h"

void showInviteAwards(View& view, std::string_view places, const InviteFriendsTemplateInfo& reward) {
  constexpr size_t CELLS = 3;
  for (size_t i = 0; i < CELLS; ++i) {
    auto place = filled("%s%s", places, i + 1);
    view.show(place, i < reward.awardList.size());
    if (i >= reward.awardList.size()) continue;
    auto& cell = view.put<BaseGrid>(place);
    cell.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(numberAt(reward.awardList[i], 0)));
    cell.setCount(numberAt(reward.awardList[i], 1));
  }
}

void showInviteClaim(View& view, std::string_view button, int state) {
  bool ready = state == InviteCodeGet::ready, claimed = state == InviteCodeGet::claimed;
  lookUsable(view.at<Button>(button), ready);
  view.set(button, texts(claimed ? "common.btnlabel63" : ready ? "common.btnlabel36" : "InviteFriendsPanel.text12"));
}

InviteFriendsItem::InviteFriendsItem(const InviteFriendsTemplateInfo& tier, int index)
    : View("invitFriendItem"), tier_(tier), index_(index) {
  set("label", texts("InviteFriendsPanel.text16", tier.needCount));
  showInviteAwards(*this, "cell", tier);
  onTap("okBtn", [this] { claim(); }, Click::Silent);
  bus().addEventListener(GlobalEventType::playerInfo_inviteCode, &InviteFriendsItem::setUpdate, this);
  setUpdate({});
}

void InviteFriendsItem::setUpdate(InviteCode own) {
  for (int digit = 0; digit < index_; ++digit) own.award /= 10;
  state_ = own.award % 10 != 0 ? InviteCodeGet::claimed : own.count >= tier_.needCount ? InviteCodeGet::ready : InviteCodeGet::unused;
  showInviteClaim(*this, "okBtn", state_);
}

void InviteFriendsItem::claim() {
  if (state_ == InviteCodeGet::ready) CommonMessageAdder::sendGetInviteCodeAward(tier_.awardId);
  else notice().tip(texts(state_ == InviteCodeGet::claimed ? "common.btnlabel63" : "InviteFriendsPanel.text18"));
}
