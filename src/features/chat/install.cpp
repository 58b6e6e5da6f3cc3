#include "features/chat/install.h"

#include "core/events/chat.h"
#include "core/module_type.h"
#include "core/modules.h"
#include "engine/app/app.h"
#include "features/chat/chat_panel.h"
#include "features/chat/friend_panel.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {
void atRightEdge(View& panel) { onLayer(&ContainerManager::panelContainer, {app().windowSize().w - panel.size().w, 0})(panel); }

class ChatModule : public Module<int> {  // opened with the tab to show first
  void configure(int tab) override {
    panel_.open(tab);
    bus().dispatch(GlobalEventType::scene_showChatPanel);
  }
  PanelSlot<ChatPanelII> panel_{atRightEdge};
};

class FriendModule : public Module<int> {
  void configure(int) override { panel_.open(); }
  PanelSlot<FriendPanel> panel_{inTab(PanelTab::friend_)};
};
}  // namespace

void installChat(Game&) {
  modules().add<ChatModule>(ModuleType::chat);
  modules().add<FriendModule>(ModuleType::friend_);
}
