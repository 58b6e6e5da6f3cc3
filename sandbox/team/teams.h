#pragma once
// Teams of up to three. A team lasts as long as a human player is in it. A bot always passes the lead to a human, and gives up its place to
// a human who joins. Players who lose their connection keep their place for a minute, or as long as a dungeon waits for them. While
// the leader is offline, another human leads.
#include <set>

#include "protocol/team.h"
#include "sandbox/saved_data.h"

namespace sandbox {

class Teams : public Feature {
 public:
  struct Team {
    int id = 0;
    std::vector<int64_t> members;  // the first one leads
    int64_t absentLeaderId = 0;    // the leader who is offline, and leads again after returning; 0 = nobody
  };
  static constexpr int64_t ANSWER_TIMEOUT_MS = 20'000;  // then the inviter is told that no answer has come

  explicit Teams(World& theWorld);
  Team* findTeam(int64_t heroId);
  Team* findHumanTeam(int64_t heroId);           // the hero's team, but nullptr if no other human player is in it
  bool invite(int64_t from, int64_t to);         // asks a human player, adds a bot without asking; false if `to` is offline or cannot join
  void unite(int64_t inviter, int64_t invited);  // puts both into one team, without asking them

 private:
  void onLogin(Player& player) override;
  void onLogout(Player& player) override;
  void onMapEntered(Player& player) override;
  void fillFigure(const Hero& hero, FigureRecord& figure) override;

  void create(Player& player);
  void disband(Player& player);
  void quit(Player& player);
  void kick(Player& player, const TeamMemberRequest& request);
  void changeLeader(Player& player, const TeamMemberRequest& request);
  void inviteByName(Player& player, const TeamInviteRequest& request);
  void sendInvitation(int64_t from, Player& to);
  void inviteNear(Player& player, const Hero& target);
  void respond(Player& player, const TeamResponseRequest& request);
  void countRefusal(Player& player, int64_t inviter);
  void sendOpenTeams(Player& player);

  // The player's team. If the player does not lead a team with this member, refuses the request and returns nullptr.
  Team* requireLedTeam(Player& player, int64_t member);
  Team& createTeam(int64_t leader);
  static void makeLeader(Team& team, int64_t heroId);
  // If the leader is offline or logging out (leavingId), another human who is online leads until the leader returns.
  void chooseLeader(Team& team, int64_t leavingId = 0);
  bool canUnite(int64_t firstId, int64_t secondId);
  int64_t hostOf(int64_t inviter, int64_t invited);
  void leave(int64_t heroId);
  void leaveAndNotify(int64_t heroId, const std::string& reason);
  void scheduleAbsenceCheck(int64_t heroId);
  void removeFromTeam(int64_t heroId);
  void sendTeam(Team& team, const std::vector<int64_t>& leftIds = {});

  std::map<int, Team> teams_;
  std::map<std::pair<int64_t, int64_t>, int64_t> invitations_;  // by {inviter, invited}: time in ms of the invitation
  PerVisit<std::pair<int64_t, int>> refusals_;                  // the latest inviter whom the player refused, and how often in a row
  std::set<int64_t> removedWhileOffline_;                       // heroes who have lost their team while they were offline
  int lastId_ = 0;
};

}  // namespace sandbox
