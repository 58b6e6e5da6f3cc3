/*
 * Connects the duel's server messages to zhanXianInfo and opens its windows in response to events
 * on the bus. The model stores each message before it dispatches, so listeners can read the new
 * values at once. DuelScreens owns the slots for the lobby and the search window and passes the
 * lobby a callback that starts a search. The fight's HUD is registered with the copy panels
 * instead.
 */
#include "features/arena/duel.h"

#include "core/events/arena.h"
#include "core/game.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/static/copies/copy_id.h"
#include "data/static/copies/zhan_xian_template.h"
#include "engine/base/divide.h"
#include "features/arena/duel_fight.h"
#include "features/arena/duel_panel.h"
#include "features/arena/matching_panel.h"
#include "hud/copies/copy_panels.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

Model<ZhanXianInfo> models::zhanXianInfo;

void ZhanXianInfo::setSelfInfo(const ZxInfo& message) {
  // Assigns only the ZxInfo part, so the ranking page, the page count and the last fight survive
  // an update.
  static_cast<ZxInfo&>(*this) = message;
  bus().dispatch(GlobalEventType::zhanxian_info);
}

void ZhanXianInfo::initRank(const ZxRank& message) {
  // The count is raised to at least 1, so an empty ranking still has one page, which the ranking
  // view needs in order to request page 1. With 25 rows per page, 51 players make 3 pages.
  totalPage = divideUp(std::max(message.totalCount, 1), PAGE_SIZE);
  rank = message.rows;
  bus().dispatch(GlobalEventType::zhanxian_rank);
}

// Also copies the new grade and score into the player's own data, but raises only zhanxian_result,
// so listeners to zhanxian_info don't run here.
void ZhanXianInfo::setResultData(const ZxQuitInfo& message) {
  lastFight = message;
  duan = message.duan;
  score = message.score;
  bus().dispatch(GlobalEventType::zhanxian_result);
}

std::string gradeName(int grade) {
  auto* row = allTemplates::zhanXianTemplate->getTemplate(grade);
  return row ? row->name : "";
}

namespace {

class DuelScreens : public Owner {
 public:
  DuelScreens() {
    bus().addEventListener(GlobalEventType::scene_showZhanXianPanel, &DuelScreens::showLobby, this);
    bus().addEventListener(GlobalEventType::scene_hideZhanXianSearchPanel, &DuelScreens::cancelSearch, this);
    bus().addEventListener(GlobalEventType::zhanxian_result, &DuelScreens::showResult, this);
  }

 private:
  void showLobby() {
    lobby_.open([this] { startSearch(); });
  }
  void startSearch() {
    // Passed as checkOver: it tells the server to end the search and returns true.
    auto endAfterMinute = [] {
      CommonMessageAdder::zhanXianMatchEnd();
      return true;
    };
    CommonMessageAdder::zhanXianMatchBegin();
    search_.open(MatchingPanel::Search{.captionKey = "ZhanXianSearchPanel.text1",
                                       .cancel = CommonMessageAdder::zhanXianMatchEnd,
                                       .checkOver = endAfterMinute,
                                       .layout = "zhanXianSearchPanel",
                                       .firstNumber = 60});
  }
  void cancelSearch() {
    // The end of the search is sent only if the search window is open, so a hide event without a
    // search sends nothing.
    if (search_) CommonMessageAdder::zhanXianMatchEnd();
    search_.close();
  }
  // Relies on setResultData having filled lastFight before it dispatched the event.
  void showResult() { globalManager.uiClickContainer->addItem(*make<ZhanXianResultPanel>(models::zhanXianInfo->lastFight)); }

  PanelSlot<ZhanXianPanel> lobby_{inTab(PanelTab::zhanXian)};
  PanelSlot<MatchingPanel> search_;
};

// Any code other than searching closes the search window, but only failed and closed show a tip.
// Closing goes through the bus, because DuelScreens owns the window.
void onDuelSearchAnswer(const ZxMatchBegin& message) {
  if (message.code == ZxMatchBegin::failed) notice().showTip(texts(Word::matchingFailed));
  if (message.code == ZxMatchBegin::closed) notice().showTip(texts("ZhanXianMessageHandler.text2"));
  if (message.code != ZxMatchBegin::searching) bus().dispatch(GlobalEventType::scene_hideZhanXianSearchPanel);
}

}  // namespace

void addDuel(Game& game) {
  game.install<DuelScreens>();
  copyPanels().add<ZhanXianHeadView>(CopyId::ZHANXIAN);
  auto& server = serverSocket();
  server.on(MessageType::ZX_INFO, [](auto& message) { models::zhanXianInfo->setSelfInfo(message); });
  server.on(MessageType::ZX_RANK, [](auto& message) { models::zhanXianInfo->initRank(message); });
  server.on(MessageType::ZX_QUIT_INFO, [](auto& message) { models::zhanXianInfo->setResultData(message); });
  server.on(MessageType::ZX_MATCH_BEGIN, onDuelSearchAnswer);
}
