/*
 * Connects marriages and oaths to the rest of the game. Server messages go first into the shared
 * models or to a tip, and the open pages follow the models through their events. A received
 * proposal takes a detour through a module event, whose listener then opens the answer pop-up with
 * the proposal's data. The same models feed the red dots, and the garden's copy gets its own kill
 * counter and result screen. installBonds() is the one entry point that puts all of this in place.
 */
#include "features/bonds/install.h"

#include "core/events/copies.h"
#include "core/events/modules.h"
#include "core/events/player.h"
#include "core/game.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/marry_info.h"
#include "data/model/people/oath_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/people/bond_templates.h"
#include "data/static/people/bond_wheel.h"
#include "engine/base/find.h"
#include "features/bonds/lirevan_panel.h"
#include "features/bonds/marry_pop_ups.h"
#include "features/bonds/oath_panel.h"
#include "features/bonds/oath_pop_ups.h"
#include "features/bonds/pei_shi_panel.h"
#include "features/bonds/presents.h"
#include "features/bonds/sky_shows.h"
#include "features/bonds/tao_yuan_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/copies/copy_kills_panel.h"
#include "hud/copies/copy_panels.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

using namespace GlobalEventType;

namespace {
// Text keys by the code of the server's answer.
constexpr std::string_view MARRY_RESULT_KEYS[] = {
    "MarryReceiver.text1", "MarryReceiver.text2",   "MarryReceiver.text3", "MarryReceiver.text4", "MarryReceiver.text5",
    "MarryReceiver.level", Word::notEnoughDiamonds, "MarryReceiver.text7", "MarryReceiver.text8", "MarryReceiver.text9"};
// The position in the list is the answer code, counted from 0, so an entry cannot be moved or
// removed without changing the meaning of the codes after it. Code 6 is the shortage of diamonds
// in both lists.
constexpr std::string_view OATH_RESULT_KEYS[] = {
    "OathReceiver.text3",  "MarryReceiver.text2",   "OathReceiver.text5", "OathReceiver.text6",  "OathReceiver.text7",
    "OathReceiver.level",  Word::notEnoughDiamonds, "OathReceiver.text9", "OathReceiver.text10", "OathReceiver.text11",
    "OathReceiver.text12", "OathReceiver.text13",   "OathReceiver.text14"};

// findNth() counts from 1 while the codes count from 0, hence the + 1: code 0 picks the first key.
// A code beyond the list finds no key and shows nothing.
void showResultTip(std::span<const std::string_view> keys, int code) {
  if (auto* key = findNth(keys, code + 1)) notice().showTip(texts(*key));
}

// Handles the marriage messages and holds the slots of the four marriage pop-ups. Three slots are
// given the event that opens them. accept_ has none, because its panel cannot be built without a
// proposal, so showAccept() passes one in.
class Marriages : public Owner {
 public:
  Marriages() {
    bus().addEventListener(scene_showReceiveMarryPanel, &Marriages::showAccept, this);
    auto& server = serverSocket();
    server.on(MessageType::MARRY_INFOUPDATE, [](auto& state) { models::marryInfo->updateMarryInfo(state); });
    server.on(MessageType::PEISHI_UPDATE, [](auto& levels) { models::peiShiInfo->initData(levels); });
    // Opens the pop-up through the module event instead of touching accept_; the listener
    // registered above receives the proposal.
    server.on(MessageType::MARRY_REPLEY, [](auto& proposal) { modules().open(scene_showReceiveMarryPanel, proposal); });
    server.on(MessageType::MARRY_REQUEST, [](auto& result) {
      // The window is closed only after a proposal was really sent. With another code it stays
      // open and the player just reads the reason.
      if (result.code == MarryResult::sent) globalManager.uiPanelContainer->close();
      showResultTip(MARRY_RESULT_KEYS, result.code);
    });
    server.on(MessageType::MARRY_DIVORCE, [](auto& divorce) {
      if (divorce.result == MarryDivorce::done) notice().showTip(texts("MarryReceiver.text10"));
    });
  }

