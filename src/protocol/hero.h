#pragma once
// What a hero asks for himself: the awakening, the spirit vein, another name or career, and a word with the game masters.

#include <string>

#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"

MESSAGE(CHANGE_NAME, 20037)
MESSAGE(CHANGE_PROFESSION, 20038)
MESSAGE(LINGMAI_INFO, 20186)
MESSAGE(LINGMAI_UPDATE, 20187)
MESSAGE(WAKEUP_INFO, 20345)
MESSAGE(WAKEUP_UPDATE, 20346)
MESSAGE(GM_MESSAGE, 20429)

struct LingMaiRecord {
  int level = 0, tries = 0, luck = 0;
  void fields(auto& io) { io.int16(level).int16(tries).int16(luck); }
};
struct LingMaiRequest {
  bool flag = false;  // never set
  void fields(auto& io) { io.boolean(flag); }
};

struct ChangeNameRequest {
  std::string name;
  void fields(auto& io) { io.text(name); }
};
struct ChangeProfessionRequest {
  int career = 0;  // 1 to 6
  void fields(auto& io) { io.byte(career); }
};

struct GmReportRequest {
  int kind = 1;  // 1 to 4
  std::string text;
  void fields(auto& io) { io.byte(kind).text(text); }
};
struct GmReportResult {
  static constexpr int TAKEN = 1;
  int result = 0;
  void fields(auto& io) { io.byte(result); }
};

namespace RoleMessageSender {
inline void sendGetWakeUpInfo() { serverSocket().send(MessageType::WAKEUP_INFO); }
inline void sendWakeUpUpdate() { serverSocket().send(MessageType::WAKEUP_UPDATE); }
}  // namespace RoleMessageSender

namespace SceneMessageSender {
inline void sendChangeName(const std::string& name) { serverSocket().send(MessageType::CHANGE_NAME, ChangeNameRequest{name}); }
inline void sendChangeProfession(int career) { serverSocket().send(MessageType::CHANGE_PROFESSION, ChangeProfessionRequest{career}); }
}  // namespace SceneMessageSender

namespace CommonMessageAdder {
inline void sendLingMaiUpdate() { sendUnasked(MessageType::LINGMAI_UPDATE, MessageType::LINGMAI_INFO, LingMaiRequest{}); }
inline void sendGMBug(int kind, const std::string& text) { serverSocket().send(MessageType::GM_MESSAGE, GmReportRequest{kind, text}); }
}  // namespace CommonMessageAdder
