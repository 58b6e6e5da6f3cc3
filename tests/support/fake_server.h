#pragma once
// Stands in for the server: receives the requests of the client and sends it messages.
//
//   FakeServer server;
//   finger.tap(panel->at<Button>("buyBtn"));
//   EXPECT_EQ(server.takeRequest(MessageType::GOODS_BUY)->count, 1);
//   server.send(MessageType::UPDATE_SELF_MONEY, {.gold = 7});
#include <optional>
#include <utility>
#include <vector>

#include "engine/services/socket.h"
#include "protocol/message_type.h"

class FakeServer : public Owner {
 public:
  FakeServer() {
    serverSocket().setTransport([this](const std::string&, int) {
      auto [client, server] = pipeTransport();
      connection_ = std::move(server);
      return std::move(client);
    });
    serverSocket().connect("test", 1, *this, [](bool) {});
    serverSocket().step();
  }
  ~FakeServer() {
    serverSocket().close();
    serverSocket().setTransport({});
  }

  // Removes and returns the oldest request of this type; nullopt if there is none, or if it has another format.
  template <class Record>
  std::optional<Record> takeRequest(ClientMessage<Record> type) {
    receiveRequests();
    for (auto request = requests_.begin(); request != requests_.end(); ++request) {
      if (request->first != type) continue;
      Record record{};
      ByteReader in(request->second);
      in.record(record);
      if (in.hasFailed() || in.bytesLeft()) return {};
      requests_.erase(request);
      return record;
    }
    return {};
  }
  // Removes all requests of this type and returns how many there were.
  int takeRequestCount(int type) {
    receiveRequests();
    return static_cast<int>(std::erase_if(requests_, [type](auto& request) { return request.first == type; }));
  }
  void dropRequests(int type) { takeRequestCount(type); }
  template <class Record>
  void send(ServerMessage<Record> type, const std::type_identity_t<Record>& record) {
    ByteWriter out;
    out.record(record);
    serverSocket().deliver(type, out.bytes());
  }

 private:
  void receiveRequests() {
    cutter_.push(connection_->receive());
    std::pair<int, std::string> request;
    while (cutter_.next(request.first, request.second)) requests_.push_back(request);
  }
  std::unique_ptr<Transport> connection_;
  MessageCutter cutter_;
  std::vector<std::pair<int, std::string>> requests_;
};

// A connection on which nothing arrives, as if the server had been silent for `silenceMs`.
struct SilentConnection : Transport {
  explicit SilentConnection(int64_t& silenceMs) : silenceMs_(silenceMs) {}
  State state() override { return State::Open; }
  void send(std::string_view) override {}
  std::string receive() override { return ""; }
  void close() override {}
  int64_t silenceMs() override { return silenceMs_; }
  int64_t& silenceMs_;
};
