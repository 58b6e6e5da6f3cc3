#include "hud/copies/friend_invite_panel.h"

#include <algorithm>

#include "data/model/people/chat_item_list.h"
#include "data/model/people/friend_list.h"
#include "data/static/hero/career_type.h"

FriendInvitePanel::FriendInvitePanel(Invite invite)
    : PopUp("chaosInvitePanel"),
      invite_(std::move(invite)),
      friends_(models::friendList->getOnlineList()),
      rows_(at<ListView>("ScrollView_489077_Copy0"), [this](int64_t first) { return buildRow(static_cast<size_t>(first)); }) {
  std::ranges::stable_sort(friends_, std::greater(), [](auto& one) { return models::chatItemList->getUnreadCount(one->info->userId); });
  std::vector<int64_t> firsts;
  for (int64_t first = 0; first < std::ssize(friends_); first += 2) firsts.push_back(first);
  rows_.show(firsts);
  onTap("closeBtn_Copy0", [this] { dispose(); });
}

// Two stand side by side.
Ref<Widget> FriendInvitePanel::buildRow(size_t first) {
  auto row = make<Layout>();
  row->size(720, 114);
  for (size_t i = first; i < std::min(first + 2, friends_.size()); ++i) {
    auto& who = *friends_[i]->info;
    auto card = make<View>("chaosInviteItem");
    card->frame("headIcon", CareerType::getHeadPath(who.career));
    card->set("nameLabel", who.nick);
    card->set("levelLabel", "Lv.", who.level > 0 ? std::to_string(who.level) : "??");
    card->set("vipLabel", who.vipLevel);
    for (auto* vip : {"vipIcon", "vipLabel"}) card->show(vip, who.vipLevel > 0);
    card->onTap("board", [this, &view = *card] { select(view); });
    card->onTap("inviteBtn", [this, i] {
      if (invite_(*friends_[i])) dispose();
    });
    card->x(i == first ? 0.f : 360.f);
    row->add(*card);
    if (i == 0) select(*card);
  }
  return row;
}

void FriendInvitePanel::select(View& card) {
  if (selected_) selected_->show("ImageView_444208", false);
  card.show("ImageView_444208", true);
  selected_ = card;
}
