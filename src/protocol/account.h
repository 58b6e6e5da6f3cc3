#pragma once
// Login messages, from connecting until a character has entered the world.
#include <string>
#include <vector>

#include "core/career.h"
#include "core/global_data.h"
#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/player.h"

struct AccountLoginRequest {
  int serverId = 0, time = 0, cm = 0;
  int64_t userId = 0;  // 0 asks for the list of heroes; any other id enters the world again as that hero
  bool isImei = false;
  std::string account, sign;
  int agentId = 0;
  void fields(auto& io) { io.int16(serverId).int32(time).byte(cm).number(userId).boolean(isImei).text(account).text(sign).int16(agentId); }
};

// If the version differs from the client's, the rest is not read, because it may have another format.
struct AccountUsreReturn {
  struct Role {
    int64_t userId = 0;
    int sex = 0, level = 0;
    std::string userName, nickName;
    int serverId = 0;
    Career career{};
    LookRecord look;
    void fields(auto& io) {
      io.number(userId).byte(sex).int32(level).text(userName).text(nickName).int16(serverId).byte(career).record(look);
    }
  };
  int version = GlobalData::weekVersion;
  std::vector<Role> roles;
  void fields(auto& io) {
    io.int16(version);
    if (version == GlobalData::weekVersion) io.template list<int16_t>(roles);
  }
};

struct AccountCreateRequest {
  Career career{};
  int serverId = 0;
  std::string name;
  void fields(auto& io) { io.byte(career).int32(serverId).text(name); }
};
struct AccountCreate {
  bool ok = false;
  std::string message;  // the reason if `ok` is false
  int64_t userId = 0;
  void fields(auto& io) { io.boolean(ok).text(message).number(userId); }
};

struct AccountSelectRequest {
  int64_t userId = 0;
  void fields(auto& io) { io.number(userId); }
};

struct Login {
  int version = GlobalData::weekVersion;
  ServerTime openTime{};       // when the server was opened
  int timeZone = 0;            // the server's offset from UTC in hours
  std::vector<int> serverIds;  // servers whose players count as players of our own server
  int64_t userId = 0;
  SelfRecord self;
  int mapId = 0;
  ServerTime heroCreatedAt{}, combinedTime{};
  void fields(auto& io) {
    io.int16(version);
    if (version != GlobalData::weekVersion) return;
    io.int32(openTime).ubyte(timeZone).template list<int16_t>(serverIds, EACH_SHORT);
    io.number(userId).record(self).int32(mapId).int32(heroCreatedAt).int32(combinedTime);
  }
};

// Why the server is about to close the connection.
struct AccountLostConnect {
  enum Reason : int { elsewhere = 1, full = 2, barred = 3, failed = 5, refused = 6, unknownProtocol = 21, idle = 25, careerChanged = 30 };
  Reason reason{};
  void fields(auto& io) { io.byte(reason); }
};

MESSAGE(ACCOUNT_LOGIN, 10001, AccountLoginRequest, NotSent)
MESSAGE(ACCOUNT_USRE_RETURN, 10002, NotSent, AccountUsreReturn)
MESSAGE(ACCOUNT_SELECT, 10003, AccountSelectRequest, NotSent)
MESSAGE(ACCOUNT_CREATE, 10004, AccountCreateRequest, AccountCreate)
MESSAGE(ACCOUNT_LOST_CONNECT, 10012, NotSent, AccountLostConnect)
MESSAGE(LOGIN, 20435, NotSent, Login)

namespace StartLibMessageSender {
inline void sendAccountLogin(const AccountLoginRequest& login) { serverSocket().send(MessageType::ACCOUNT_LOGIN, login); }
inline void sendAccountRoleCreate(Career career, int serverId, const std::string& name) {
  serverSocket().send(MessageType::ACCOUNT_CREATE, {career, serverId, name});
}
inline void sendAccountSelectMessage(int64_t userId) { serverSocket().send(MessageType::ACCOUNT_SELECT, {userId}); }
}  // namespace StartLibMessageSender
