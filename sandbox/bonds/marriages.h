#pragma once
// Proposals, weddings, a couple's bond level and accessories. Bots always accept, and can marry any number of heroes.
#include "protocol/bonds.h"
#include "sandbox/kept.h"

namespace sandbox {

class Marriages : public Topic {
 public:
  explicit Marriages(World& theWorld);
  int64_t partnerOf(int64_t heroId) { return bonds_.read(heroId).partner; }
  int gradeOf(int64_t heroId) { return bonds_.read(heroId).grade; }  // grade of the wedding ring
  void addIntimacy(int64_t heroId, int points);

 private:
  struct Bond {
    int64_t partner = 0;
    int grade = 0, level = 0, intimacy = 0;  // these are kept after a divorce
    std::map<int, int> accessories;
    void fields(auto& io) { io(partner, grade, level, intimacy, accessories); }
  };
  struct Proposal {
    int grade = 0, price = 0;
    bool shown = false;  // false while another proposal is waiting for an answer
  };
  void equipForTrial(Player& player) override;
  void did(Player& player, const Deed& deed) override;
  void loggedOut(Player& player) override;
  void loggedIn(Player& player) override;
  void addPowers(const Hero& hero, Attributes& sum) override;
  void appear(const Player& player, Appearance& seen) override;

  void propose(Player& player, const MarryRequest& request);
  void answer(Player& player, const MarryAnswer& answer);
  void divorce(Player& player);
  void raiseBond(Player& player);
  void raiseAccessory(Player& player, const PeiShiRequest& request);

  int priceOf(const Hero& from, int64_t to, int grade);  // today's price, but at most that of the day of the proposal
  MarryResult::Code obstacle(const Hero& from, int64_t to, int grade);
  void ask(const Hero& from, int64_t to, int grade);
  void showNextProposal(int64_t to);
  void accept(int64_t from, int64_t to);
  void tellSuitor(int64_t from, int64_t to, MarryResult::Code why);
  void decline(int64_t from, int64_t to, MarryResult::Code why);
  void tell(Player& player);
  void changed(int64_t heroId);

  PerHero<Bond> bonds_{world, "marriage"};
  std::map<std::pair<int64_t, int64_t>, Proposal> proposals_;  // by the ids of the proposer and the asked hero
};

// Whether weddings and the best flowers are cheaper on this day.
inline bool isSeasonOfLove(const Hero& hero, int day) {
  constexpr int SATURDAY = 2, SUNDAY = 3;  // day 0 was a Thursday
  return hero.onTrial() || day % 7 == SATURDAY || day % 7 == SUNDAY;
}

}  // namespace sandbox
