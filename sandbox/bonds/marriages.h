#pragma once
// Proposals, weddings, a couple's bond level and accessories. Bots always accept, and can marry any number of heroes.
#include "protocol/bonds.h"
#include "sandbox/saved_data.h"

namespace sandbox {

class Marriages : public Feature {
 public:
  explicit Marriages(World& theWorld);
  int64_t partnerOf(int64_t heroId) { return bonds_.read(heroId).partnerId; }
  int ringGradeOf(int64_t heroId) { return bonds_.read(heroId).ringGrade; }
  void addIntimacy(int64_t heroId, int points);

 private:
  struct Bond {
    int64_t partnerId = 0;
    int ringGrade = 0, level = 0, intimacy = 0;  // these are kept after a divorce
    std::map<int, int> accessories;
    void fields(auto& io) { io(partnerId, ringGrade, level, intimacy, accessories); }
  };
  struct Proposal {
    int ringGrade = 0, price = 0;
    bool isShown = false;  // false while another proposal is waiting for an answer
  };
  void equipForTrial(Player& player) override;
  void onDeed(Player& player, const Deed& deed) override;
  void onLogout(Player& player) override;
  void onLogin(Player& player) override;
  void addAttributes(const Hero& hero, Attributes& sum) override;
  void fillAppearance(const Player& player, Appearance& appearance) override;

  void propose(Player& player, const MarryRequest& request);
  void answer(Player& player, const MarryAnswer& answer);
  void divorce(Player& player);
  void raiseBond(Player& player);
  void raiseAccessory(Player& player, const PeiShiRequest& request);

  // Today's price, but at most that of the day of the proposal.
  int ringPrice(const Hero& proposer, int64_t askedId, int ringGrade);
  MarryResult::Code checkProposal(const Hero& proposer, int64_t askedId, int ringGrade);  // MarryResult::sent: it is allowed
  void addProposal(const Hero& proposer, int64_t askedId, int ringGrade);
  void showNextProposal(int64_t askedId);
  void acceptProposal(int64_t proposerId, int64_t askedId);
  void rejectProposal(int64_t proposerId, int64_t askedId, MarryResult::Code reason);
  void rejectProposalsToMarried();
  void marry(int64_t heroId, int64_t partnerId, int ringGrade);
  void sendRejection(int64_t proposerId, int64_t askedId, MarryResult::Code reason);
  void sendBond(Player& player);
  void refreshMarried(int64_t heroId);  // after a change of the bond; does nothing if the hero is offline

  PerHero<Bond> bonds_{world, "marriage"};
  std::map<std::pair<int64_t, int64_t>, Proposal> proposals_;  // by the ids of the proposer and the asked hero
};

// For weddings and the best flowers.
inline bool hasLoveDiscount(const Hero& hero, int day) {
  constexpr int SATURDAY = 2, SUNDAY = 3;  // day 0 was a Thursday
  return hero.isOnTrial() || day % 7 == SATURDAY || day % 7 == SUNDAY;
}

}  // namespace sandbox
