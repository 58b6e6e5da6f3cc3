#pragma once
// Leads from the login screen into the world. Controls the open screen and the connection, and handles the server's answers.
#include <optional>

#include "boot/login/start_create_role_view.h"
#include "boot/login/start_info.h"
#include "boot/login/start_login_view.h"
#include "boot/login/start_select_role_view.h"
#include "boot/login/start_server_view.h"
#include "core/career.h"
#include "core/count_down.h"
#include "data/static/table/table_loader.h"
#include "net/heartbeat.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/panel_slot.h"

class StartController : public Owner {
 public:
  StartController();
  StartInfo startInfo;

  void open() {                      // may be called anywhere in the game
    startInfo.verifiedName.clear();  // another person may play now, so the password is needed again
    showLoginView();
  }
  void showLoginView();  // may be called anywhere; closes all that belongs to the running game
  void showServerView() { serverView_.open(*this); }
  void chooseServer(const ServerRecord& server);
  void showSelectRoleView();
  void showCreateRoleView();

  void getLoginData();  // lets the SDK ask the player for the account
  void login(int serverId, const std::string& host, int port);
  void createRole(Career career, const std::string& name);
  void selectRole(int64_t userId);

  void awaitAnswer(std::string_view busyText);  // blocks the screen until stopWaiting(); a server that stays silent counts as lost
  void stopWaiting();

 private:
  void addMessageHandlers();
  void loadConfig();
  void parseTables();
  void connect();
  void onConnect(bool ok);
  void requirePasswordAgain();  // after a failed connection: requires the password again, unless the whole network is down
  void showConnectionFailure(std::string_view text);  // offers to try again or to return to the login screen
  void roleListComplete();
  void onSdkLogin(const Json& reply);
  bool checkVersion(int version);
  void onHeroCreated(const AccountCreate& reply);
  void enterWorld(const Login& login);
  void hideViews();

  PanelSlot<StartLoginView> loginView_;
  PanelSlot<StartServerView> serverView_;
  PanelSlot<StartSelectRoleView> selectRoleView_;
  PanelSlot<StartCreateRoleView> createRoleView_;

  std::optional<TableLoader> tables_;
  enum class Tables { Missing, Loading, Ready } tablesState_ = Tables::Loading;
  bool isLoginWaiting_ = false;  // connect() waits for the tables
  std::string host_;
  int port_ = 0;
  int64_t userId_ = 0;                 // the hero of this connection; 0 until a hero has entered the world
  bool hasAskedSdk_ = false;           // whether the SDK was asked for an account before
  WeakRef<Alert> versionAlert_;        // the message that the client is too old
  std::optional<Owner> serviceCheck_;  // owns the request of requirePasswordAgain(), so that connect() can cancel it
  CountDown answerTimeout_;
  Heartbeat heartbeat_;
};
