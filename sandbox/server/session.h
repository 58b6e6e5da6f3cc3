#pragma once
// The connection of one client.
#include <deque>
#include <memory>

#include "engine/base/bytes.h"
#include "engine/services/socket.h"
#include "sandbox/server/injected_faults.h"

namespace sandbox {

struct Player;

class Session {
 public:
  Session(std::unique_ptr<Transport> transport, const InjectedFaults& faults) : transport_(std::move(transport)), faults_(faults) {}

  std::string account;  // empty until the client has logged in
  int server = 0;
  int proofTime = 0;           // of the signature with which the client has logged in
  bool remembersChat = false;  // the client still has what its hero was told in earlier sessions
  Player* player = nullptr;    // nullptr until the client's hero has entered the world

  template <class Record>
  void send(ServerMessage<Record> type, const std::type_identity_t<Record>& record) {
    ByteWriter out;
    out.record(record);
    sendBytes(type, out.bytes());
  }
  void sendBytes(int type, std::string_view body);
  void closeWithReason(int reason);
  void close() { isClosing_ = true; }  // closes the connection after all sent messages have left
  bool isOpen() const { return !isClosed_; }

  // Takes the next request. Returns false if there is none, or after many in one step, so that one client cannot hold up the others.
  bool takeRequest(int& type, std::string& body);
  bool isBroken() const { return cutter_.isBroken() && !isClosing_; }
  bool hasUnsentMessages() const { return !unsentMessages_.empty(); }
  void flush();  // really sends the messages; called after saving, so that clients never hear of unsaved changes
  void step(int64_t nowMs);
  // Time of the client's last message. After a pause of the server itself, it is set to the present, so that no client seems silent.
  int64_t lastMessageAtMs() const { return lastMessageAtMs_; }

 private:
  struct Message {
    int64_t dueAtMs;
    std::string bytes;
  };
  std::unique_ptr<Transport> transport_;
  const InjectedFaults& faults_;
  MessageCutter cutter_;
  std::deque<Message> unsentMessages_;
  int64_t nowMs_ = 0, lastMessageAtMs_ = 0;
  int requestsInThisStep_ = 0;
  bool isClosing_ = false, isClosed_ = false;
};

}  // namespace sandbox
