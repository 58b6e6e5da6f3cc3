#pragma once
// Plays the server: receives the requests of the client and sends it messages.
//
//   ServerEnd server;
//   finger.tap(panel->at<Button>("buyBtn"));
//   EXPECT_EQ(server.heard<GoodsBuyRequest>(MessageType::GOODS_BUY)->count, 1);
//   server.say(MessageType::UPDATE_SELF_MONEY, MoneyRecord{.gold = 7});
#include <optional>
#include <utility>
#include <vector>

#include "engine/services/socket.h"
#include "protocol/message_type.h"

class ServerEnd : public Owner {
 public:
  ServerEnd() {
    serverSocket().transport([this](const std::string&, int) {
      auto [client, server] = pipeTransport();
      line_ = std::move(server);
      return std::move(client);
    });
    serverSocket().connect("test", 1, *this, [](bool) {});
    serverSocket().step();
  }
  ~ServerEnd() {
    serverSocket().close();
    serverSocket().transport({});
  }

  // Takes out the oldest request of this type. Returns nullopt if there is none, or if it has another format.
  template <class Record>
  std::optional<Record> heard(int type) {
    take();
    for (auto request = requests_.begin(); request != requests_.end(); ++request) {
      if (request->first != type) continue;
      Record record{};
      ByteReader in(request->second);
      in.record(record);
      if (in.failed() || in.left()) return {};  // has another format
      requests_.erase(request);
      return record;
    }
    return {};
  }
  // Takes out all requests of this type and returns their number.
  int count(int type) {
    take();
    return static_cast<int>(std::erase_if(requests_, [type](auto& request) { return request.first == type; }));
  }
  template <class Record>
  void say(int type, const Record& record) {
    ByteWriter out;
    out.record(record);
    serverSocket().deliver(type, out.bytes());
  }

 private:
  void take() {
    cutter_.push(line_->receive());
    std::pair<int, std::string> request;
    while (cutter_.next(request.first, request.second)) requests_.push_back(request);
  }
  std::unique_ptr<Transport> line_;
  MessageCutter cutter_;
  std::vector<std::pair<int, std::string>> requests_;
};

// A connection on which nothing arrives, as if the server had been silent for `ms` milliseconds.
struct SilentLine : Transport {
  explicit SilentLine(int64_t& ms) : ms_(ms) {}
  State state() override { return State::Open; }
  void send(std::string_view) override {}
  std::string receive() override { return ""; }
  void close() override {}
  int64_t silence() override { return ms_; }
  int64_t& ms_;
};
