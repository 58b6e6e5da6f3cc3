/*
 * Shows a server's title and state in a view, either as an entry of the server list or in two
 * labels that another view provides. The entry only reports a tap through its callback and leaves
 * the reaction to whoever created it.
 */
#include "boot/login/server_view_item.h"

#include "core/texts.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/alert.h"

static std::string stateText(ServerRecord::State state) {
  if (state == ServerRecord::closed) return texts("ServerItemName.text1");
  if (state == ServerRecord::fresh) return texts("ServerItemName.text2");
  return "";
}

void showServer(View& view, std::string_view nameLabel, std::string_view stateLabel, const ServerRecord& server) {
  bool isClosed = server.state == ServerRecord::closed;
  view.set(nameLabel, server.title);
  // States other than closed and fresh give an empty text, so the colour set below shows only for
  // these two.
  view.set(stateLabel, stateText(server.state));
  view.showColour(stateLabel, isClosed ? palette::clay : palette::vermilion);
  view.at<Widget>(nameLabel).opacity(isClosed ? 150 : 255);
}

void showWhyClosed(const ServerRecord& server) { Alert::tell(server.msg.empty() ? texts("scene.startTips8") : server.msg); }

ServerViewItem::ServerViewItem(const ServerRecord& server, std::function<void()> chosen) : View("chooseServerItem") {
  showServer(*this, "txtName", "txtState", server);
  // The state holds a single value, so at most one of the two marks is visible.
  show("flat1", server.state == ServerRecord::recommended);
  show("flat2", server.state == ServerRecord::hot);
  onTap("board3_Copy2", std::move(chosen));
}
