#pragma once
#include "protocol/account.h"

// What a client sends as ACCOUNT_LOGIN when it has lost the connection: anna goes on with the same hero, without choosing one again.
inline AccountLoginRequest reconnectRequest(int64_t heroId) { return {.serverId = 1, .userId = heroId, .account = "anna"}; }
