#pragma once
// The two ways to find a team for the guard dungeon: a room for friends, and matchmaking with strangers.
#include <optional>

#include "hud/copies/team_seats.h"

class SceneTryCopySHTeamPanel : public PopUp {
 public:
  enum Type { create, join };
  explicit SceneTryCopySHTeamPanel(Type type);
  void dispose() override;  // also leaves the team, unless the player is in the dungeon already or the program ends

  TeamSeats& seats() { return *seats_; }
  void updatePlayerInfo(const std::vector<SeatedPlayer>& members);
  void kickMenber(int seat);

 private:
  void askToLeaveRoom();

  std::optional<TeamSeats> seats_;  // nullopt once the room is closed
  bool isKick_ = false;
};

class SceneTryCopyTeamMatchPanel : public PopUp {
 public:
  SceneTryCopyTeamMatchPanel();
  void cancel();  // leaves the queue, unless the player is already in the dungeon

 private:
  void goAlone();
  void countDown();

  int shownSeconds_ = 59;  // counted down again and again until a team is found
};
