#pragma once
// The login screen: the account, the server, and the way in.
#include <optional>

#include "boot/login/start_info.h"
#include "engine/scene/edit_box.h"
#include "ui/kit/view.h"
#include "ui/kit/windows/panel_slot.h"

class StartController;
class StartLoginQueuingPanel;

class StartLoginView : public View {
 public:
  explicit StartLoginView(StartController& controller);
  void chooseServer(const ServerRecord& server);

 private:
  void setCurrentServer(const ServerRecord& server);
  void followAccount();  // its name without what the keyboard added, and its server
  void showProof(bool proven);
  void showAccount();
  void showReviewPicture();
  void useBuiltInServers();
  void sdkLoginHandler(const Json& reply);
  void sdkLogin(const Json& reply);
  void openWhenLoggedIn(const std::function<void()>& open);
  void askSdk();  // for the account
  void askSdkIn(float seconds);
  void nextVersionLine();

  void enter();
  void dropAttempt();
  void refuseClosed();
  void checkPassword();  // without an SDK
  void loginHere();
  void askGateway();                                          // with one
  void demand(std::string_view input, std::string_view why);  // the player has to write something there
  void askAgain(std::string_view key);

  StartController& controller_;
  StartInfo& info_;
  const std::string passwordHint_ = at<EditBox>("passwordInput").hint();
  std::optional<ServerRecord> server_;
  bool chosen_ = false;           // by hand: it no longer follows the account
  std::optional<Owner> attempt_;  // of the question to a gateway: its answer counts while this lives
  PanelSlot<StartLoginQueuingPanel> queuingPanel_;
  int versionLine_ = 0;
  int asked_ = 0;     // the SDK, so often
  int refusals_ = 0;  // of the login page, one after the other
};
