#pragma once
// The HTTP requests of the login. `done` gets an empty Json if there is no reply, or none that can be parsed.
#include <functional>
#include <string>

#include "engine/base/json.h"

class Owner;
struct ServerRecord;

namespace loginService {
using Answered = std::function<void(const Json& reply)>;
void checkPassword(const std::string& account, const std::string& password, Owner& owner, Answered done);
void askGateway(const ServerRecord& server, Owner& owner, Answered done);  // asks for the server's address and the length of its queue
void recordLogin(const std::string& account, int serverId);
}  // namespace loginService
