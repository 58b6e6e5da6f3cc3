/*
 * Opens the album's window in its tab and hands it each COLLECT_INFO message; while no window
 * exists, the data is dropped.
 */
#include "features/album/install.h"

#include "core/events/modules.h"
#include "core/game.h"
#include "engine/services/socket.h"
#include "features/album/collect_panel.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

void installAlbum(Game& game) {
  auto& album = game.install<PanelSlot<CollectPanel>>(ModuleType::collect, inTab(PanelTab::collect));
  serverSocket().on(MessageType::COLLECT_INFO, [&album](auto& collected) {
    if (album) album->setData(collected);
  });
}
