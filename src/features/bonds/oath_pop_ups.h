#pragma once
// The pop-ups for proposing an oath, answering such a proposal, and leaving the oath.
#include "core/career.h"
#include "core/count_down.h"
#include "core/events/friends.h"
#include "features/bonds/bond_views.h"
#include "protocol/bonds.h"

// The texts in which a screen names sworn brothers and sisters, such as "eldest brother". The key of a text is `keyPrefix` followed by a
// number. `sisterNumbers` contains the numbers for sisters, by seat. The number for a brother is higher by 1.
struct SeatTitles {
  const char* keyPrefix;
  int sisterNumbers[3];
  std::string title(int seat, Career career) const;
};

void showOathTokenTip(int grade);

class OathApplyPanel : public ProposalPanel {
 public:
  OathApplyPanel();

 private:
  struct Member {  // a chosen player, with the data at the time of the choice
    int64_t userId = 0;
    std::string nick;
    int level = 0;
  };
  void addSeat(int seat, Member& member, std::string_view button, std::string_view emptyKey);
  std::string groupName();
  std::string findObstacle();  // the reason why the player cannot propose; empty if there is none
  void sendProposal();
  Member second_, third_;
  Widget* nameInput_ = nullptr;
};

class OathAcceptPanel : public PopUp {
 public:
  explicit OathAcceptPanel(const OathProposal& proposal);
  bool canOpenByItself() const override { return true; }

 private:
  void showSeat(int seat, const std::string& nick, Career career);
  void sendAnswer(bool accept);
  OathProposal proposal_;
  CountDown countDown_;
};

class OathBreakPanel : public BreakPanel {
 public:
  OathBreakPanel();
};
