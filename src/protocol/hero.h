/*
 * Defines the layout of each message as a struct whose fields method hands the members to io in
 * the order in which they travel. The MESSAGE lines tie a number to the struct that the client
 * sends and the one that it receives, and the inline functions at the end fill and send the
 * requests. Several values only arrive, with no request for them here. A change to the order or
 * width of a field changes the message itself, so the server must change with it.
 */
#pragma once
// The player's own hero: values, titles and VIP rights, the awakening, the spirit vein, changes of name and career, and reports to the
// game masters.
#include <array>
#include <string>
#include <vector>

#include "core/career.h"
#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"
#include "protocol/values.h"

// The name is enough for the MESSAGE line below; code that reads the fields of a MoneyRecord needs
// its full definition.
struct MoneyRecord;

struct UpdateSelfExp {
  // As this is a total and not a gain, adding it to an earlier value would count experience twice.
  int64_t exp = 0;  // total experience gained since level 1
  void fields(auto& io) { io.number(exp); }
};

struct UpdateUserInfo {
  int maxHP = 0, currentHP = 0;
  int attack = 0, defense = 0, proAttack = 0, proDefense = 0;
  std::array<int, 4> abilitys{};
  int hurt = 0, inhurt = 0, sunder = 0, criHurt = 0, killValue = 0, combat = 0;
  void fields(auto& io) {
    io.int32(maxHP).int32(currentHP).int32(attack).int32(defense).int32(proAttack).int32(proDefense);
    // The array has a fixed size, so no count goes with it: the message is 6 + 4 + 6 = 16 int32
    // values in a row.
    for (int& ability : abilitys) io.int32(ability);
    io.int32(hurt).int32(inhurt).int32(sunder).int32(criHurt).int32(killValue).int32(combat);
  }
};

// Shared by four messages (honour, charm, QINMIDU and RENQI). The record doesn't tell which value
// it holds; only the message type does.
struct PlayerValueRecord {
  int value = 0;
  void fields(auto& io) { io.int32(value); }
};

// ChangeProfession reports only success, so this is the record here that brings a career from the
// server.
struct CareerUpdate {
  Career career{};
  void fields(auto& io) { io.byte(career); }
};
struct PlayerTitleInfo {
  struct Title {
    int id = 0;
    bool worn = false;
    ServerTime endTime{};
    void fields(auto& io) { io.int32(id).boolean(worn).int32(endTime); }
  };
  std::vector<Title> titles;
  void fields(auto& io) { io.template list<int32_t>(titles); }
};

struct PlayerTitleDelete {
  std::vector<int> ids;
  // An int has no fields method of its own, so EACH_INT tells the list how to handle an element.
  void fields(auto& io) { io.template list<uint8_t>(ids, EACH_INT); }
};

struct VipInfoRecord {
  int expeditionRestCount = 0, speakerCount = 0, reliveCount = 0;
  // For example, 5 is binary 101, so the awards of bits 0 and 2 are claimed and the others aren't.
  int weekAwards = 0;  // one bit for each award that was claimed
  void fields(auto& io) { io.int16(expeditionRestCount).int16(speakerCount).int16(reliveCount).int32(weekAwards); }
};

struct WakeupInfo {
  bool hasJustAwakened = false;
  int state = 0;  // number of completed steps
  void fields(auto& io) { io.flag(hasJustAwakened).byte(state); }
};

struct LingMaiRecord {
  int level = 0, tries = 0, luck = 0;
  void fields(auto& io) { io.int16(level).int16(tries).int16(luck); }
};
struct LingMaiRequest {
  // Goes out as false from sendLingMaiUpdate, but it is part of the layout: without it the message
  // would lose its only field.
  bool unused = false;
  void fields(auto& io) { io.boolean(unused); }
};

