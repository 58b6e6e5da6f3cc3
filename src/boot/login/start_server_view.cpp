/*
 * Builds a button for each page of servers and fills up to eight cells with the servers of the
 * selected page. The constructor takes its own copy of the servers, adds the pages and opens page
 * 0; later taps on page buttons go through selectList(), which replaces the cells. Page n above 0
 * starts at index (n - 1) * 8 of serverList_, so the pages must be added in the order of that
 * list.
 */
#include "boot/login/start_server_view.h"

#include "boot/login/server_view_item.h"
#include "boot/login/start_controller.h"
#include "core/sounds.h"
#include "core/texts.h"
#include "engine/scene/scroll.h"
#include "ui/kit/windows/tab_button.h"

constexpr size_t SERVERS_PER_PAGE = 8, MAX_NEW_SERVERS = 2, MAX_PLAYED_SERVERS = 4;
constexpr size_t FIRST_PLAYED_CELL = 5;  // position of the first server under "played last"

StartServerView::StartServerView(StartController& controller)
    : PopUp("chooseServerView", "backBtn"), controller_(controller), serverList_(controller.startInfo.serversByNumber()) {
  const StartInfo& info = controller.startInfo;
  set("lastLabel", texts(info.lastServer.empty() ? "scene.startTips12" : "scene.startTips11"));
  set("serverTip", texts("scene.startTips13"));
  set("btnEnter", texts("scene.startTips14"));
  // The first call makes the recommended page, which ignores its range, so this works with an
  // empty list too.
  addPage(0, 0);
  // 20 servers give the ranges 0-7, 8-15 and 16-19.
  for (size_t first = 0; first < serverList_.size(); first += SERVERS_PER_PAGE)
    addPage(first, std::min(first + SERVERS_PER_PAGE, serverList_.size()) - 1);
  int latestId = info.lastServer.empty() ? 0 : info.lastServer.back();
  // Null only if there are no servers at all; then the enter button just closes the window.
  if (auto* current = StartInfo::getServer(latestId, serverList_)) {
    showServer(*this, "serverLabel", "txtState", *current);
    onTap("btnEnter", [this, server = *current] { controller_.chooseServer(server); });
  } else {
    onTap("btnEnter", [this] { dispose(); });
  }
  selectList(0);
}

// Adds the button of a page above those of earlier pages, so that the highest server numbers come first. The recommended servers stay on
// top.
void StartServerView::addPage(size_t first, size_t last) {
  bool isRecommended = pages_.empty();
  auto number = [&](size_t at) { return "S" + std::to_string(serverList_[at].idx); };
  auto button = make<TabButton>(isRecommended ? texts("scene.startTips12") : number(first) + "-" + number(last), TabButton::Side);
  button->setWidth(150);
  button->onTap([this, page = pages_.size()] {
    sounds::playSound(sounds::BTN);
    selectList(page);
  });
  // With three number pages, the buttons stand in the order 0, 3, 2, 1 from the top, while pages_
  // keeps the order 0, 1, 2, 3 by which selectList() counts.
  at<ListView>("serverList1").insert(isRecommended ? 0 : 1, *button);
  pages_.push_back(button);
}

void StartServerView::selectList(size_t page) {
  for (size_t i = 0; i < pages_.size(); ++i) pages_[i]->setSelected(i == page);
  for (auto& cell : cells_) cell->dispose();
  cells_.clear();
  const StartInfo& info = controller_.startInfo;
  show("serverTip", page == 0 && !info.lastServer.empty());
  if (page > 0) {
    size_t first = (page - 1) * SERVERS_PER_PAGE;
    // The last page may be short: page 3 of 20 servers starts at index 16 and has 4.
    size_t count = std::min(SERVERS_PER_PAGE, serverList_.size() - first);
    for (size_t i = 0; i < count; ++i) showCell(1 + i, serverList_[first + i]);
    return;
  }
  size_t newCount = std::min(MAX_NEW_SERVERS, serverList_.size());
  // Reads the list from its end: of 20 servers, cell 1 gets index 19 and cell 2 gets index 18.
  for (size_t i = 0; i < newCount; ++i) showCell(1 + i, serverList_[serverList_.size() - 1 - i]);
  size_t playedCount = std::min(MAX_PLAYED_SERVERS, info.lastServer.size());
  // Takes the end of lastServer but keeps its order, so the latest server gets the last cell
  // filled: ids 3, 7, 9 go to cells 5, 6, 7.
  for (size_t i = 0; i < playedCount; ++i) {
    int id = info.lastServer[info.lastServer.size() - playedCount + i];
    // An id that no longer exists shows the fallback of getServer() instead of leaving a gap.
    if (auto* server = StartInfo::getServer(id, serverList_)) showCell(FIRST_PLAYED_CELL + i, *server);
  }
}

void StartServerView::showCell(size_t cellNumber, const ServerRecord& server) {
  cells_.push_back(Ref<View>(&put<ServerViewItem>("server" + std::to_string(cellNumber), server, [this, server] { choose(server); })));
}

void StartServerView::choose(const ServerRecord& server) {
  if (server.state == ServerRecord::closed) showWhyClosed(server);
  else controller_.chooseServer(server);
}
