#pragma once
// An entry of the server list.
#include <functional>

#include "boot/login/start_info.h"
#include "ui/kit/view.h"

// Shows the title and state of a server in two labels of a view.
void showServer(View& view, std::string_view nameLabel, std::string_view stateLabel, const ServerRecord& server);
void showWhyClosed(const ServerRecord& server);

class ServerViewItem : public View {
 public:
  ServerViewItem(const ServerRecord& server, std::function<void()> chosen);
};
