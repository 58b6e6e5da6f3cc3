#pragma once
// To propose an oath, to answer such a proposal, and to leave.
#include "core/count_down.h"
#include "core/events/social.h"
#include "features/bonds/bond_views.h"

// Eldest brother, second sister ... Each screen has texts of its own: these are the numbers of the sisters', by seat.
struct SeatTitles {
  const char* keys;
  int ofSister[3];
  std::string of(int seat, int career) const;
};

void showOathToken(int grade);  // its tip

class OathApplyPanel : public ProposalPanel {
 public:
  OathApplyPanel();

 private:
  struct Member {  // as he was when he was chosen
    int64_t userId = 0;
    std::string nick;
    int level = 0;
  };
  void offerSeat(int seat, Member& member, std::string_view button, std::string_view emptyKey);
  std::string groupName();
  std::string obstacle();  // "": he may ask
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
