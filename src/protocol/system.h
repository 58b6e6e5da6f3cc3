#pragma once
// The clock, words of the server to the player, and the questions after entering.
#include <string>

#include "protocol/values.h"

struct SysDate { int seconds = 0; void fields(auto& io) { io.int32(seconds); } };

struct SysMess {
  enum Type { event = 1, tip = 3, notice = 5 };
  int type = 0, code = 0, unused = 0;
  std::string text;
  void fields(auto& io) { io.int16(type).int32(code).byte(unused).text(text); }
};

struct QuerySelfOtherRequest { int what = 2147483647; void fields(auto& io) { io.int32(what); } };

struct WelcomeAward { int state = 0; void fields(auto& io) { io.byte(state); } };   // 2: not welcomed yet
