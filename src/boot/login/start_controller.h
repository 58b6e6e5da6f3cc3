#pragma once
// Leads from the login screen into the world: which screen is open, the connection, and what the server answers.
#include <optional>

#include "boot/login/start_create_role_view.h"
#include "boot/login/start_info.h"
#include "boot/login/start_login_view.h"
#include "boot/login/start_select_role_view.h"
#include "boot/login/start_server_view.h"
#include "core/count_down.h"
#include "data/static/table/table_loader.h"
#include "net/heartbeat.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/panel_slot.h"

class StartController : public Owner {
 public:
  StartController();
  StartInfo startInfo;

  void open() {                    // from anywhere in the game
    startInfo.provenName.clear();  // whoever sits down now may be another
    showLoginView();
  }
  void showLoginView();  // from wherever the player is: nothing of the game stays open
  void showServerView() { serverView_.open(*this); }
  void chooseServer(const ServerRecord& server);
  void showSelectRoleView();
  void showCreateRoleView();

  void getLoginData();  // the SDK asks for the account
  void login(int serverId, const std::string& host, int port);
  void createRole(int career, const std::string& name);
  void selectRole(int64_t userId);

  void awaitAnswer(std::string_view doing);  // nothing can be touched until then; a silent server counts as lost
  void answered();

 private:
  void listen();  // to the server
  void loadConfig();
  void parseTables();
  void connect();
  void connected(bool ok);
  void dropProof();                    // of the account, if only the game server is closed
  void failed(std::string_view text);  // again, or back to the login screen
  void roleListComplete();
  void sdkLogin(const Json& reply);
  bool sameVersion(int version);
  void created(const AccountCreate& reply);
  void enter(const Login& login);
  void hideViews();

  PanelSlot<StartLoginView> loginView_;
  PanelSlot<StartServerView> serverView_;
  PanelSlot<StartSelectRoleView> selectRoleView_;
  PanelSlot<StartCreateRoleView> createRoleView_;

  std::optional<TableLoader> tables_;
  enum class Tables { Missing, Loading, Ready } tablesState_ = Tables::Loading;
  bool loginWaits_ = false;  // for the tables
  std::string host_;
  int port_ = 0;
  int64_t userId_ = 0;          // the hero that this connection plays; 0 on the way to him
  bool askedBefore_ = false;    // the SDK, for an account
  WeakRef<Alert> tooOld_;       // the client
  std::optional<Owner> doubt_;  // about his proof, until he tries again
  CountDown patience_;
  Heartbeat heartbeat_;
};
