#include "features/chat/install.h"

#include "core/events/chat.h"
#include "core/events/modules.h"
#include "core/game.h"
#include "engine/app/app.h"
#include "features/chat/chat_panel.h"
#include "features/chat/friend_panel.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {
void atRightEdge(View& panel) { onLayer(&ContainerManager::panelContainer, {app().windowSize().w - panel.size().w, 0})(panel); }

class ChatOpener : public Owner {
 public:
  ChatOpener() { bus().addEventListener(ModuleType::chat, &ChatOpener::open, this); }

 private:
  void open(int tab) {
    panel_.open(tab);
    bus().dispatch(GlobalEventType::scene_showChatPanel);
  }
  PanelSlot<ChatPanelII> panel_{atRightEdge};
};
}  // namespace

void installChat(Game& game) {
  game.install<ChatOpener>();
  game.install<PanelSlot<FriendPanel>>(ModuleType::friend_, inTab(PanelTab::friend_));
}
