#pragma once
// Hears what the channel's SDK reports while the game runs, and opens its payments.
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/json.h"
#include "engine/base/ref.h"

class BaseSdkHandler : public Owner {
 public:
  BaseSdkHandler();
  BaseSdkHandler(const BaseSdkHandler&) = delete;
  ~BaseSdkHandler();

 private:
  void handler(int status, const std::vector<std::string>& values);
  void loginSuccess(const std::vector<std::string>& values);  // the channel knows the player: now the game's own login
  void cpLoginSuccess(std::string_view reply);
  void logout();
  void saveKeyValue(const std::string& key, const std::string& value);

  // One channel has its payments checked by the game's own service, before and after.
  static bool isInYYB();
  void pay();
  static void openPayPage();
  void payVerify();
  static void payVerifyHandler(std::string_view reply);

  std::string prefix_;                              // the script for logins and payments of this channel
  std::map<std::string, std::string> loginParams_;  // escaped, as the last login brought them
};
