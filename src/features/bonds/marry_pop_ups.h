#pragma once
// The pop-ups for proposing, answering a proposal, and divorce.
#include "core/events/friends.h"
#include "features/bonds/bond_views.h"
#include "features/bonds/marry_friend_view.h"
#include "protocol/bonds.h"

class MarryApplyPanel : public ProposalPanel {
 public:
  MarryApplyPanel();

 private:
  void showPrices();                 // today's
  const char* findObstacle() const;  // text key of the reason why the player cannot propose; nullptr if there is none
  void sendProposal();
  BondSeatView& partnerSeat_;
  MarryFriendView::Friends onlineFriends_ = models::friendList->getOnlineList();
  int64_t userId_ = 0;
};

class MarryAcceptPanel : public PopUp {
 public:
  explicit MarryAcceptPanel(const MarryProposal& proposal);
  bool canOpenByItself() const override { return true; }

 private:
  void sendAnswer(bool accept);
  MarryProposal proposal_;
};

class MarryBreakPanel : public BreakPanel {
 public:
  MarryBreakPanel();
};