 private:
  void showAccept(const MarryProposal& proposal) { accept_.open(proposal); }

  PanelSlot<MarryApplyPanel> apply_{scene_showSendMarryPanel};
  PanelSlot<MarryAcceptPanel> accept_;
  PanelSlot<MarryBreakPanel> break_{scene_showMarryBreakPanel};
  PanelSlot<PeiShiPanel> accessories_{scene_showPeiShiPanel};
};

// Does for oaths what Marriages does for marriages, and also looks after the peach garden's
// messages and panel. Here two slots lack an opening event: accept_ needs a proposal, and garden_
// may open only for a player who is sworn.
class Oaths : public Owner {
 public:
  Oaths() {
    bus().addEventListener(scene_showReceiveOathPanel, &Oaths::showAccept, this);
    bus().addEventListener(showTaoYuanPanel, &Oaths::showGarden, this);
    auto& server = serverSocket();
    server.on(MessageType::OATH_INFO, [](auto& state) {
      models::oathInfo->updateOathInfo(state);
      // The model is updated in any case; the tip appears only if the server asks for it. A
      // position above 0 selects the first text, and 0 the second.
      if (state.notify) notice().showTip(texts(state.oathPosition > 0 ? "OathReceiver.text1" : "OathReceiver.text2"));
    });
    server.on(MessageType::OATH_REPLAY, [](auto& proposal) { modules().open(scene_showReceiveOathPanel, proposal); });
    server.on(MessageType::OATH_REQUEST, [this](auto& result) {
      if (result.code == OathResult::sent) {
        globalManager.uiPanelContainer->close();
        // OathApplyPanel does not close itself when it sends, so it has to be closed here once the
        // server reports success. Its slot also puts it on a layer chosen separately from the
        // default.
        apply_.close();
      }
      showResultTip(OATH_RESULT_KEYS, result.code);
    });
    server.on(MessageType::OATH_DEVOICE, [] { notice().showTip(texts("OathReceiver.text15")); });
    // Both the garden's full information and the result of a pick carry a TaoYuanRecord, so one
    // handler stores either of them.
    auto updateGarden = [](TaoYuanRecord& garden) { models::oathInfo->updateTheOtherPersonInfo(garden); };
    server.on(MessageType::TAOYUAN_INFO, updateGarden);
    server.on(MessageType::TAOYUAN_PICK, updateGarden);
    server.on(MessageType::TAOYUAN_UPDATE, [] { notice().showTip(texts("TaoYuanMessageHandler.text1")); });
  }

 private:
  static constexpr int ORDER_ABOVE_WINDOW = 99;
  void showAccept(const OathProposal& proposal) { accept_.open(proposal); }
  // Checked here rather than at the buttons, so that each way of raising the event gets the same
  // answer: the garden, or a tip for a player without an oath.
  void showGarden() {
    if (models::oathInfo->isSworn()) garden_.open();
    else notice().showTip(texts("OathPanel.text16"));
  }

