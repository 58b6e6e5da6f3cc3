/*
 * Lets the player choose an amount of gold and confirm it before the request goes out. setAmount
 * keeps goldNum_ and the label equal; askForAmount changes them through the number panel, and
 * askToGive sends goldNum_. Sending doesn't close the pop-up.
 */
#include "features/chat/friend_give_gold_panel.h"

#include <algorithm>

#include "core/events/friends.h"
#include "core/markup.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/friend_list.h"
#include "protocol/friends.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/number_panel.h"

constexpr int MIN_GIFT = LetterSendRequest::MIN_GOLD, MAX_GIFT = LetterSendRequest::MAX_GOLD;

FriendGiveGoldPanel::FriendGiveGoldPanel(Ref<BasePlayerInfo> receiver) : PopUp("giveGoldPanel"), receiver_(std::move(receiver)) {
  setCaptions(*this, {{"titleLabel", "FriendGiveGoldPanel.text1"},
                      {"Label_280935", "FriendGiveGoldPanel.text2"},
                      {"Label_280936", "FriendGiveGoldPanel.text3"},
                      {"label1", "FriendGiveGoldPanel.text4"},
                      {"label2", "FriendGiveGoldPanel.text5"},
                      {"label3", "FriendGiveGoldPanel.text6"},
                      {"cancel_Btn", Synonym::cancel},
                      {"go_Btn", Synonym::ok}});
  set("friendName", receiver_->nick);
  set("vipLevelLabel_Copy0", receiver_->vipLevel);
  // A friend without a VIP level gets neither the icon nor a 0.
  for (auto* vip : {"vipIcon", "vipLevelLabel_Copy0"}) show(vip, receiver_->vipLevel > 0);
  set("haveGoldNum", selfInfo().moneyInfo.gold);
  setAmount(MIN_GIFT);
  onTap("inputBtn", [this] { askForAmount(); });
  onTap("go_Btn", [this] { askToGive(); });
  onTap("cancel_Btn", [this] { dispose(); });
  models::friendList->addEventListener(GlobalEventType::firend_giveGoldSuccess, &FriendGiveGoldPanel::dispose, this);
}

void FriendGiveGoldPanel::setAmount(int gold) {
  goldNum_ = gold;
  set("giveGoldNum", gold);
}

void FriendGiveGoldPanel::askForAmount() {
  int ownedGold = selfInfo().moneyInfo.gold;
  // Also guarantees that the upper limit below, the smaller of ownedGold and MAX_GIFT, isn't under
  // the minimum.
  if (ownedGold < MIN_GIFT) return notice().showTip(texts("FriendGiveGoldPanel.text11"));
  // Holds the pop-up weakly, because it may close while the number panel is open. The gold is
  // looked up again for the same reason: it may have dropped since the limit was set, and then the
  // amount stays as it was.
  auto onConfirm = [panel = WeakRef<FriendGiveGoldPanel>(*this)](int gold) -> std::string {
    if (gold > selfInfo().moneyInfo.gold) return texts("FriendGiveGoldPanel.text10");
    if (panel) panel->setAmount(gold);
    return "";
  };
  NumberPanel::ask({.min = MIN_GIFT, .max = std::min(ownedGold, MAX_GIFT), .initial = MIN_GIFT, .onConfirm = onConfirm});
}

void FriendGiveGoldPanel::askToGive() {
  // The nickname is escaped for the dialog, which shows markup, but the request takes it
  // unchanged.
  Alert::ask(*this, {.text = texts("FriendGiveGoldPanel.text12", escapeMarkup(receiver_->nick), goldNum_),
                     .onOk = [this] { CommonMessageAdder::sendGiveGoldToFriend(receiver_->serverId, goldNum_, receiver_->nick); }});
}
