#pragma once
// All servers: those played last and the newest ones first, the others in pages.
#include <vector>

#include "boot/login/start_info.h"
#include "ui/kit/windows/pop_up.h"

class StartController;
class TabButton;

class StartServerView : public PopUp {
 public:
  explicit StartServerView(StartController& controller);

 private:
  void addPage(size_t first, size_t last);
  void selectList(size_t page);                          // page 0 = the recommended servers
  void showCell(int place, const ServerRecord& server);  // places count from 1, two in a row
  void choose(const ServerRecord& server);

  StartController& controller_;
  std::vector<ServerRecord> serverList_;
  std::vector<Ref<TabButton>> pages_;
  std::vector<Ref<View>> cells_;
};