  PanelSlot<OathApplyPanel> apply_{scene_showSendOathPanel, onLayer(&ContainerManager::panelContainer, {}, ORDER_ABOVE_WINDOW)};
  PanelSlot<OathAcceptPanel> accept_;
  PanelSlot<OathBreakPanel> break_{scene_showOathBreakPanel};
  PanelSlot<TaoYuanPanel> garden_;
};

// Fills the result screen of the garden copy with the experience and all items of the copy. Its
// next-page action leads back to the garden.
CopyResult gardenCopyResult(const CopyInfoBase& copy) {
  CopyResult result{
      .captions = {"CopyTYCompletePanel.text1", "CopyTYCompletePanel.text2", "CopyTYCompletePanel.text3", Word::okWithSeconds},
      .exp = copy.totalExp};
  result.add(copy.itemList, copy.itemList.size());
  result.openNextPage = [] {
    // The level is read when the action runs, not when the result is built. Below the oath level
    // nothing opens.
    if (selfInfo().level < NewModuleLevelConfig::oathLevel) return;
    // The oath page is opened before the garden, so that the garden comes up after the page it
    // belongs to.
    openPage(PanelTab::oath);
    modules().open(showTaoYuanPanel);
  };
  return result;
}

// Registers the five red dots of marriage and oath. Each pairs a condition with the model events
// after which its result may have changed, so a condition that starts to read another model also
// needs that model's event here.
void addBondRedDots() {
  using NewModuleLevelConfig::lirevanLevel, NewModuleLevelConfig::oathLevel;
  // Without a ring there is nothing to upgrade, however many points the player has.
  auto canUpgradeBond = [] {
    return models::marryInfo->marryType > 0 && BondWheel::canUpgrade(models::marryInfo->marryLevel, selfInfo().qinmidu);
  };
  auto canUpgradeOath = [] { return BondWheel::canUpgrade(models::oathInfo->oathLevel, models::oathInfo->oathValue); };
  // Stops at the first fruit that can be claimed. A player who is not sworn gets false even then.
  auto canClaimAnyFruit = [] {
    for (int fruit = 1; fruit <= TaoYuanTemplateList::FRUITS; ++fruit)
      if (models::oathInfo->isCanGetAward(fruit)) return models::oathInfo->isSworn();
    return false;
  };
  // Compares with the full daily number, so the dot goes out after the first entry of the day,
  // even if more entries were left.
  auto hasFreeEntry = [] {
    return models::oathInfo->isSworn() && models::copyInfo->getCopyLeftCount(CopyId::TAOYUAN) == TaoYuanTemplateList::ENTRIES_PER_DAY;
  };
  auto& checks = playerInfoTester();
  // The condition reads the ring and level from marryInfo and the points from the player, so it
  // listens to both.
  checks.add({.type = PopType::lirevan, .level = lirevanLevel, .reminder = Reminder::lirevan, .count = canUpgradeBond})
      .on(*models::marryInfo, playerInfo_marryUpdate)
      .on(selfInfo(), playerInfo_qinmiduUpdate);
  checks.add({.level = lirevanLevel, .reminder = Reminder::peishi, .count = canUpgradeAnyAccessory})
      .on(selfInfo(), playerInfo_qinmiduUpdate)
      .at(Moment::bag);
  checks.add({.type = PopType::oath, .level = oathLevel, .reminder = Reminder::oath, .count = canUpgradeOath})
      .on(*models::oathInfo, playerInfo_oath)
      .at(Moment::bag);
  // Two events of the same model matter here: a change in the garden alters the fruits, and a
  // change in the oath alters whether the player is sworn.
  checks.add({.level = oathLevel, .reminder = Reminder::taoYuan, .count = canClaimAnyFruit})
      .on(*models::oathInfo, taoYuanInfoUpdate, playerInfo_oath);
  checks.add({.level = oathLevel, .reminder = Reminder::taoYuanCopy, .count = hasFreeEntry})
      .on(*models::copyInfo, playerInfo_copyDataUpdate, playerInfo_copyCount)
      .on(*models::oathInfo, playerInfo_oath)
      .at(Moment::bag, Moment::longAfterLogin);
}
}  // namespace

void installBonds(Game& game) {
  game.install<PanelSlot<LirevanPanel>>(ModuleType::lirevan, inTab(PanelTab::lirevan));
  game.install<PanelSlot<OathPanel>>(ModuleType::oath, inTab(PanelTab::oath));
  game.install<Marriages>();
  game.install<Oaths>();
  game.install<Presents>();
  game.install<SkyShows>();
  copyPanels().add<CopyKillsPanel>(
      CopyId::TAOYUAN,
      CopyKillsPanel::Options{.kills = "CopyTYFollowPanel.text1", .clock = Synonym::timeLeftColon, .leaveDelayFrames = 180});
  copyPanels().onResult(CopyId::TAOYUAN, gardenCopyResult);
  addBondRedDots();
}
