#pragma once
// Three friends can swear an oath and grow a peach tree together. Bots always accept, help with watering, and can join any number of oaths.
#include "protocol/bonds.h"
#include "sandbox/saved_data.h"

namespace sandbox {

class Oaths : public Feature {
 public:
  explicit Oaths(World& theWorld);
  std::vector<int64_t> oathMembers(int64_t heroId);  // including the hero; empty without an oath
  void addOathValue(Player& player, int points);

 private:
  struct Membership {
    int64_t groupId = 0;
    int seatNumber = 0;
    int grade = 0, level = 0, value = 0;  // these are kept when the oath ends
    std::vector<int> pickedFruits;
    void fields(auto& io) { io(groupId, seatNumber, grade, level, value, pickedFruits); }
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
    int treeGrowth() const;
  };
  struct Groups {
    int64_t lastId = 0;
    std::map<int64_t, Group> byId;
    void fields(auto& io) { io(lastId, byId); }
  };
  struct Proposal {
    OathRequest request;
    std::set<int64_t> waitingFor;
    int64_t expiresAtSeconds = NEVER;  // until the proposal is shown, for which a friend may first have to answer another one
    bool isShown() const { return expiresAtSeconds != NEVER; }
  };
  void equipForTrial(Player& player) override;
  void onLogin(Player& player) override;
  void onSecond() override;
  void addAttributes(const Hero& hero, Attributes& sum) override;
  void fillAppearance(const Player& player, Appearance& appearance) override;

  void propose(Player& player, const OathRequest& request);
  void answer(Player& player, const OathAnswer& answer);
  void leave(Player& player);
  void clearMembership(int64_t heroId);
  void endOathOf(int64_t lastMemberId);
  void raiseLevel(Player& player);

  void waterTree(Player& player);
  void pickFruit(Player& player, const TaoYuanPickRequest& request);
  Goods takeRipeFruits(int64_t heroId);
  void mailRipeFruitsOnceADay();
  void regrowPickedTree(int64_t groupId);

  OathResult::Code checkProposal(const Hero& proposer, const OathRequest& request);  // OathResult::sent: it is allowed
  const char* proposeByBot(const Hero& bot, const Player& player);                   // returns the bot's answer
  void addProposal(const Hero& proposer, const OathRequest& request);
  bool isBusy(int64_t heroId);  // with another proposal
  void showNextProposal();
  void sendProposal(const Hero& proposer, const OathRequest& request);
  void acceptProposal(int64_t proposerId, int64_t askedId);
  void cancelProposal(int64_t proposerId, OathResult::Code reason, const std::string& refusal = {});  // `refusal` names who has refused
  void swearOath(const Hero& proposer, const OathRequest& request);
  void joinGroup(Player& player, int64_t groupId, int seatNumber, int grade);
  const Group& groupOf(int64_t heroId);  // an empty group if the hero has no oath
  void sendOath(Player& player, bool hasJustChanged = false);
  void sendGarden(Player& player, ServerMessage<TaoYuanRecord> type = MessageType::TAOYUAN_INFO);
  void sendGardenToAll(const std::vector<int64_t>& heroIds);

  PerHero<Membership> memberships_{world, "oath"};
  PerWorld<Groups> groups_{world, "oathGroups"};
  PerDay<bool> areFruitsMailed_{world, "oathGroups"};
  std::map<int64_t, Proposal> proposals_;  // by the proposer's hero id
  // The time until which the player's client may show a proposal. The window stays open even if the proposal fails, so the
  // player receives the next proposal only after that time.
  PerVisit<int> readsProposalUntilSeconds_;
};

}  // namespace sandbox
