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
  void onSeatLeft(int seat);
  void onInvitationResult(const SeatResult& answer);
  void onInvitation(const SeatInvitation& invitation);
  void onInvitationAnswer(const SeatResult& answer);

  PanelSlot<SceneTryCopySHTeamPanel> room_{onStack({.belowQuestions = true})};
  PanelSlot<SceneTryCopyTeamMatchPanel> matching_;
};
