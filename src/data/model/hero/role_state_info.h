#pragma once
#include <cstdint>

#include "core/event.h"
#include "protocol/values.h"

// State of a fighting figure: serverState_ comes from the server, clientState_ is controlled by this client.
class RoleStateInfo : public EventDispatcher {
 public:
  enum ClientState : int { none = 0, common = 1, afk = 3, attack = 4 };  // afk = fights automatically

  bool isJumping = false;

  void setServerState(uint32_t bits);  // bits of RoleState
  void setServerCommon();              // marks a revived figure as alive and out of the fight
  bool getIsFight() const { return serverState_ & RoleState::fighting; }
  bool getIsDead() const { return serverState_ & RoleState::dead; }
  bool getIsSoul() const { return serverState_ & RoleState::soul; }

  void setClientState(ClientState state);
  void setCommon() { setClientState(common); }
  void setAfk() { setClientState(afk); }
  void setAttack() { setClientState(attack); }
  bool getAfk() const { return clientState_ == afk; }  // whether auto-fight is on
  bool getAttack() const { return clientState_ == attack; }
  bool doingAttack() const { return getAfk() || getAttack(); }
  bool fightsByHand() const { return getIsFight() && !getAfk(); }

  bool getCanMove() const { return !getIsDead() && !isJumping; }
  bool getCanDoAttack() const { return !getIsDead() && !getIsSoul(); }
  bool getCanBeAttack() const { return getCanDoAttack(); }
  bool getCanUseSkill() const { return getCanDoAttack(); }

 private:
  uint32_t serverState_ = 1u << 31 | RoleState::common;
  ClientState clientState_ = none;
};
