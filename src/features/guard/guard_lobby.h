#pragma once
// Holds the team room and the wait for a match, and hears what the server says of invitations and seats.
#include <vector>

#include "features/guard/team_room.h"
#include "ui/kit/windows/alert.h"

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
  void declineOthers();
  void invitationAnswered(const SeatResult& answer);

  std::vector<WeakRef<Alert>> questions_;  // the open ones
  PanelSlot<SceneTryCopySHTeamPanel> room_;
  PanelSlot<SceneTryCopyTeamMatchPanel> match_;
};
