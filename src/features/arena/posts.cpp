/*
 * Keeps the state of both lists of posts and connects it to the server and the screens. Server
 * messages go to models::drevoInfo, which stores them and then dispatches an event for the list
 * concerned. PostScreens listens to the bus for requests to open a list, and to the model for
 * results and rank changes. The open list panels listen to the model themselves.
 */
#include "features/arena/posts.h"

#include "core/events/arena.h"
#include "core/game.h"
#include "core/markup.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/model/server_clock.h"
#include "features/arena/post_list_panel.h"
#include "features/arena/post_views.h"
#include "hud/copies/copy_panels.h"
#include "ui/panel_tab.h"

Model<DrevoInfo> models::drevoInfo;

// Takes in the posts of one list; the other list's records and time stay as they are. The event
// comes last, because its listeners read both missions and the waiting time.
void DrevoInfo::initData(const DvInfo& message) {
  bool gods = message.copyId == CopyId::SHENBANG;
  // Ids without a table row are dropped, so readers of missions can expect a row for each id.
  for (auto& post : message.posts)
    if (allTemplates::drevoTemplate->getTemplate(post.id)) missions[post.id] = post;
  // Adds the posts of this list that have no record yet. try_emplace() leaves existing records
  // alone, so what the loop above stored is not overwritten.
  for (auto& job : allTemplates::drevoTemplate->getTemplates())
    if (job.isGod() == gods) missions.try_emplace(job.id, PostRecord{job.id});
  (gods ? shenCDTime : moCDTime) = message.cdTime;
  dispatch(gods ? GlobalEventType::scene_shenBangInfo : GlobalEventType::scene_moBangInfo);
}

void DrevoInfo::resetTime(const DvResetTime& message) {
  bool gods = message.copyId == CopyId::SHENBANG;
  (gods ? shenCDTime : moCDTime) = message.cdTime;
  dispatch(gods ? GlobalEventType::scene_shenBangTime : GlobalEventType::scene_moBangTime);
}

void DrevoInfo::rankChange(const DrevorankChange& message) {
  auto* job = allTemplates::drevoTemplate->getTemplate(message.postId);
  if (!job) return;
  std::string list = texts(job->isGod() ? "DrevoInfo.text1" : "DrevoInfo.text2");
  // The name is chosen by a player, so it is escaped to keep its characters from being read as
  // markup.
  dispatch(GlobalEventType::scene_drevoRank, list + texts("DrevoInfo.text3") + escapeMarkup(message.name) + texts("DrevoInfo.text4"));
}

int64_t DrevoInfo::secondsUntilChallenge(int copyId) const { return secondsUntil(copyId == CopyId::SHENBANG ? shenCDTime : moCDTime); }

// Dispatches no event, so an open list keeps its contents until the next message.
void DrevoInfo::clearAllData() {
  missions.clear();
  shenCDTime = moCDTime = {};
}

namespace {

class PostScreens : public Owner {
 public:
  PostScreens() {
    bus().addEventListener(GlobalEventType::scene_showShenBangPanel, &PostScreens::showGods, this);
    bus().addEventListener(GlobalEventType::scene_showMoBangPanel, &PostScreens::showDemons, this);
    models::drevoInfo->addEventListener(GlobalEventType::scene_drevoResult, &PostScreens::showResult, this);
    models::drevoInfo->addEventListener(GlobalEventType::scene_drevoRank, &PostScreens::showLoss, this);
  }

 private:
  void showGods() { gods_.open(CopyId::SHENBANG); }
  void showDemons() { demons_.open(CopyId::MOBANG); }
  void showResult(const DvResult& result) { result_.reopen(result); }
  void showLoss(const std::string& text) { notice().showTip(text); }

  // Each list has its own slot and tab, so opening one does not reuse the panel of the other.
  PanelSlot<PostListPanel> gods_{inTab(PanelTab::shenbang)}, demons_{inTab(PanelTab::mobang)};
  PanelSlot<DrevoResultPanel> result_;
};

}  // namespace

void addPosts(Game& game) {
  game.install<PostScreens>();
  // Both dungeons share one follow panel, which finds its texts through the current dungeon and
  // mission.
  for (int copyId : {CopyId::SHENBANG, CopyId::MOBANG}) copyPanels().add<CopyDrevoFollowPanel>(copyId);
  auto& server = serverSocket();
  server.on(MessageType::DV_INFO, [](auto& message) { models::drevoInfo->initData(message); });
  server.on(MessageType::DV_RESET_TIME, [](auto& message) { models::drevoInfo->resetTime(message); });
  server.on(MessageType::DREVORANK_CHANGE, [](auto& message) { models::drevoInfo->rankChange(message); });
  server.on(MessageType::DV_RESULT, [](auto& result) {
    // The dungeon is marked as over before the result is announced, so listeners already see it as
    // finished. Without a current dungeon, the result is still shown.
    if (auto* copy = models::copyInfo->currentCopyInfo) copy->over = true;
    models::drevoInfo->dispatch(GlobalEventType::scene_drevoResult, result);
  });
}
