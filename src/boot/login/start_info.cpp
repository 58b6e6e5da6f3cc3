/*
 * Holds the data of the account, its heroes and the servers, and remembers which server was used
 * last. Both versions of setServerInfo() build server records and pass them to setServers(), which
 * derives the sorting number from each title. setRoleList() announces new heroes by an event. The
 * server saved for an account lies in the local storage, under a key made from the account's name.
 */
#include "boot/login/start_info.h"

#include <algorithm>

#include "core/events/start.h"
#include "core/game_config.h"
#include "core/global_data.h"
#include "core/split.h"
#include "engine/base/find.h"
#include "engine/base/json.h"
#include "engine/services/services.h"

constexpr size_t MAX_LAST_SERVERS = 4;

// Returns 12 for "S12-name" and 1 for "1-name". Without a dash only the first character counts.
static int serverNumberIn(const std::string& title) {
  size_t sign = title.find('S'), dash = title.find('-');
  size_t from = sign == title.npos ? 0 : sign + 1, to = dash == title.npos ? 1 : dash;
  // In "S12-name" from is 1 and to is 3, which leaves "12". In "a-S3" from is 3 and to is 1, and
  // the unsigned subtraction would wrap around, so the result is 0.
  return to > from ? static_cast<int>(toNumber(title.substr(from, to - from)).value_or(0)) : 0;
}

static std::vector<int> readIds(const Json& list) {
  std::vector<int> ids;
  for (int i = 0; i < list.count(); ++i) ids.push_back(static_cast<int>(list[i].asInt()));
  return ids;
}

void StartInfo::setAccount(const Json& data) {
  name = data["user_name"].asText();
  time = static_cast<int>(data["time"].asInt());
  sign = data["sign"].asText();
  accessToken = data["access_token"].asText();
  globalData.agentId = agentId = static_cast<int>(data["agent_id"].asInt());
  Json imei = data["isimei"];
  // A missing field gives false, and so does the text "0".
  isImei = imei && !(imei.isText() && imei.asText() == "0");
}

// StartController passes an empty Json if the account data is incomplete, which overwrites the
// fields of the former account too.
void StartInfo::setServerInfo(const Json& data) {
  setAccount(data);
  lastServer = readIds(data["last_server"]);
  std::vector<ServerRecord> servers;
  Json list = data["server_list"];
  for (int i = 0; i < list.count(); ++i) {
    Json entry = list[i];
    servers.push_back({.id = static_cast<int>(entry["server_id"].asInt()),
                       .title = unescape(entry["title"].asText()),
                       .state = static_cast<ServerRecord::State>(entry["state"].asInt(ServerRecord::normal)),
                       .msg = unescape(entry["msg"].asText()),
                       .isPay = entry["is_pay"].asInt() != 0,
                       .url = unescape(entry["url"].asText())});
  }
  setServers(std::move(servers));
}

void StartInfo::setServerInfo(const GameConfig& config) {
  // The config names no servers used before, so those of an earlier account must not remain.
  lastServer.clear();
  std::vector<ServerRecord> servers;
  for (auto& server : config.server_list)
    servers.push_back({.id = static_cast<int>(toNumber(server.server_id).value_or(0)),
                       .title = server.title,
                       .state = static_cast<ServerRecord::State>(toNumber(server.state).value_or(ServerRecord::normal)),
                       .isPay = true,
                       .ip = server.ip,
                       .port = server.port,
                       .eventsAlwaysOpen = server.eventsAlwaysOpen});
  setServers(std::move(servers));
}

void StartInfo::setServers(std::vector<ServerRecord> servers) {
  serverList = std::move(servers);
  for (auto& server : serverList) server.idx = serverNumberIn(server.title);
}

std::vector<ServerRecord> StartInfo::serversByNumber() const {
  auto sorted = serverList;
  // Servers with the same number, such as those whose title has none, keep the order of the list.
  std::ranges::stable_sort(sorted, {}, &ServerRecord::idx);
  return sorted;
}

void StartInfo::setRoleList(std::vector<Role> roles) {
  // The roles must be stored before the event, because its listener reads roleList to choose the
  // next screen.
  roleList = std::move(roles);
  dispatch(GlobalEventType::start_roleList);
}

// Looks for the id first, then for the last recommended server, then takes the last of the list.
// The result is null only for an empty list. It points into the list, so it must not be used after
// the list has changed or gone.
const ServerRecord* StartInfo::getServer(int id, const std::vector<ServerRecord>& list) {
  if (auto* known = findBy(list, id, &ServerRecord::id)) return known;
  auto newest = std::find_if(list.rbegin(), list.rend(), [](auto& server) { return server.state == ServerRecord::recommended; });
  if (newest != list.rend()) return &*newest;
  return list.empty() ? nullptr : &list.back();
}

void StartInfo::addLastServer(int id) {
  // Also drops servers that are no longer in the list. The newest id stands at the end: with all
  // servers known, 1 2 3 4 becomes 1 3 4 2 after adding 2, and then 3 4 2 5 after adding 5.
  std::erase_if(lastServer, [&](int last) { return last == id || !contains(serverList, last, &ServerRecord::id); });
  lastServer.push_back(id);
  if (lastServer.size() > MAX_LAST_SERVERS) lastServer.erase(lastServer.begin(), lastServer.end() - MAX_LAST_SERVERS);
}

// Ignores upper case, because phone keyboards capitalise the first letter.
static std::string serverKey(std::string account) {
  // The parameter is unsigned because std::tolower() is undefined for negative values, which a
  // plain char can have in names outside ASCII.
  std::ranges::transform(account, account.begin(), [](unsigned char c) { return std::tolower(c); });
  return "LOCAL_SERVER_KEY_" + account;
}

int StartInfo::savedServerOf(const std::string& account) { return static_cast<int>(storage().number(serverKey(account))); }

void StartInfo::saveLastServer() const {
  if (globalData.inSDK()) return;
  // Uses the account name in the storage, so savedServerOf() finds the server under the same key,
  // in whatever case the name is typed.
  storage().number(serverKey(storage().text(ACCOUNT_KEY)), serverId);
  storage().saveSoon();
}
