#include "hud/main_menu_chat_panel.h"

#include <algorithm>

#include "core/events/chat.h"
#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/module_type.h"
#include "core/modules.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/system_date_info.h"
#include "data/static/people/channel_type.h"
#include "engine/app/app.h"
#include "engine/scene/sprite.h"
#include "ui/kit/shared/chat_line.h"
#include "ui/kit/text/rich_label.h"
#include "ui/kit/text/scroll_label.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int GATHER = 15;               // frames: of lines that come together only the last is shown
constexpr int64_t FADEOUT_TIME = 10000;  // ms
constexpr int FONT = 20;
constexpr float SCALE = 0.7f, LINE_SCALE = 0.8f, ENDLESS = 3000;
constexpr float NOTICE_Y = 196;             // between the chat strip and the hero: the upper edge is full of icons
constexpr int WORLD_TAB = 1, CLUB_TAB = 3;  // of the chat window

int64_t now() { return models::systemDateInfo->getSystemTime(); }

Ref<RichLabel> labelOf(const ChatItemInfo& line, float width) {
  auto label = make<RichLabel>(width, ColorType::CHAT_COLOR, FONT);
  label->setPieces(chatLine(line));
  return label;
}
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
  currentItemInfo_ = line;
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
  auto line = std::exchange(currentItemInfo_, nullptr);
  if (line->channel == ChannelType::SPEAKER) return showSpeaker(*line);
  showLine(*line);
  if (line->channel == ChannelType::SYSTEM_NOTICE || line->channel == ChannelType::WORLD_NOTICE) showNotice(*line);
}

void MainMenuChatPanel::showLine(const ChatItemInfo& line) {
  auto& area = at<Layout>("chatList/lineArea");
  show("chatList", true);
  lastChatTime_ = now();
  ticks().addTick(&MainMenuChatPanel::checkVisible, this);
  auto label = labelOf(line, area.size().w / SCALE);
  label->scale(SCALE);
  area.add(*label);
  if (line_) line_->dispose();
  line_ = label;
  auto& board = at<Widget>("chatBoard");
  board.size(board.size().w, std::min(label->size().h * SCALE, area.size().h) + 2 * area.y());
}

void MainMenuChatPanel::checkVisible() {
  if (now() - lastChatTime_ <= FADEOUT_TIME) return;
  show("chatList", false);
  ticks().removeTick(&MainMenuChatPanel::checkVisible, this);
}

void MainMenuChatPanel::showSpeaker(const ChatItemInfo& line) {
  if (speaker_) speaker_->dispose();
  auto& panel = at<Layout>("speakerPanel");
  Size window{panel.size().w / LINE_SCALE - 50, 25};
  auto strip = make<ScrollLabel>(*labelOf(line, ENDLESS), window, *this, [this] { show("speakerPanel", false); });
  strip->scale(LINE_SCALE);
  strip->position(34, 4);
  panel.add(*strip);
  panel.enabled(true);
  speaker_ = strip;
}

void MainMenuChatPanel::showNotice(const ChatItemInfo& line) {
  auto& layer = *layers().tipContainer;
  float width = app().windowSize().w;
  if (notice_) notice_->dispose();
  if (noticeBg_) noticeBg_->dispose();  // a new one lies above the pop-ups, as its words do
  noticeBg_ = make<ImageView>();
  noticeBg_->frame("bar/ui_bar15.png");
  noticeBg_->slice({186, 8, 130, 1});
  noticeBg_->size(600, 33);
  noticeBg_->position(width / 2, NOTICE_Y);
  layer.add(*noticeBg_);
  auto strip = make<ScrollLabel>(*labelOf(line, ENDLESS), Size{530, 25}, *this, [this] { noticeBg_->enabled(false); });
  strip->position(width / 2 - 265, NOTICE_Y - 12);
  layer.add(*strip);
  notice_ = strip;
}

void MainMenuChatPanel::chatClosed() {
  enabled(true);
  checkVisible();
}

void MainMenuChatPanel::reConnect() {
  ticks().removeTick(&MainMenuChatPanel::tick, this);
  count_ = 0;
  currentItemInfo_ = nullptr;
  if (notice_) notice_->dispose();
  if (noticeBg_) noticeBg_->enabled(false);
  if (speaker_) speaker_->dispose();
  isShowClubPop_ = false;
  for (const char* part : {"chatList", "speakerPanel", "chatBtn/pop_label"}) show(part, false);
}
