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
  bool isFighting() const { return serverState_ & RoleState::fighting; }
  bool getIsDead() const { return serverState_ & RoleState::dead; }
  bool getIsSoul() const { return serverState_ & RoleState::soul; }

  void setClientState(ClientState state);
  void setCommon() { setClientState(common); }
  void setAfk() { setClientState(afk); }
  void setAttack() { setClientState(attack); }
  bool isAutoFighting() const { return clientState_ == afk; }
  bool getAttack() const { return clientState_ == attack; }
  bool doingAttack() const { return isAutoFighting() || getAttack(); }
  bool fightsByHand() const { return isFighting() && !isAutoFighting(); }

  bool canMove() const { return !getIsDead() && !isJumping; }
  bool canAttack() const { return !getIsDead() && !getIsSoul(); }
  bool canBeAttacked() const { return canAttack(); }
  bool getCanUseSkill() const { return canAttack(); }

 private:
  uint32_t serverState_ = 1u << 31 | RoleState::common;
  ClientState clientState_ = none;
};
