#pragma once
// What a build of the client is made for: where its services are, which servers it offers, which resources it ships.
// The settings file res/config.json says it; updates cannot change it.
#include <string>
#include <string_view>
#include <vector>

struct GameConfig {
  // A server that is offered without an SDK. State: "0" closed, "1" recommended, "2" hot, "3" normal, "4" new.
  struct Server {
    std::string server_id, title, state, ip;
    int port = 6510;
    bool alwaysOpen = false;  // timed events take players at any hour
  };

  // Services of the login host.
  std::string recordUrl;      // the last login
  std::string verUrl;         // folder of "url.txt", where updates are
  std::string serverUrl;      // + script, ".php?": the login of a channel's account
  std::string accountScript;  // the one that checks name and password where no SDK does; "" = a name is enough
  std::string payUrl;         // + script: checks a payment
  std::string billUrl;        // hears of payments that begin

  std::vector<std::string> downUrls;          // where updates come from: the first address, then the backup
  int resVersion = 538;                       // of the installed resources
  std::string bigVersion;                     // of the program, as the SDK tells it
  std::vector<std::string> shenHeBigVersion;  // versions that a store is reviewing
  std::vector<Server> server_list;            // empty with an SDK: the account's login brings the list
  std::string gmpanelTip;
  std::string storeUrl;  // the game's page in its store, for invitations

  bool isShenHe() const;                     // a store is reviewing this version
  void loginHost(std::string_view address);  // "https://game.example.com"
  void onlyServer(std::string_view host);    // login host and game server in one place; https unless it says otherwise
};

// Into globalData.config, with the row of the channel globalData.sdkId. What the file leaves out stays as it is. A build
// without an SDK updates itself only when the file gives it the id 9999999.
void readConfig(std::string_view json);
