#pragma once
// The server's clock, its system messages to the player, and the requests sent after login.
#include <string>
#include <vector>

#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/values.h"

struct SysDate {
  int seconds = 0;
  void fields(auto& io) { io.int32(seconds); }
};

struct SysMess {
  enum Type : int { event = 1, tip = 3, notice = 5, silent = 6, otherTip = 10, furtherTip = 11 };
  Type type{};
  int code = 0, unused = 0;
  std::string text;
  void fields(auto& io) { io.int16(type).int32(code).byte(unused).text(text); }
};

// For server developers: the client writes the server's answer to its log.
struct TestRequest {
  int kind = 0;
  std::string text;
  void fields(auto& io) { io.byte(kind).text(text); }
};
struct TestEcho {
  std::string text;
  void fields(auto& io) { io.text(text); }
};

struct PayInfo {
  static constexpr int AMOUNT_PER_MONEY_UNIT = 10;
  std::vector<int> amounts;  // for each payment offer bought so far, its price in real money times AMOUNT_PER_MONEY_UNIT
  void fields(auto& io) { io.template list<uint8_t>(amounts, EACH_INT); }
};
// Whether the client shows the icon that offers a gift for buying gold for the first time.
struct PayPre {
  bool offered = false;
  void fields(auto& io) { io.boolean(offered); }
};
struct TeamChangeSetting {
  bool invitations = true;
  int unused = 0;
  void fields(auto& io) { io.boolean(invitations).byte(unused); }
};

struct QuerySelfOtherRequest {
  int requestedData = 2147483647;  // all
  void fields(auto& io) { io.int32(requestedData); }
};

struct WelcomeAward {
  enum State : int { welcomed = 1, notWelcomed = 2 };
  State state{};
  void fields(auto& io) { io.byte(state); }
};

MESSAGE(ACCOUNT_HEARTBEAT, 10006, NoFields, NotSent)
MESSAGE(PAY_INFO, 20223, NotSent, PayInfo)
MESSAGE(PAY_PRE, 20224, NotSent, PayPre)
MESSAGE(SYS_DATE, 20298, NotSent, SysDate)
MESSAGE(SYS_DAY_REFRESH, 20299, NotSent, Unread)
MESSAGE(SYS_MESS, 20300, NotSent, SysMess)
MESSAGE(SYS_TIMEERROR, 20301, NoFields, NotSent)
MESSAGE(TEAM_CHANGE_SETTING, 20325, NotSent, TeamChangeSetting)
MESSAGE(QUERY_SELF_OTHER, 20439, QuerySelfOtherRequest, NotSent)
MESSAGE(test, 20443, TestRequest, TestEcho)
MESSAGE(WELCOME_AWARD, 20448, NoFields, WelcomeAward)

namespace CommonMessageAdder {
inline void sendHeartBeat() { serverSocket().send(MessageType::ACCOUNT_HEARTBEAT); }
inline void sendTimeError() { serverSocket().send(MessageType::SYS_TIMEERROR); }  // the client's clock ran too fast or too slow
inline void sendUpdateInfo() { serverSocket().send(MessageType::QUERY_SELF_OTHER, {}); }
inline void sendTest(int kind, const std::string& text) { serverSocket().send(MessageType::test, {kind, text}); }
}  // namespace CommonMessageAdder
namespace SceneMessageSender {
inline void sendGetFirstLoginAward() { serverSocket().send(MessageType::WELCOME_AWARD); }
}  // namespace SceneMessageSender
