#pragma once
// The HTTP requests of the login. `done` gets an empty Json if there is no reply, or none that can be parsed.
#include <functional>
#include <string>

#include "engine/base/json.h"

class Owner;
struct ServerRecord;

namespace loginService {
using ReplyHandler = std::function<void(const Json& reply)>;
void checkPassword(const std::string& account, const std::string& password, Owner& owner, ReplyHandler done);
// The reply has the server's address and the length of its queue.
void requestGateway(const ServerRecord& server, Owner& owner, ReplyHandler done);
void recordLogin(const std::string& account, int serverId);
}  // namespace loginService
