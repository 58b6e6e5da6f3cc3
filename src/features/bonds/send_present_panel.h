/*
 * Keeps the chosen receiver and offer between taps, until sendPresent() uses them.
 */
#pragma once
// The pop-up for giving flowers or fireworks to a friend.
#include "data/static/goods/shop_type.h"
#include "features/bonds/marry_friend_view.h"
#include "features/bonds/present_kind.h"

class SendPresentPanel : public PopUp {
 public:
  SendPresentPanel(const PresentKind& kind, std::optional<int64_t> receiverId);

 private:
  std::optional<Price> findPrice(size_t index) const;
  bool isDiscounted() const;
  void showOffer(size_t index);
  void showPrices();
  void select(size_t index);
  void selectReceiver(const BasePlayerInfo& receiver);
  void sendPresent();

  // Held by reference, so the kind must outlive the panel.
  const PresentKind& kind_;
  MarryFriendView::Friends onlineFriends_ = models::friendList->getOnlineList();
  // 0 means that no receiver is chosen yet; sendPresent() then shows a tip and stops.
  int64_t userId_ = 0;
  size_t selectedIndex_ = 0;
};
