#include "hud/main_menu_chat_panel.h"

#include <algorithm>

#include "core/events/chat.h"
#include "core/events/modules.h"
#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/system_date_info.h"
#include "data/static/people/channel_type.h"
#include "engine/app/app.h"
#include "engine/app/touches.h"
#include "ui/kit/shared/chat_line.h"
#include "ui/kit/text/scroll_label.h"
#include "ui/kit/windows/container_manager.h"

namespace {
// Frames during which messages are collected. Then the chat strip, the loudspeaker and the notice each show only the latest.
constexpr int GATHER = 15;
constexpr int64_t FADEOUT_TIME = 10000;  // ms
constexpr int FONT = 20;
constexpr float SCALE = 0.8f, ENDLESS = 3000;
constexpr Size NOTICE{600, 33}, NOTICE_WORDS{530, 25};
constexpr float NOTICE_Y = 180;             // between the chat strip and the hero, because the upper edge is full of icons
constexpr int WORLD_TAB = 1, CLUB_TAB = 3;  // tabs of the chat window

int64_t now() { return models::systemDateInfo->getSystemTime(); }
}  // namespace

MainMenuChatPanel::MainMenuChatPanel() : View("mainmenuChatPanel") {
  show("chatList", false);
  show("chatBtn/pop_label", false);
  show("speakerPanel", false);
  onTap("chatBtn", [this] { openChat(); });
  models::chatItemList->addEventListener(GlobalEventType::chat_appendItem, &MainMenuChatPanel::appendItem, this);
  bus().addEventListener(GlobalEventType::scene_showChatPanel, &MainMenuChatPanel::chatOpened, this);
  bus().addEventListener(GlobalEventType::scene_hideChatPanel, &MainMenuChatPanel::chatClosed, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &MainMenuChatPanel::reConnect, this);
}

void MainMenuChatPanel::openChat() {
  modules().open(ModuleType::chat, isShowClubPop_ ? CLUB_TAB : WORLD_TAB);
  isShowClubPop_ = false;
  show("chatBtn/pop_label", false);
}

void MainMenuChatPanel::appendItem(Ref<ChatItemInfo> line) {
  bool notice = line->channel == ChannelType::SYSTEM_NOTICE || line->channel == ChannelType::WORLD_NOTICE;
  (line->channel == ChannelType::SPEAKER ? waiting_.speaker : waiting_.line) = line;
  if (notice) waiting_.notice = line;
  if (count_ == 0) {
    count_ = GATHER;
    ticks().addTick(&MainMenuChatPanel::tick, this);
  }
  if (!enabled() || line->channel != ChannelType::CLUB || selfInfo().uniteId <= 0) return;
  isShowClubPop_ = true;
  show("chatBtn/pop_label", true);
}

void MainMenuChatPanel::tick() {
  if (--count_ > 0) return;
  ticks().removeTick(&MainMenuChatPanel::tick, this);
  auto [line, speaker, notice] = std::exchange(waiting_, {});
  if (line) showLine(*line);
  if (speaker) showSpeaker(*speaker);
  if (notice) showNotice(*notice);
}

void MainMenuChatPanel::showLine(const ChatItemInfo& line) {
  auto& area = at<Layout>("chatList/lineArea");
  lastChatTime_ = now();
  ticks().addTick(&MainMenuChatPanel::checkVisible, this);
  checkVisible();
  auto label = chatLabel(line, area.size().w / SCALE, FONT);
  label->scale(SCALE);
  area.add(*label);
  if (line_) line_->dispose();
  line_ = label;
  auto& board = at<Widget>("chatBoard");
  board.size(board.size().w, std::min(label->size().h * SCALE, area.size().h) + 2 * area.y());
}

void MainMenuChatPanel::checkVisible() {
  bool fresh = now() - lastChatTime_ <= FADEOUT_TIME;
  show("chatList", fresh && !layers().hasOffer());  // an offer would cover most of the list
  if (!fresh) ticks().removeTick(&MainMenuChatPanel::checkVisible, this);
}

void MainMenuChatPanel::showSpeaker(const ChatItemInfo& line) {
  if (speaker_) speaker_->dispose();
  auto& panel = at<Layout>("speakerPanel");
  Size window{panel.size().w / SCALE - 50, 25};
  auto strip = make<ScrollLabel>(*chatLabel(line, ENDLESS, FONT), window, *this, [this] { show("speakerPanel", false); });
  strip->scale(SCALE);
  strip->position(34, 4);
  panel.add(*strip);
  panel.enabled(true);
  speaker_ = strip;
}

void MainMenuChatPanel::showNotice(const ChatItemInfo& line) {
  endNotice();
  auto band = make<ImageView>();
  band->frame("bar/ui_bar15.png");
  band->slice({186, 8, 130, 1});
  band->anchor(0, 0);
  band->size(NOTICE.w, NOTICE.h);
  auto words = make<ScrollLabel>(*chatLabel(line, ENDLESS, FONT), NOTICE_WORDS, *this, [this] { endNotice(); });
  words->position((NOTICE.w - NOTICE_WORDS.w) / 2, (NOTICE.h - NOTICE_WORDS.h) / 2);
  band->add(*words);
  notice_ = band;
  placeNotice();
  touches().changes(*band);  // ignores touches on the notice for a moment, because they were not meant for its links
  ticks().addTick(&MainMenuChatPanel::placeNotice, this);
}

void MainMenuChatPanel::placeNotice() {
  if (!notice_) return ticks().removeTick(&MainMenuChatPanel::placeNotice, this);
  bool hasRoom = layers().lowerRow.place(*notice_, LowerRow::News, {(app().windowSize().w - NOTICE.w) / 2, NOTICE_Y});
  if (!hasRoom) notice_->detach();  // the notice continues when there is room again
  else if (!notice_->parent()) layers().tipContainer->add(*notice_, LowerRow::ABOVE_ALL);
}

void MainMenuChatPanel::endNotice() {
  if (auto band = std::exchange(notice_, {})) band->dispose();
}

void MainMenuChatPanel::chatClosed() {
  enabled(true);
  checkVisible();
}

void MainMenuChatPanel::reConnect() {
  ticks().removeTick(&MainMenuChatPanel::tick, this);
  count_ = 0;
  waiting_ = {};
  lastChatTime_ = 0;
  endNotice();
  if (speaker_) speaker_->dispose();
  isShowClubPop_ = false;
  for (const char* part : {"chatList", "speakerPanel", "chatBtn/pop_label"}) show(part, false);
}
