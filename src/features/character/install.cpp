/*
 * Registers the character panels, the answers of the server and the red dot of the awakening.
 * CharacterPanels holds one slot for each panel and opens them on global events. The messages
 * handled here answer requests that the panels send before they close, which is why the tips are
 * given here and not in the panels.
 */
#include "features/character/install.h"

#include "core/events/modules.h"
#include "core/events/player.h"
#include "core/game.h"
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

class CharacterPanels : public Owner {
 public:
  CharacterPanels() {
    bus().addEventListener(ModuleType::role, &CharacterPanels::showProperties, this);
    bus().addEventListener(GlobalEventType::scene_showChangeProfessionPanl, &CharacterPanels::showProfessions, this);
  }

 private:
  // The panel keeps its pages, so the call after open() brings back the summary page even if
  // another one was shown last.
  void showProperties() { properties_.open().showPropertyView(); }
  void showProfessions() {
    // The level is tested here, before opening; the panel itself doesn't test it.
    if (selfInfo().level >= CareerType::CHANGE_LEVEL) professions_.open();
    else notice().showTip(texts("SceneController.text3"));
  }

  PanelSlot<RolePropertyPanel> properties_{inTab(PanelTab::property)};
  PanelSlot<ChangeProfessionPanel> professions_;
  PanelSlot<RenamePanel> rename_{GlobalEventType::scene_showRenamePanel};
};

}  // namespace

void installCharacter(Game& game) {
  game.install<CharacterPanels>();
  auto& server = serverSocket();
  // Ignored, because the new step of the awakening arrives as WAKEUP_INFO.
  server.on(MessageType::WAKEUP_UPDATE, [] {});
  // The text comes from the server and is shown whatever the outcome.
  server.on(MessageType::CHANGE_NAME, [](auto& answer) { notice().showTip(answer.answer); });
  // After a success, the server closes the connection and tells the player why, so only a failure needs a message.
  server.on(MessageType::CHANGE_PROFESSION, [](auto& answer) {
    if (!answer.success) notice().showTip(texts("AccountLostConnectMessageHandler.text10"));
  });
  // canTakeStep depends on the awakening state, the level and the items in the bag, and each of
  // the three has its own trigger here.
  playerInfoTester()
      .add({.type = PopType::wakeUp, .reminder = Reminder::wakeUp, .count = Awakening::canTakeStep})
      .on(selfInfo(), GlobalEventType::playerInfo_wakeUpStateUpdate)
      .at(Moment::bag)
      .at(Moment::levelUp);
}
