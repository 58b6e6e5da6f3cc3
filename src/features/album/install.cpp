#include "features/album/install.h"

#include "core/game.h"
#include "core/module_type.h"
#include "core/modules.h"
#include "engine/services/socket.h"
#include "features/album/collect_panel.h"
#include "protocol/daily.h"
#include "protocol/message_type.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {

using AlbumSlot = PanelSlot<CollectPanel>;

class CollectModule : public Module<> {
 public:
  explicit CollectModule(AlbumSlot* panel) : panel_(*panel) {}

 private:
  void configure() override { panel_.open(); }
  AlbumSlot& panel_;
};

}  // namespace

void installAlbum(Game& game) {
  auto* panel = &game.keep<AlbumSlot>(inTab(PanelTab::collect));
  modules().add<CollectModule>(ModuleType::collect, panel);
  serverSocket().on<CollectInfo>(MessageType::COLLECT_INFO, [panel](auto& collected) {
    if (*panel) (*panel)->setData(collected);
  });
}
