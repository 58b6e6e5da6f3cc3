#pragma once
// Settings of this build of the client: addresses of its services, offered servers, shipped resources. They are read from res/config.json,
// which updates cannot change.
#include <string>
#include <string_view>
#include <vector>

inline constexpr int SELF_UPDATING_SDK_ID = 9999999;       // of builds that have no SDK and download their updates themselves
inline constexpr int YYB_SDK_ID = 29, TAIWAN_SDK_ID = 32;  // distribution channels with rules of their own
inline bool isRealSdk(int sdkId) { return sdkId != 0 && sdkId != SELF_UPDATING_SDK_ID; }

struct GameConfig {
  // A server offered in builds without an SDK. State: "0" closed, "1" recommended, "2" hot, "3" normal, "4" new.
  struct Server {
    std::string server_id, title, state, ip;
    int port = 6510;
    bool eventsAlwaysOpen = false;  // timed events are open on any date and at any hour
  };

  // Services of the login host.
  std::string recordUrl;
  std::string verUrl;         // folder of "url.txt", which names the update servers
  std::string serverUrl;      // the distribution channel's name and ".php?" follow
  std::string accountScript;  // script that checks name and password without an SDK; empty = a name is enough
  std::string payUrl;
  std::string billUrl;

  std::vector<std::string> downUrls;          // the main address, then the backup
  int resVersion = 538;                       // version of the installed resources
  std::string bigVersion;                     // as reported by the SDK
  std::vector<std::string> shenHeBigVersion;  // by an app store
  std::vector<Server> server_list;            // used without an SDK; the login reply of an SDK contains its own list
  std::string gmpanelTip;
  std::string storeUrl;  // the game's page in its app store, for invitations and for players whose client is too old

  bool isShenHe() const;                        // whether an app store is reviewing this version
  void setLoginHost(std::string_view address);  // sets the addresses of the services on a host such as "https://game.example.com"
  void useSingleServer(std::string_view host);  // uses one host for login and game; https unless `host` names another scheme
};

// Reads the settings into globalData.config, including those of the distribution channel globalData.sdkId. Settings missing in the file
// keep their values. A build without an SDK updates itself only if the file sets SELF_UPDATING_SDK_ID.
void readConfig(std::string_view json);
