#pragma once
// A connection without a client: a test sends requests through it and reads the messages that arrive.
#include <gtest/gtest.h>

#include <deque>
#include <functional>
#include <optional>
#include <source_location>

#include "protocol/account.h"
#include "protocol/message_type.h"
#include "protocol/tasks.h"
#include "sandbox/sandbox.h"
#include "tests/support/reconnect.h"

// The sandbox's time, which only the test moves on.
struct Clock {
  sandbox::Sandbox& game;
  int64_t ms = 1'700'000'000'000;
  void skipDays(int count) { ms += int64_t{count} * sandbox::World::SECONDS_PER_DAY * 1000; }  // the game notices with the next step
  void advance(int64_t durationMs, int64_t stepMs = 50) {
    for (int64_t endMs = ms + durationMs; ms < endMs;) {
      ms += stepMs;
      game.step(ms);
    }
  }
  // Advances until the condition is met, so that a test need not know the server's times.
  void waitUntil(const std::function<bool()>& isMet, std::source_location caller = std::source_location::current()) {
    constexpr int64_t TIMEOUT_MS = 240'000;  // later, the server would disconnect silent clients
    for (int64_t endMs = ms + TIMEOUT_MS; !isMet(); advance(50))
      if (ms >= endMs) {
        ADD_FAILURE_AT(caller.file_name(), static_cast<int>(caller.line())) << "waits in vain";
        return;
      }
  }
};

class FakeClient {
 public:
  explicit FakeClient(Clock& clock, int serverId = sandbox::FIRST_SERVER) : server(serverId), clock_(clock), line_(clock.game.pipe()) {}
  const int server;

  template <class Record>
  void send(ClientMessage<Record> type, const std::type_identity_t<Record>& record) {
    ByteWriter out;
    out.record(record);
    line_->send(MessageCutter::wrap(type, out.bytes()));
  }
  void send(ClientMessage<NoFields> type) { send(type, {}); }
  void sendBytes(std::string_view bytes) { line_->send(bytes); }

  // Waits up to `timeoutMs` ms for a message of this type, and returns the oldest unread one; nullopt if none comes or its format is wrong.
  template <class Record>
  std::optional<Record> receive(ServerMessage<Record> type, int64_t timeoutMs = 1000) {
    for (int64_t endMs = clock_.ms + timeoutMs;; clock_.advance(50)) {
      receiveMessages();
      auto found = std::ranges::find(messages_, type, &std::pair<int, std::string>::first);
      if (found != messages_.end()) {
        Record record{};
        ByteReader in(found->second);
        in.record(record);
        bool hasRightFormat = !in.hasFailed() && !in.bytesLeft();
        messages_.erase(found);
        return hasRightFormat ? std::optional(record) : std::nullopt;
      }
      if (clock_.ms >= endMs) return {};
    }
  }
  // Like `receive`, but the test fails if no message comes.
  template <class Record>
  Record expect(ServerMessage<Record> type, int64_t timeoutMs = 1000) {
    auto message = receive(type, timeoutMs);
    if (!message) ADD_FAILURE() << messageName(type) << " did not come";
    return message.value_or(Record{});
  }
  void dropMessages() { takeMessages(); }
  std::deque<std::pair<int, std::string>> takeMessages() {  // by type, with their bodies
    receiveMessages();
    return std::exchange(messages_, {});
  }
  bool isClosedSoon() {
    clock_.advance(100);
    return line_->state() == Transport::State::Closed;
  }

  std::optional<AccountUsreReturn> login(const std::string& account, int64_t userId = 0, const std::string& sign = "", int time = 0) {
    send(MessageType::ACCOUNT_LOGIN, {.serverId = server, .time = time, .userId = userId, .account = account, .sign = sign});
    return receive(MessageType::ACCOUNT_USRE_RETURN);
  }
  // Creates the first hero of a new account and enters the game with it.
  std::optional<Login> enter(const std::string& account, const std::string& name, int career = 1) {
    login(account);
    send(MessageType::ACCOUNT_CREATE, {Career{career}, server, name});
    auto created = receive(MessageType::ACCOUNT_CREATE);
    if (!created || !created->ok) return {};
    send(MessageType::ACCOUNT_SELECT, {created->userId});
    return receive(MessageType::LOGIN);
  }

  // Returns whether the quest has been accepted as done. After a new level, the answer takes a moment.
  bool handIn(int questId) {
    constexpr int64_t TIMEOUT_MS = 3000;
    send(MessageType::TASK_SUBMIT, {questId});
    while (auto update = receive(MessageType::TASK_UPDATE, TIMEOUT_MS))
      if (contains(update->tasks, true, &TaskUpdate::Task::submitted)) return true;
    return false;
  }

 private:
  void receiveMessages() {
    cutter_.push(line_->receive());
    std::pair<int, std::string> message;
    while (cutter_.next(message.first, message.second)) messages_.push_back(message);
  }
  Clock& clock_;
  std::unique_ptr<Transport> line_;
  MessageCutter cutter_;
  std::deque<std::pair<int, std::string>> messages_;
};
