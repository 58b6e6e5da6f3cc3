/*
 * Plays a second hero over its own connection to the sandbox server. The constructor logs in and
 * enters the world, while update() runs every frame, moves arriving messages into the queue
 * messages_, and answers those that the server expects a client to answer. Sending and receiving
 * let the stage run on, and a receiver takes its message out of that queue.
 */
#include "tour/kit/guest.h"

#include <algorithm>

#include "core/global_data.h"
#include "engine/app/app.h"
#include "engine/base/find.h"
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

Guest::Guest(const std::string& theName, int career) : name(theName), connection_(server().pipe()) {
  // Must come before enterWorld(), which waits for replies that only update() puts into messages_.
  app().runEveryFrame(*this, [this] { return update(); });
  enterWorld(career);
}

Guest::~Guest() = default;

void Guest::enterWorld(int career) {
  int serverId = stage().start.server;
  auto page =
      formatText("/game/login_%s?user_name=%s&password=%s", globalData.config.accountScript, http::escape(name), http::escape(PASSWORD));
  Json account = Json::parse(server().web.answer(page).body)["data"];
  send(MessageType::ACCOUNT_LOGIN, {.serverId = serverId,
                                    .time = static_cast<int>(account["time"].asInt()),
                                    .account = account["user_name"].asText(),
                                    .sign = account["sign"].asText()});
  auto roles = receive(MessageType::ACCOUNT_USRE_RETURN).roles;
  // A name that already has a hero on this server gets that hero back, and `career` then has no
  // effect.
  if (roles.empty()) {
    send(MessageType::ACCOUNT_CREATE, {Career{career}, serverId, name});
    auto created = receive(MessageType::ACCOUNT_CREATE);
    if (!created.ok) journal::abortScenario("there can be no guest " + name + ": " + created.message);
    id = created.userId;
  } else {
    id = roles[0].userId;
  }
  send(MessageType::ACCOUNT_SELECT, {id});
  send(MessageType::MAP_ENTER, {-1});
}

// Answers the server's changes of map, and sends the heartbeat.
bool Guest::update() {
  constexpr int64_t HEARTBEAT_INTERVAL_MS = 30000;
  messageCutter_.push(connection_->receive());
  for (std::pair<int, std::string> message; messageCutter_.next(message.first, message.second);) {
    // Goes straight to the connection, because sendBytes() would log a step and run further frames
    // from within this frame's callback. The message is still queued below, so a scenario can
    // receive it too.
    if (message.first == MessageType::MAP_ENTER) connection_->send(MessageCutter::wrap(MessageType::MAP_ROUND_INFO, {}));
    messages_.push_back(message);
  }
  if (timeMs() - lastHeartbeatMs_ > HEARTBEAT_INTERVAL_MS) {
    lastHeartbeatMs_ = timeMs();
    connection_->send(MessageCutter::wrap(MessageType::ACCOUNT_HEARTBEAT, {}));
  }
  return true;
}

void Guest::sendBytes(int type, std::string_view body) {
  constexpr int ANSWER_FRAMES = 4;
  journal::logStep(name + " sends " + messageName(type));
  connection_->send(MessageCutter::wrap(type, body));
  // Gives update() some frames to collect an answer before the scenario continues.
  stage().runFrames(ANSWER_FRAMES);
}

// Leaves the message in the queue. One that came long ago counts as well, so discard old messages
// first when only a new one will do.
bool Guest::hasReceived(int type) const { return contains(messages_, type, &std::pair<int, std::string>::first); }

// Messages of other types stay queued in their order. The search after the wait relies on the
// message being there, since its result is used unchecked.
std::string Guest::receiveBytes(int type, SourceLine line) {
  waitUntil(name + " hears " + messageName(type), [&] { return hasReceived(type); }, WAIT_TIMEOUT_SECONDS, line);
  auto first = std::ranges::find(messages_, type, &std::pair<int, std::string>::first);
  std::string body = std::move(first->second);
  messages_.erase(first);
  return body;
}

}  // namespace tour
