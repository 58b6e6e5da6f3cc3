#pragma once
// Holds the team room and the wait for a match, and hears what the server says of invitations and seats.
#include "features/guard/team_room.h"

class GuardLobby : public Owner {
 public:
  GuardLobby();
  void createRoom() { room_.open(SceneTryCopySHTeamPanel::create); }
  void startMatching();
  void close();

 private:
  void left(int seat);
  void invitationSent(const ShResult& answer);
  void invited(const ShInvitation& invitation);
  void invitationAnswered(const ShResult& answer);

  PanelSlot<SceneTryCopySHTeamPanel> room_;
  PanelSlot<SceneTryCopyTeamMatchPanel> match_;
};
