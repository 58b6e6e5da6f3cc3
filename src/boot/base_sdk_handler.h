#pragma once
// Handles what the distribution channel's SDK reports while the game runs, and opens the SDK's payment page.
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
  void handler(int status, const std::vector<std::string>& values);  // handles a report of the SDK
  void loginSuccess(const std::vector<std::string>& values);  // after the login to the distribution channel: starts the game's own login
  void cpLoginSuccess(std::string_view reply);
  void forgetAccount();  // otherwise the next account's payments and support requests would name the old account
  void logout();
  void saveKeyValue(const std::string& key, const std::string& value);

  // Whether this is the distribution channel for which the game's own service checks every payment, before and after the player pays.
  static bool isInYYB();
  void pay();
  static void openPayPage();
  void payVerify();
  static void payVerifyHandler(std::string_view reply);

  std::string prefix_;                              // name of the server script for this distribution channel's logins and payments
  std::map<std::string, std::string> loginParams_;  // from the latest login, still URL-encoded
};
