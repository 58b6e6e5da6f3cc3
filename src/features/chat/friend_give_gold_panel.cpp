#include "features/chat/friend_give_gold_panel.h"

#include <algorithm>

#include "core/events/social.h"
#include "core/markup.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/friend_list.h"
#include "protocol/friends.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/number_panel.h"

constexpr int MIN_GIFT = 50, MAX_GIFT = 5000;

FriendGiveGoldPanel::FriendGiveGoldPanel(Ref<BasePlayerInfo> receiver) : PopUp("giveGoldPanel"), receiver_(std::move(receiver)) {
  set("titleLabel", texts("FriendGiveGoldPanel.text1"));
  set("Label_280935", texts("FriendGiveGoldPanel.text2"));
  set("Label_280936", texts("FriendGiveGoldPanel.text3"));
  set("label1", texts("FriendGiveGoldPanel.text4"));
  set("label2", texts("FriendGiveGoldPanel.text5"));
  set("label3", texts("FriendGiveGoldPanel.text6"));
  set("cancel_Btn", texts("FriendGiveGoldPanel.text7"));
  set("go_Btn", texts("MarryRingTip.text3"));
  set("friendName", receiver_->nick);
  set("vipLevelLabel_Copy0", receiver_->vipLevel);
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
  if (ownedGold < MIN_GIFT) return notice().showTip(texts("FriendGiveGoldPanel.text11"));
  auto onConfirm = [panel = WeakRef<FriendGiveGoldPanel>(*this)](int gold) -> std::string {
    if (gold > selfInfo().moneyInfo.gold) return texts("FriendGiveGoldPanel.text10");
    if (panel) panel->setAmount(gold);
    return "";
  };
  NumberPanel::ask({.min = MIN_GIFT, .max = std::min(ownedGold, MAX_GIFT), .initial = MIN_GIFT, .onConfirm = onConfirm});
}

void FriendGiveGoldPanel::askToGive() {
  Alert::ask(*this, {.text = texts("FriendGiveGoldPanel.text12", escapeMarkup(receiver_->nick), goldNum_),
                     .onOk = [this] { CommonMessageAdder::sendGiveGoldToFriend(receiver_->serverId, goldNum_, receiver_->nick); }});
}
