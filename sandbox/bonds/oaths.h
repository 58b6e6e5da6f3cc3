#pragma once
// Three friends can swear an oath and grow a peach tree together. Bots always accept, help with watering, and can join any number of oaths.
#include "protocol/bonds.h"
#include "protocol/copy_kinds.h"
#include "sandbox/kept.h"

namespace sandbox {

class Oaths : public Topic {
 public:
  explicit Oaths(World& theWorld);
  std::vector<int64_t> membersWith(int64_t heroId);  // the sworn friends, including the hero; empty without an oath
  void addValue(Player& player, int points);

 private:
  struct Sworn {
    int64_t group = 0;
    int seat = 0;
    int grade = 0, level = 0, value = 0;  // these are kept when the oath ends
    std::vector<int> taken;               // ids of the fruits already picked
    void fields(auto& io) { io(group, seat, grade, level, value, taken); }
  };
  struct Seat {
    int64_t heroId = 0;
    int contribution = 0;
    void fields(auto& io) { io(heroId, contribution); }
  };
  struct Group {
    std::string name;
    std::map<int, Seat> seats;
    void fields(auto& io) { io(name, seats); }
    int growth() const;
  };
  struct Groups {
    int64_t lastId = 0;
    std::map<int64_t, Group> byId;
    void fields(auto& io) { io(lastId, byId); }
  };
  struct Proposal {
    OathRequest request;
    std::set<int64_t> waitingFor;
    int lapsesAt = 0;  // server time in seconds; 0 = not shown yet, because a friend still has to answer another proposal
  };
  void equipForTrial(Player& player) override;
  void loggedIn(Player& player) override;
  void everySecond() override;
  void addPowers(const Hero& hero, Attributes& sum) override;
  void appear(const Player& player, Appearance& seen) override;

  void propose(Player& player, const OathRequest& request);
  void answer(Player& player, const OathAnswer& answer);
  void leave(Player& player);
  void release(int64_t heroId);
  void endOathOf(int64_t heroId);
  void raise(Player& player);
  void water(Player& player);
  void pick(Player& player, const TaoYuanPickRequest& request);
  Goods takeFruits(int64_t heroId);
  void dropFruits();
  void beginAnew(int64_t groupId);

  OathResult::Code obstacle(const Hero& from, const OathRequest& request);
  const char* proposeByBot(const Hero& bot, const Player& player);
  void ask(const Hero& from, const OathRequest& request);
  void showNextProposal();
  void show(const Hero& from, const OathRequest& request);
  void agree(int64_t proposerId, int64_t heroId);
  void fail(int64_t proposerId, OathResult::Code why);
  void swear(const Hero& proposer, const OathRequest& request);
  const Group& groupOf(int64_t heroId);  // an empty group if the hero has no oath
  void tell(Player& player, bool news = false);
  void tellGarden(Player& player, int type = MessageType::TAOYUAN_INFO);
  void tellGardenToAll(const std::vector<int64_t>& members);

  PerHero<Sworn> sworn_{world, "oath"};
  PerWorld<Groups> groups_{world, "oathGroups"};
  PerDay<bool> fruitsHaveFallen_{world, "oathGroups"};
  std::map<int64_t, Proposal> proposals_;  // by the proposer's hero id
  // Server time in seconds until which the player's client may show a proposal. The window stays open even if the proposal fails, so the
  // player receives the next proposal only after that time.
  PerVisit<int> readsUntil_;
};

}  // namespace sandbox
