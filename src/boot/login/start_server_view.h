#pragma once
// The window for choosing a server. The first page shows the newest servers and those that the player used most recently. The other pages
// show all servers.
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
  void selectList(size_t page);                                  // page 0 shows the newest servers and those that the player used last
  void showCell(size_t cellNumber, const ServerRecord& server);  // `cellNumber` is counted from 1, two to a row
  void choose(const ServerRecord& server);

  StartController& controller_;
  std::vector<ServerRecord> serverList_;
  std::vector<Ref<TabButton>> pages_;
  std::vector<Ref<View>> cells_;
};
