#pragma once
// Holds the team room and the matchmaking pop-up of the guard dungeon, and handles the server's messages about invitations and seats.
#include "features/guard/team_room.h"

class GuardLobby : public Owner {
 public:
  GuardLobby();
  void createRoom() { room_.open(SceneTryCopySHTeamPanel::create); }
  void startMatching();
  void close();

 private:
  void left(int seat);
  void invitationSent(const SeatResult& answer);
  void invited(const SeatInvitation& invitation);
  void invitationAnswered(const SeatResult& answer);

  PanelSlot<SceneTryCopySHTeamPanel> room_{onStack({.belowQuestions = true})};
  PanelSlot<SceneTryCopyTeamMatchPanel> match_;
};
