#pragma once
// The pop-ups for proposing an oath, answering such a proposal, and leaving the oath.
#include "core/count_down.h"
#include "core/events/social.h"
#include "features/bonds/bond_views.h"

// The texts in which a screen names sworn brothers and sisters, such as "eldest brother". The key of a text is `keys` followed by a number.
// `ofSister` contains the numbers for sisters, by seat. The number for a brother is higher by 1.
struct SeatTitles {
  const char* keys;
  int ofSister[3];
  std::string of(int seat, int career) const;
};

void showOathToken(int grade);  // shows the token's tooltip

class OathApplyPanel : public ProposalPanel {
 public:
  OathApplyPanel();

 private:
  struct Member {  // a chosen player, with the data at the time of the choice
    int64_t userId = 0;
    std::string nick;
    int level = 0;
  };
  void offerSeat(int seat, Member& member, std::string_view button, std::string_view emptyKey);
  std::string groupName();
  std::string obstacle();  // the reason why the player cannot propose; empty if there is none
  void send();
  Member second_, third_;
  Widget* nameInput_ = nullptr;
};

class OathAcceptPanel : public PopUp {
 public:
  explicit OathAcceptPanel(const OathProposal& proposal);
  bool comesByItself() const override { return true; }

 private:
  void showSeat(int seat, const std::string& nick, int career);
  void answer(bool accept);
  OathProposal proposal_;
  CountDown count_;
};

class OathBreakPanel : public BreakPanel {
 public:
  OathBreakPanel();
};
