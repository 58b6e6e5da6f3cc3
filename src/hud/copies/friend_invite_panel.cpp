/*
 * Lists the online friends, those with the most unread chat messages first, and closes once
 * `invite_` accepts the chosen one.
 */
#include "hud/copies/friend_invite_panel.h"

#include <algorithm>

#include "data/model/people/chat_item_list.h"
#include "data/model/people/friend_list.h"

FriendInvitePanel::FriendInvitePanel(Invite invite)
    : PopUp("chaosInvitePanel", "closeBtn_Copy0"),
      invite_(std::move(invite)),
      friends_(models::friendList->getOnlineList()),
      cards_(at<ListView>("ScrollView_489077_Copy0"), [this](View& card, size_t index) { offerInvitation(card, index); }) {
  std::ranges::stable_sort(friends_, std::greater(),
                           [](auto& player) { return models::chatItemList->getUnreadCount(player->info->userId); });
  std::vector<Ref<BasePlayerInfo>> players;
  for (auto& player : friends_) players.push_back(player->info);
  // The cards must have the order of the sorted `friends_`, because offerInvitation() finds the
  // friend by the index of the card.
  cards_.show(players);
}

void FriendInvitePanel::offerInvitation(View& card, size_t index) {
  card.showArt("inviteIcon", "outPic/chaos_invite_icon.png");
  card.onTap("inviteBtn", [this, index] {
    if (invite_(*friends_[index])) dispose();
  });
}
