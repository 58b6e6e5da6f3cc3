#pragma once
// The login screen, on which the player logs in, chooses a server and enters the game.
#include <optional>

#include "boot/login/start_info.h"
#include "boot/login/start_login_queuing_panel.h"
#include "engine/scene/edit_box.h"
#include "ui/kit/view.h"
#include "ui/kit/windows/panel_slot.h"

class StartController;

class StartLoginView : public View {
 public:
  explicit StartLoginView(StartController& controller);
  void chooseServer(const ServerRecord& server);

 private:
  void setCurrentServer(const ServerRecord& server);
  void updateServerForAccount();  // removes a blank that the keyboard has added, and selects the account's server
  void showPasswordHint(bool isVerified);
  void showAccount();
  void showReviewPicture();
  void useBuiltInServers();
  void sdkLoginHandler(const Json& reply);
  void onSdkLogin(const Json& reply);
  void openWhenLoggedIn(const std::function<void()>& open);
  void askSdk();  // asks the SDK for the player's account
  void askSdkAfter(float seconds);
  void showNextVersionLine();

  void enter();
  void cancelLogin();
  void checkPassword();  // used without an SDK
  void loginWithoutSdk();
  void requestGateway();                                              // used with an SDK
  void askForInput(std::string_view input, std::string_view reason);  // empties and focuses an input field, and shows why

  StartController& controller_;
  StartInfo& info_;
  const std::string passwordHint_ = at<EditBox>("passwordInput").hint();
  std::optional<ServerRecord> server_;
  bool hasChosenServer_ = false;         // the player has chosen the server, so it no longer changes with the account
  std::optional<Owner> gatewayRequest_;  // owner of the request for the server's address; resetting it cancels the request
  ScreenPanelSlot<StartLoginQueuingPanel> queuingPanel_{*this};
  int versionLine_ = 0;
  int sdkRequests_ = 0;      // how often the SDK was asked
  int failedSdkLogins_ = 0;  // failed logins through the SDK in a row
};
