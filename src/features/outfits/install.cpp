/*
 * Opens the outfit window on two events of the game and passes the server's outfit records to the
 * models. The window first shows the record that came with the event. A fresh one is requested at
 * the same time, and its arrival in the model redraws the window.
 */
#include "features/outfits/install.h"

#include "core/events/outfits.h"
#include "core/game.h"
#include "data/model/hero/outfit_info.h"
#include "features/outfits/fashion_view_panel.h"
#include "protocol/outfits.h"
#include "ui/kit/windows/panel_slot.h"

namespace {

// Costumes and footprints share one slot, so opening either replaces the other.
class WardrobeOpener : public Owner {
 public:
  WardrobeOpener() {
    bus().addEventListener(GlobalEventType::scene_showFashionPanel, &WardrobeOpener::showCostumes, this);
    bus().addEventListener(GlobalEventType::scene_showFootPrintPanel, &WardrobeOpener::showFootPrints, this);
  }

 private:
  void showCostumes(Ref<FashionInfo> record, BaseCareer career, int64_t userId) {
    CommonMessageAdder::sendGetFashionInfo();
    auto& panel = panel_.reopen(makeCostumeWardrobe(std::move(record), career), userId);
    // The listener belongs to the panel just opened, so it has to be added again at each opening.
    // The footprints do the same with their own model.
    models::fashionInfo->addEventListener(GlobalEventType::update_FashionInfo, &FashionViewPanel::updateView, &panel);
  }
  void showFootPrints(Ref<FootPrintInfo> record, int64_t userId) {
    CommonMessageAdder::sendFootPrintInfo();
    auto& panel = panel_.reopen(makeFootPrintWardrobe(std::move(record)), userId);
    models::footPrintInfo->addEventListener(GlobalEventType::update_FootPrintInfo, &FashionViewPanel::updateView, &panel);
  }

  PanelSlot<FashionViewPanel> panel_;
};

}  // namespace

void installOutfits(Game& game) {
  game.install<WardrobeOpener>();
  serverSocket().on(MessageType::FASHION_INFO, [](auto& record) { models::fashionInfo->updateFashionInfo(record); });
  serverSocket().on(MessageType::FOOTPRINT_INFO, [](auto& record) { models::footPrintInfo->updateFootPrintInfo(record); });
}
