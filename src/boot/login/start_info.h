#pragma once
// The state of the login: the account, its servers, and its heroes on the chosen server.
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
  State state = normal;
  std::string msg;     // why it is closed
  bool isPay = false;  // players can buy gold
  std::string url;     // the gateway, which returns the server's address; "" if the address is known: `ip` and `port`
  std::string ip;
  int port = 0;
  bool eventsAlwaysOpen = false;  // timed events can be entered at any hour
};

class StartInfo : public EventDispatcher {
 public:
  using Role = AccountUsreReturn::Role;

  std::string name, sign, accessToken;  // the account and the data that proves it
  int time = 0, agentId = 0;
  bool isImei = false;
  std::string verifiedName;              // account name whose password was accepted; "" = the password is needed again
  bool dataComplete = false;             // the account data is complete, so the player can log in
  std::vector<ServerRecord> serverList;  // in the order in which the account service or the build lists them
  std::vector<int> lastServer;           // server ids; the one played last is at the end
  int serverId = 0;                      // the chosen server
  std::vector<Role> roleList;

  void setAccount(const Json& data);             // from the reply to the account's login; an empty reply clears the account
  void setServerInfo(const Json& data);          // does the same as setAccount(), and reads the account's servers
  void setServerInfo(const GameConfig& config);  // takes the servers from the configuration of a build without an SDK
  void setRoleList(std::vector<Role> roles);     // dispatches the event start_roleList

  std::vector<ServerRecord> serversByNumber() const;
  const ServerRecord* getServer(int id) const { return getServer(id, serverList); }
  // If no server has this id, returns the last recommended one in the list, or else the last one. Returns nullptr if the list is empty.
  static const ServerRecord* getServer(int id, const std::vector<ServerRecord>& list);
  void addLastServer(int id);  // adds a server to lastServer, which keeps the latest four that still exist

  // Without an SDK, this device stores the account that was used latest, and for each account the server that was played latest.
  static constexpr std::string_view ACCOUNT_KEY = "LOCAL_ACCOUNT_KEY";
  static int savedServerOf(const std::string& account);  // id of the stored server; 0 = none
  void saveLastServer() const;

 private:
  void setServers(std::vector<ServerRecord> servers);
};
