#include "tour/kit/guest.h"

#include <algorithm>

#include "core/global_data.h"
#include "engine/app/app.h"
#include "engine/base/json.h"
#include "engine/services/services.h"
#include "protocol/account.h"
#include "protocol/system.h"
#include "protocol/world.h"
#include "sandbox/sandbox.h"
#include "tour/kit/journal.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"

namespace tour {

Guest::Guest(const std::string& theName, int career) : name(theName), line_(server().pipe()) {
  app().schedule(*this, [this] { return step(); });
  enter(career);
}

Guest::~Guest() = default;

void Guest::enter(int career) {
  int serverId = stage().start.server;
  auto page =
      filled("/game/login_%s?user_name=%s&password=%s", globalData.config.accountScript, http::escape(name), http::escape(PASSWORD));
  Json account = Json::parse(server().web.get(page).body)["data"];
  send(MessageType::ACCOUNT_LOGIN, AccountLoginRequest{.serverId = serverId,
                                                       .time = static_cast<int>(account["time"].asInt()),
                                                       .account = account["user_name"].asText(),
                                                       .sign = account["sign"].asText()});
  auto roles = hear<AccountUsreReturn>(MessageType::ACCOUNT_USRE_RETURN).roles;
  if (roles.empty()) {
    send(MessageType::ACCOUNT_CREATE, AccountCreateRequest{career, serverId, name});
    auto made = hear<AccountCreate>(MessageType::ACCOUNT_CREATE);
    if (!made.ok) journal::lost("there can be no guest " + name + ": " + made.message);
    id = made.userId;
  } else {
    id = roles[0].userId;
  }
  send(MessageType::ACCOUNT_SELECT, AccountSelectRequest{id});
  send(MessageType::MAP_ENTER, MapEnterRequest{-1});
}

// Answers the server's changes of map, and sends the heartbeat.
bool Guest::step() {
  constexpr int64_t HEARTBEAT = 30000;
  cutter_.push(line_->receive());
  for (std::pair<int, std::string> message; cutter_.next(message.first, message.second);) {
    if (message.first == MessageType::MAP_ENTER) line_->send(MessageCutter::wrap(MessageType::MAP_ROUND_INFO, {}));
    messages_.push_back(message);
  }
  if (timeMs() - lastBeatMs_ > HEARTBEAT) {
    lastBeatMs_ = timeMs();
    line_->send(MessageCutter::wrap(MessageType::ACCOUNT_HEARTBEAT, {}));
  }
  return true;
}

void Guest::sendBytes(int type, std::string_view body) {
  constexpr int ANSWER = 4;  // frames in which the server answers
  journal::step(name + " sends " + messageName(type));
  line_->send(MessageCutter::wrap(type, body));
  stage().frames(ANSWER);
}

bool Guest::heard(int type) const {
  return std::ranges::any_of(messages_, [type](auto& message) { return message.first == type; });
}

std::string Guest::hearBytes(int type, Line line) {
  until(name + " hears " + messageName(type), [&] { return heard(type); }, PATIENCE, line);
  auto first = std::ranges::find(messages_, type, &std::pair<int, std::string>::first);
  std::string body = std::move(first->second);
  messages_.erase(first);
  return body;
}

}  // namespace tour
