/*
 * Fills globalData.config from JSON settings and derives the addresses of the login services from
 * a single host. readConfig() applies the general host first and the distribution channel's host
 * after it, so the channel's wins for everything but the address for updates. useSingleServer()
 * instead takes one host for both the addresses and the server list.
 */
#include "core/game_config.h"

#include "core/global_data.h"
#include "core/support_config.h"
#include "engine/app/app.h"
#include "engine/base/find.h"
#include "engine/base/json.h"
#include "engine/base/text.h"

// Until a version is known the answer is no, even if the list held an empty entry.
bool GameConfig::isShenHe() const { return !bigVersion.empty() && contains(shenHeBigVersion, bigVersion); }

// Trailing slashes are cut first because each pattern brings its own: "host//" gives
// "host/urlconfig/".
void GameConfig::setLoginHost(std::string_view address) {
  while (address.ends_with('/')) address.remove_suffix(1);
  recordUrl = formatText("%s/game/api/last_login_server.php", address);
  verUrl = formatText("%s/urlconfig/", address);
  serverUrl = formatText("%s/game/login_", address);
  payUrl = formatText("%s/game/api/pay_", address);
  billUrl = formatText("%s/game/api/o.php", address);
}

void GameConfig::useSingleServer(std::string_view host) {
  size_t schemeEnd = host.find("://");
  setLoginHost(schemeEnd == host.npos ? formatText("https://%s", host) : std::string(host));
  std::string_view name = schemeEnd == host.npos ? host : host.substr(schemeEnd + 3);
  // Drops port and path, so "host:81/x" gives "host". Brackets enclose an IPv6 address, whose own
  // colons must survive: "[::1]:81" gives "::1".
  name = name.starts_with('[') ? name.substr(1, name.find(']') - 1) : name.substr(0, name.find_first_of(":/"));
  server_list = {{"1", std::string(name), "1", std::string(name)}};
}

void readConfig(std::string_view json) {
  GameConfig& config = globalData.config;
  Json file = Json::parse(json);
  if (Json host = file["host"]) config.setLoginHost(host.asText());
  config.accountScript = file["accountScript"].asText(config.accountScript);
  config.resVersion = static_cast<int>(file["resVersion"].asInt(config.resVersion));
  // Must be settled before the channel is looked up below, since this number is the key. A build
  // with an SDK keeps the number it already has.
  if (!globalData.inSDK()) globalData.sdkId = static_cast<int>(file["sdkId"].asInt(globalData.sdkId));
  config.gmpanelTip = file["gmpanelTip"].asText(config.gmpanelTip);
  Json support = file["support"];
  supportConfig = {support["host"].asText(), support["key"].asText(), support["group"].asText(), support["phone"].asText()};
  config.storeUrl = file["storeUrl"].asText(config.storeUrl);

  Json channel = file["channels"][std::to_string(globalData.sdkId)];
  std::string verUrl = config.verUrl;  // restored below, because all channels share one address for updates
  if (Json host = channel["host"]) config.setLoginHost(host.asText());
  config.verUrl = verUrl;
  globalData.sources = channel["sources"].asText(globalData.sources);

  if (globalData.inSDK() && platform() != Platform::windows) return;
  Json servers = file["servers"];
  for (int i = 0; i < servers.count(); ++i) {
    Json server = servers[i];
    // A server without an ip of its own takes the common one at the top level of the file.
    config.server_list.push_back({server["server_id"].asText(), server["title"].asText(), server["state"].asText("3"),
                                  server["ip"].asText(file["ip"].asText()), static_cast<int>(server["port"].asInt(6510)),
                                  server["alwaysOpen"].asFlag()});
  }
}
