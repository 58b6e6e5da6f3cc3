#pragma once
// The connection of one client.
#include <deque>
#include <memory>

#include "engine/base/bytes.h"
#include "engine/services/socket.h"
#include "sandbox/server/trouble.h"

namespace sandbox {

struct Player;

class Session {
 public:
  Session(std::unique_ptr<Transport> line, const Trouble& trouble) : line_(std::move(line)), trouble_(trouble) {}

  std::string account;  // empty until the client has logged in
  int server = 0;
  Player* player = nullptr;  // nullptr until the client's hero has entered the world

  template <class Record>
  void send(int type, const Record& record) {
    ByteWriter out;
    out.record(record);
    sendBytes(type, out.bytes());
  }
  void sendBytes(int type, std::string_view body);
  void turnAway(int reason);         // sends the reason, then closes
  void close() { closing_ = true; }  // closes the connection after all sent messages have left
  bool open() const { return !closed_; }

  // Takes the next request. Returns false if there is none, or after many in one step, so that one client cannot hold up the others.
  bool next(int& type, std::string& body);
  bool broken() const { return cutter_.broken() && !closing_; }
  bool hasAnswers() const { return !late_.empty(); }
  void flush();            // really sends the messages; called after saving, so that clients never hear of unsaved changes
  void step(int64_t now);  // now in ms
  // Time of the client's last message in ms. After a pause of the server itself, it is set to the present, so that no client seems silent.
  int64_t heardAt() const { return heardAt_; }

 private:
  struct Message {
    int64_t due;
    std::string bytes;
  };
  std::unique_ptr<Transport> line_;
  const Trouble& trouble_;
  MessageCutter cutter_;
  std::deque<Message> late_;
  int64_t now_ = 0, heardAt_ = 0;
  int answered_ = 0;  // requests in this step
  bool closing_ = false, closed_ = false;
};

}  // namespace sandbox
