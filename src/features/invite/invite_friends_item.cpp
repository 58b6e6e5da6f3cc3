/*
 * Shows one reward tier for invited friends and lets the player claim it. Each
 * playerInfo_inviteCode event goes to setUpdate(), which works out claimState_ and redraws the
 * button; claim() then acts on that state. The two free functions draw rewards and claim buttons
 * for other views as well.
 */
#include "features/invite/invite_friends_item.h"

#include "core/events/invite.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/static/goods/goods_template.h"
#include "data/static/people/invite_friends_template.h"
#include "engine/base/find.h"
#include "protocol/invite.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/controls/usable.h"

void showInviteAwards(View& view, std::string_view namePrefix, const InviteFriendsTemplateInfo& reward) {
  constexpr int CELL_COUNT = 3;
  for (int number = 1; number <= CELL_COUNT; ++number) {
    auto widgetName = formatText("%s%s", namePrefix, number);
    auto* award = findNth(reward.awardList, number);
    // A number beyond the end of the list gives null, which hides the cell left over from the
    // layout.
    view.show(widgetName, award);
    if (!award) continue;
    auto& cell = view.put<BaseGrid>(widgetName);
    cell.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(award->templateId));
    cell.setCount(award->count);
  }
}

void showInviteClaim(View& view, std::string_view button, InviteCodeGet::State state) {
  std::string_view captionKey = "InviteFriendsPanel.text12";
  if (state == InviteCodeGet::claimed) captionKey = Word::claimed;
  if (state == InviteCodeGet::ready) captionKey = Word::claimable;
  greyUnless(view.at<Button>(button), state == InviteCodeGet::ready);
  view.set(button, texts(captionKey));
}

// Only a reference to `tier` is kept, so the template must outlive the item.
InviteFriendsItem::InviteFriendsItem(const InviteFriendsTemplateInfo& tier, int number)
    : View("invitFriendItem"), tier_(tier), number_(number) {
  set("label", texts("InviteFriendsPanel.text16", tier.needCount));
  showInviteAwards(*this, "cell", tier);
  onTap("okBtn", [this] { claim(); }, Click::Silent);
  bus().addEventListener(GlobalEventType::playerInfo_inviteCode, &InviteFriendsItem::setUpdate, this);
  // Gives claimState_ its first value, before any event has arrived.
  setUpdate({});
}

void InviteFriendsItem::setUpdate(InviteCodeGet inviteCode) {
  // Each decimal digit of `award` stands for one tier. With 101, tier 3 divides twice and gets 1,
  // which is claimed; tier 2 divides once and gets 10, whose last digit 0 is not. The parameter is
  // a copy, so other items are unaffected.
  for (int tier = 1; tier < number_; ++tier) inviteCode.award /= 10;  // the last digit belongs to the first tier
  bool isClaimed = inviteCode.award % 10 != 0;
  claimState_ = inviteCode.count >= tier_.needCount ? InviteCodeGet::ready : InviteCodeGet::unused;
  // Comes last because a claimed tier still has enough invited friends and would otherwise look
  // ready.
  if (isClaimed) claimState_ = InviteCodeGet::claimed;
  showInviteClaim(*this, "okBtn", claimState_);
}

void InviteFriendsItem::claim() {
  if (claimState_ == InviteCodeGet::ready) CommonMessageAdder::sendGetInviteCodeAward(tier_.awardId);
  else notice().showTip(texts(claimState_ == InviteCodeGet::claimed ? Word::claimed : "InviteFriendsPanel.text18"));
}
