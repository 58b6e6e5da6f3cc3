#pragma once
// The state of the login: the account, its servers, and its heroes on the chosen one.
#include <string>
#include <vector>

#include "core/event.h"
#include "protocol/account.h"

class Json;
struct GameConfig;

struct ServerRecord {
  enum State : int { closed = 0, recommended = 1, hot = 2, normal = 3, fresh = 4 };
  int id = 0;
  int idx = 0;  // the number in its title, 12 in "S12-青云镇"
  std::string title;
  int state = normal;
  std::string msg;     // why it is closed
  bool isPay = false;  // payment is open
  std::string url;     // of its gateway, which knows the address; or the address itself:
  std::string ip;
  int port = 0;
  bool alwaysOpen = false;  // timed events take players at any hour
};

class StartInfo : public EventDispatcher {
 public:
  using Role = AccountUsreReturn::Role;

  std::string name, sign, accessToken;  // the account and what proves it
  int time = 0, agentId = 0, isImei = 0;
  std::string provenName;                // typed by the player, with the right password; "" = to be proven anew
  bool dataComplete = false;             // an account may log in
  std::vector<ServerRecord> serverList;  // as they were named
  std::vector<int> lastServer;           // ids, the one played last at the end
  int serverId = 0;                      // the chosen one
  std::vector<Role> roleList;

  void setAccount(const Json& data);             // from the reply to the account's login; none empties
  void setServerInfo(const Json& data);          // the same with its servers
  void setServerInfo(const GameConfig& config);  // the servers of a build without an SDK
  void setRoleList(std::vector<Role> roles);     // raises start_roleList

  std::vector<ServerRecord> serversByNumber() const;
  const ServerRecord* getServer(int id) const { return getServer(id, serverList); }
  // Else the last recommended one, else the last; none only without servers.
  static const ServerRecord* getServer(int id, const std::vector<ServerRecord>& list);
  void notePlayed(int id);  // the last four, without servers that are gone

  // Without an SDK this device remembers the account, and for each one the server of its last hero.
  static constexpr std::string_view ACCOUNT = "LOCAL_ACCOUNT_KEY";
  static int serverOf(const std::string& account);  // 0: it has no hero yet
  void heroEntered() const;

 private:
  void setServers(std::vector<ServerRecord> servers);
};
