#pragma once
// Teams of up to three. A team lasts while a human player is in it; a bot always passes the lead to a human, and his place to one who
// comes. Who has lost his line keeps his place for a minute, or as long as a copy awaits him; another leads meanwhile.
#include <set>

#include "protocol/team.h"
#include "sandbox/kept.h"

namespace sandbox {

class Teams : public Topic {
 public:
  struct Team {
    int id = 0;
    std::vector<int64_t> members;  // the first one leads
    int64_t leaderAway = 0;        // who leads again when he comes back
  };
  explicit Teams(World& theWorld);
  Team* teamOf(int64_t heroId);                  // none: in no team
  Team* companyOf(int64_t heroId);               // none: he is with no other person
  bool invite(int64_t from, int64_t to);         // into the team that either has, or a new one; false: they cannot come together
  void unite(int64_t inviter, int64_t invited);  // the same without asking

 private:
  void loggedIn(Player& player) override;
  void loggedOut(Player& player) override;
  void enteredMap(Player& player) override;
  void dress(const Hero& hero, FigureRecord& figure) override;

  void create(Player& player);
  void disband(Player& player);
  void quit(Player& player);
  void kick(Player& player, const TeamMemberRequest& request);
  void changeLeader(Player& player, const TeamMemberRequest& request);
  void inviteByName(Player& player, const TeamInviteRequest& request);
  void inviteNear(Player& player, const Hero& other);
  void respond(Player& player, const TeamResponseRequest& request);
  void countRefusal(Player& player, int64_t inviter);
  void listOpen(Player& player);

  Team* ledBy(Player& player, int64_t member);  // none: refused
  Team& found(int64_t leader);
  static void lead(Team& team, int64_t heroId);
  void passLead(Team& team, int64_t goingId = 0);  // to one who is there, until the leader comes back
  bool canUnite(int64_t one, int64_t other);
  void leave(int64_t heroId);
  void part(int64_t heroId, const std::string& how);
  void await(int64_t heroId);
  void giveUp(int64_t heroId);  // who has not come back in time
  void tell(Team& team, const std::vector<int64_t>& left = {});

  std::map<int, Team> teams_;
  std::map<std::pair<int64_t, int64_t>, int64_t> invitations_;  // from, to: when, ms
  PerVisit<std::pair<int64_t, int>> refusals_;                  // whom he refused last, and how often in a row
  std::set<int64_t> lostTeam_;                                  // while they were away
  int lastId_ = 0;
};

}  // namespace sandbox
