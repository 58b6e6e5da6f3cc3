#include "boot/login/server_view_item.h"

#include "core/texts.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/alert.h"

void showServer(View& view, std::string_view nameLabel, std::string_view stateLabel, const ServerRecord& server) {
  bool closed = server.state == ServerRecord::closed, fresh = server.state == ServerRecord::fresh;
  view.set(nameLabel, server.title);
  view.set(stateLabel, closed ? texts("ServerItemName.text1") : fresh ? texts("ServerItemName.text2") : "");
  view.at<Widget>(stateLabel).tint(closed ? palette::clay : palette::vermilion);
  view.at<Widget>(nameLabel).opacity(closed ? 150 : 255);
}

void tellWhyClosed(const ServerRecord& server) { Alert::tell(server.msg.empty() ? texts("scene.startTips8") : server.msg); }

ServerViewItem::ServerViewItem(const ServerRecord& server, std::function<void()> chosen) : View("chooseServerItem") {
  showServer(*this, "txtName", "txtState", server);
  show("flat1", server.state == ServerRecord::recommended);
  show("flat2", server.state == ServerRecord::hot);
  onTap("board3_Copy2", std::move(chosen));
}