struct ChangeNameRequest {
  std::string name;
  void fields(auto& io) { io.text(name); }
};
struct ChangeName {
  bool success = false;
  std::string answer;  // shown to the player
  void fields(auto& io) { io.boolean(success).text(answer); }
};
struct ChangeProfessionRequest {
  Career career{};  // 1 to 6
  void fields(auto& io) { io.byte(career); }
};
struct ChangeProfession {
  bool success = false;
  void fields(auto& io) { io.boolean(success); }
};

struct GmReportRequest {
  // Counting starts at 1, so complaint is 2, suggestion 3 and other 4. The numbers are sent, so a
  // new kind belongs at the end.
  enum Kind : int { bug = 1, complaint, suggestion, other };
  Kind kind = bug;
  std::string text;
  void fields(auto& io) { io.byte(kind).text(text); }
};
struct GmReportResult {
  bool isTaken = false;
  void fields(auto& io) { io.flag(isTaken); }
};

// After the name and number come the type that the client sends and the type that it receives.
// NotSent in the first place marks a message that only the server sends, and in the second place
// one without an answer under the same number.
MESSAGE(CHANGE_NAME, 20037, ChangeNameRequest, ChangeName)
MESSAGE(CHANGE_PROFESSION, 20038, ChangeProfessionRequest, ChangeProfession)
MESSAGE(LINGMAI_INFO, 20186, NotSent, LingMaiRecord)
MESSAGE(LINGMAI_UPDATE, 20187, LingMaiRequest, NotSent)
MESSAGE(PLAYER_TITLE_DELETE, 20241, NotSent, PlayerTitleDelete)
MESSAGE(PLAYER_TITLE_INFO, 20242, NotSent, PlayerTitleInfo)
MESSAGE(UPDATE_PLAYER_HONOUR, 20335, NotSent, PlayerValueRecord)
MESSAGE(UPDATE_SELF_EXP, 20337, NotSent, UpdateSelfExp)
MESSAGE(UPDATE_SELF_MONEY, 20338, NotSent, MoneyRecord)
MESSAGE(UPDATE_USER_INFO, 20339, NotSent, UpdateUserInfo)
MESSAGE(VIP_INFO, 20340, NotSent, VipInfoRecord)
MESSAGE(WAKEUP_INFO, 20345, NoFields, WakeupInfo)
MESSAGE(WAKEUP_UPDATE, 20346, NoFields, Unread)
MESSAGE(CAREER_UPDATE, 20411, NotSent, CareerUpdate)
MESSAGE(CHARM_CHANGE, 20412, NotSent, PlayerValueRecord)
MESSAGE(GM_MESSAGE, 20429, GmReportRequest, GmReportResult)
MESSAGE(QINMIDU_CHANGE, 20438, NotSent, PlayerValueRecord)
MESSAGE(RENQI_CHANGE, 20441, NotSent, PlayerValueRecord)

namespace RoleMessageSender {
inline void sendGetWakeUpInfo() { serverSocket().send(MessageType::WAKEUP_INFO); }
inline void sendWakeUpUpdate() { serverSocket().send(MessageType::WAKEUP_UPDATE); }
}  // namespace RoleMessageSender

namespace SceneMessageSender {
inline void sendChangeName(const std::string& name) { serverSocket().send(MessageType::CHANGE_NAME, {name}); }
inline void sendChangeProfession(Career career) { serverSocket().send(MessageType::CHANGE_PROFESSION, {career}); }
}  // namespace SceneMessageSender

namespace CommonMessageAdder {
// LINGMAI_UPDATE has no answer of its own, so the call also names LINGMAI_INFO, the message that
// carries the LingMaiRecord.
inline void sendLingMaiUpdate() { sendUnconfirmed(MessageType::LINGMAI_UPDATE, LingMaiRequest{}, MessageType::LINGMAI_INFO); }
// The braces fill GmReportRequest by position, so kind must stay declared before text.
inline void sendGMBug(GmReportRequest::Kind kind, const std::string& text) { serverSocket().send(MessageType::GM_MESSAGE, {kind, text}); }
}  // namespace CommonMessageAdder
