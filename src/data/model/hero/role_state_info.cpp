/*
 * Changes the server's and the client's state of a figure and announces each change.
 */
#include "data/model/hero/role_state_info.h"

#include "core/events/player.h"

using namespace GlobalEventType;

void RoleStateInfo::setServerState(uint32_t bits) {
  if (serverState_ == bits) return;
  serverState_ = bits;
  dispatch(playerInfo_serverState);
}

// The other bits, such as soul, stay set. The event is dispatched even if both bits were already
// clear.
void RoleStateInfo::setServerCommon() {
  serverState_ &= ~uint32_t{RoleState::fighting | RoleState::dead};
  dispatch(playerInfo_serverState);
}

void RoleStateInfo::setClientState(ClientState state) {
  if (clientState_ == state) return;
  clientState_ = state;
  dispatch(playerInfo_clientState);
}
