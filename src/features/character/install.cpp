#include "features/character/install.h"

#include "core/events/player.h"
#include "core/game.h"
#include "core/module_type.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "features/character/awakening.h"
#include "features/character/change_profession_panel.h"
#include "features/character/rename_panel.h"
#include "features/character/role_property_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "protocol/hero.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {

class RoleModule : public Module<> {
  void configure() override { panel_.open().showPropertyView(); }
  PanelSlot<RolePropertyPanel> panel_{inTab(PanelTab::property)};
};

// What the two cards open.
class CardPanels : public Owner {
 public:
  CardPanels() {
    bus().addEventListener(GlobalEventType::scene_showRenamePanel, &CardPanels::showRenamePanel, this);
    bus().addEventListener(GlobalEventType::scene_showChangeProfessionPanl, &CardPanels::showChangeProfessionPanel, this);
  }

 private:
  void showRenamePanel() { rename_.open(); }
  void showChangeProfessionPanel() {
    if (selfInfo().level >= CareerType::CHANGE_LEVEL) profession_.open();
    else notice().tip(texts("SceneController.text3"));
  }

  PanelSlot<RenamePanel> rename_;
  PanelSlot<ChangeProfessionPanel> profession_;
};

}  // namespace

void installCharacter(Game& game) {
  modules().add<RoleModule>(ModuleType::role);
  game.keep<CardPanels>();
  serverSocket().onBytes(MessageType::WAKEUP_UPDATE, [](ByteReader&) {});  // the step itself comes as WAKEUP_INFO
  playerInfoTester()
      .add({.type = PopType::wakeUp, .reminder = Reminder::wakeUp, .count = Awakening::canStep})
      .on(selfInfo(), GlobalEventType::playerInfo_wakeUpStateUpdate)
      .at(Moment::bag)
      .at(Moment::levelUp);
}
