#pragma once
// Teams of up to three. A team lasts as long as a human player is in it. A bot always passes the lead to a human, and gives up its place to
// a human who joins. Players who lose their connection keep their place for a minute, or as long as a dungeon waits for them. While
// the leader is offline, another human leads.
#include <set>

#include "protocol/team.h"
#include "sandbox/kept.h"

namespace sandbox {

class Teams : public Topic {
 public:
  struct Team {
    int id = 0;
    std::vector<int64_t> members;  // the first one leads
    int64_t leaderAway = 0;        // the leader who is offline, and leads again after returning; 0 = nobody
  };
  explicit Teams(World& theWorld);
  Team* teamOf(int64_t heroId);                  // nullptr if the hero is in no team
  Team* companyOf(int64_t heroId);               // the hero's team, but nullptr if no other human player is in it
  bool invite(int64_t from, int64_t to);         // asks a human player, adds a bot without asking; false if `to` is offline or cannot join
  void unite(int64_t inviter, int64_t invited);  // puts both into one team, without asking them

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

  // The player's team. If the player does not lead a team with this member, refuses the request and returns nullptr.
  Team* ledBy(Player& player, int64_t member);
  Team& found(int64_t leader);
  static void lead(Team& team, int64_t heroId);
  // If the leader is offline or logging out (goingId), another human who is online leads until the leader returns.
  void passLead(Team& team, int64_t goingId = 0);
  bool canUnite(int64_t one, int64_t other);
  void leave(int64_t heroId);
  void part(int64_t heroId, const std::string& how);
  void await(int64_t heroId);
  void giveUp(int64_t heroId);  // removes a hero who has been offline for too long from the team
  void tell(Team& team, const std::vector<int64_t>& left = {});

  std::map<int, Team> teams_;
  std::map<std::pair<int64_t, int64_t>, int64_t> invitations_;  // by {inviter, invited}: time in ms of the invitation
  PerVisit<std::pair<int64_t, int>> refusals_;                  // the latest inviter whom the player refused, and how often in a row
  std::set<int64_t> lostTeam_;                                  // heroes who have lost their team while they were offline
  int lastId_ = 0;
};

}  // namespace sandbox
