/*
 * Builds the addresses for the account check, the gateway and the login record, and sends them as
 * HTTP GET requests. The first two go through request(), which parses the body and passes the
 * result to the caller's handler. The record is sent without looking at the reply.
 */
#include "boot/login/login_service.h"

#include "boot/login/start_info.h"
#include "core/global_data.h"
#include "engine/base/chance.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/services/services.h"

namespace loginService {

// The log names only the part of the address before the question mark, so the account and password
// in the query stay out of it. The handler also runs when the body cannot be parsed.
static void request(const std::string& address, Owner& owner, ReplyHandler done) {
  http::get(address, owner, [page = address.substr(0, address.find('?')), done = std::move(done)](const std::string& body) {
    Json answer = Json::parse(body);
    if (!answer && !body.empty()) logLine(page + " answered no JSON");
    done(answer);
  });
}

// The random number at the end of the address keeps proxies from answering with a cached page.
void checkPassword(const std::string& account, const std::string& password, Owner& owner, ReplyHandler done) {
  const auto& config = globalData.config;
  request(formatText("%s%s.php?user_name=%s&password=%s&%s", config.serverUrl, config.accountScript, http::escape(account),
                     http::escape(password), chance::integer(0, 9999999)),
          owner, std::move(done));
}

void requestGateway(const ServerRecord& server, Owner& owner, ReplyHandler done) {
  request(formatText("%s?%s", server.url, chance::fraction() * 99999), owner, std::move(done));
}

void recordLogin(const std::string& account, int serverId) {
  // A static owner lives until the program ends, so this request does not depend on a screen that
  // closes right after the login.
  static Owner nobody;
  http::get(formatText("%s?user_name=%s&server_id=%s", globalData.config.recordUrl, http::escape(account), serverId), nobody,
            [](const std::string&) {});
}

}  // namespace loginService
