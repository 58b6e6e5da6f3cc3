#pragma once
// Parts of messages about teams of three, for the chaos battle or the guard dungeon. Seats are counted from 1; seat 1 is the captain's.
#include "core/career.h"
#include "protocol/player.h"

struct SeatedPlayer {
  int64_t userId = 0;
  int pos = 0;
  Career career{};
  int combat = 0;
  std::string nick;
  LookRecord look;
  void fields(auto& io) { io.number(userId).byte(pos).byte(career).int32(combat).text(nick).record(look); }
};

struct TeamSeat {  // a seat that was left or is to be cleared
  static constexpr int CAPTAIN = 1, COUNT = 3;
  int seat = 0;
  void fields(auto& io) { io.byte(seat); }
};

struct SeatOffer {  // the captain offers a seat to a friend
  int64_t userId = 0;
  int seat = 0;
  void fields(auto& io) { io.number(userId).byte(seat); }
};

struct SeatInvitation {  // the message that the friend receives
  int64_t inviterId = 0;
  int seat = 0;
  std::string name;
  void fields(auto& io) { io.number(inviterId).byte(seat).text(name); }
};

struct SeatAnswer {
  enum Answer : int { accept = 1, refuse = 2 };
  int64_t inviterId = 0;
  Answer answer = accept;
  int seat = 0;
  void fields(auto& io) { io.number(inviterId).byte(answer).byte(seat); }
};

struct SeatResult {  // the result of an offer or of an answer
  static constexpr int SUCCESS = 0;
  int code = SUCCESS, seat = 0;
  void fields(auto& io) { io.byte(code).byte(seat); }
};
