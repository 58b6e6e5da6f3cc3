/*
 * Collects incoming chat messages for a few frames and then shows the latest of each kind: a line
 * that fades out of use after some seconds, a loudspeaker strip and a scrolling notice. onMessage
 * fills waiting_ and starts the countdown, and showWaiting empties it and passes the messages on.
 * Tick handlers then keep visibility and position up to date and remove themselves when they have
 * nothing left to do. While the chat window is open, the panel is disabled but still takes
 * messages.
 */
#include "hud/main_menu_chat_panel.h"

#include <algorithm>

#include "core/events/chat.h"
#include "core/events/modules.h"
#include "core/events/scene.h"
#include "core/modules.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/server_clock.h"
#include "data/static/people/channel_type.h"
#include "engine/app/app.h"
#include "engine/app/touches.h"
#include "hud/scroll_label.h"
#include "ui/kit/text/chat_line.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/window_pages.h"

namespace {
// Frames during which messages are collected. Then the chat strip, the loudspeaker and the notice each show only the latest.
constexpr int COLLECT_FRAMES = 15;
constexpr int64_t FADEOUT_TIME = 10000;  // ms
constexpr int CHAT_FONT_SIZE = 20;
// The scale shrinks the finished text, so widths inside a scaled label are divided by it first.
constexpr float CHAT_SCALE = 0.8f, MAX_LINE_WIDTH = 3000;
constexpr Size NOTICE_SIZE{600, 33}, NOTICE_TEXT_SIZE{530, 25};
constexpr float NOTICE_Y = 180;  // between the chat strip and the hero, because the upper edge is full of icons

}  // namespace

MainMenuChatPanel::MainMenuChatPanel() : View("mainmenuChatPanel") {
  show("chatList", false);
  show("chatBtn/pop_label", false);
  show("speakerPanel", false);
  onTap("chatBtn", [this] { openChat(); });
  models::chatItemList->addEventListener(GlobalEventType::chat_appendItem, &MainMenuChatPanel::onMessage, this);
  bus().addEventListener(GlobalEventType::scene_showChatPanel, &MainMenuChatPanel::onChatOpen, this);
  bus().addEventListener(GlobalEventType::scene_hideChatPanel, &MainMenuChatPanel::onChatClose, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &MainMenuChatPanel::reConnect, this);
}

void MainMenuChatPanel::openChat() {
  // Opens the guild tab if a guild message arrived since the last opening. The mark is cleared
  // only after this choice.
  modules().open(ModuleType::chat, hasNewGuildMessage_ ? ChatTab::guild : ChatTab::world);
  hasNewGuildMessage_ = false;
  show("chatBtn/pop_label", false);
}

void MainMenuChatPanel::onMessage(Ref<ChatItemInfo> line) {
  int channel = line->channel;
  // Only the first message of a batch starts the countdown. The notice needs no check, because a
  // notice is also stored as the line.
  bool isFirst = !waiting_.line && !waiting_.speaker;
  if (isFirst) ticks().callAfter(COLLECT_FRAMES, &MainMenuChatPanel::showWaiting, this);
  if (channel == ChannelType::SPEAKER) waiting_.speaker = line;
  else waiting_.line = line;
  if (channel == ChannelType::SYSTEM_NOTICE || channel == ChannelType::WORLD_NOTICE) waiting_.notice = line;
  // The mark on the chat button is only for guild messages of a player in a guild, and only while
  // the chat is closed.
  if (!enabled() || channel != ChannelType::CLUB || selfInfo().uniteId <= 0) return;
  hasNewGuildMessage_ = true;
  show("chatBtn/pop_label", true);
}

void MainMenuChatPanel::showWaiting() {
  // Empties waiting_ before anything is shown, so the next message starts a new batch.
  auto [line, speaker, notice] = std::exchange(waiting_, {});
  if (line) showLine(*line);
  if (speaker) showSpeaker(*speaker);
  if (notice) showNotice(*notice);
}

void MainMenuChatPanel::showLine(const ChatItemInfo& line) {
  auto& area = at<Layout>("chatList/lineArea");
  // Must be set before the visibility is updated, otherwise the new line would be judged by the
  // age of the previous one.
  lastChatMs_ = serverMs();
  ticks().addTick(&MainMenuChatPanel::updateLineVisibility, this);
  updateLineVisibility();
  // An area 400 wide gives a line width of 400 / 0.8 = 500, which the scale brings back to 400.
  auto label = chatLabel(line, area.size().w / CHAT_SCALE, CHAT_FONT_SIZE);
  label->scale(CHAT_SCALE);
  area.add(*label);
  if (lineLabel_) lineLabel_->dispose();
  lineLabel_ = label;
  auto& board = at<Widget>("chatBoard");
  // The board fits the text but grows no further than the area, plus a margin above and below. A
  // label 50 high in an area 60 high at y = 5 gives 40 + 10 = 50.
  board.size(board.size().w, std::min(label->size().h * CHAT_SCALE, area.size().h) + 2 * area.y());
}

void MainMenuChatPanel::updateLineVisibility() {
  bool isRecent = serverMs() - lastChatMs_ <= FADEOUT_TIME;
  // An offer hides the line only for as long as it is there: the tick goes on, and a line that is
  // still recent returns.
  show("chatList", isRecent && !layers().hasOffer());  // an offer would cover most of the list
  if (!isRecent) ticks().removeTick(&MainMenuChatPanel::updateLineVisibility, this);
}

void MainMenuChatPanel::showSpeaker(const ChatItemInfo& line) {
  if (speakerLabel_) speakerLabel_->dispose();
  auto& panel = at<Layout>("speakerPanel");
  // In unscaled units as well: a panel 480 wide leaves 480 / 0.8 - 50 = 550 for the text.
  Size window{panel.size().w / CHAT_SCALE - 50, 25};
  auto strip = make<ScrollLabel>(*chatLabel(line, MAX_LINE_WIDTH, CHAT_FONT_SIZE), window, *this, [this] { show("speakerPanel", false); });
  strip->scale(CHAT_SCALE);
  strip->position(34, 4);
  panel.add(*strip);
  panel.enabled(true);
  speakerLabel_ = strip;
}

void MainMenuChatPanel::showNotice(const ChatItemInfo& line) {
  // There is one notice at a time; a new one replaces the old even in the middle of its scrolling.
  removeNotice();
  auto band = make<ImageView>();
  band->frame("bar/ui_bar15.png");
  band->slice({186, 8, 130, 1});
  band->anchor(0, 0);
  band->size(NOTICE_SIZE.w, NOTICE_SIZE.h);
  auto words = make<ScrollLabel>(*chatLabel(line, MAX_LINE_WIDTH, CHAT_FONT_SIZE), NOTICE_TEXT_SIZE, *this, [this] { removeNotice(); });
  words->position((NOTICE_SIZE.w - NOTICE_TEXT_SIZE.w) / 2, (NOTICE_SIZE.h - NOTICE_TEXT_SIZE.h) / 2);
  band->add(*words);
  // Stored before the position is updated, because updateNoticePosition takes an empty notice_ as
  // the end of the notice.
  notice_ = band;
  updateNoticePosition();
  touches().onWindowChange(*band);  // ignores touches on the notice for a moment, because they were not meant for its links
  ticks().addTick(&MainMenuChatPanel::updateNoticePosition, this);
}

void MainMenuChatPanel::updateNoticePosition() {
  // This is where the tick ends after removeNotice, which therefore only has to empty notice_.
  if (!notice_) return ticks().removeTick(&MainMenuChatPanel::updateNoticePosition, this);
  bool hasRoom = layers().lowerRow.makeRoomFor(*notice_, LowerRow::News, {(app().windowSize().w - NOTICE_SIZE.w) / 2, NOTICE_Y});
  // The reference in notice_ keeps the detached band alive.
  if (!hasRoom) notice_->detach();  // the notice continues when there is room again
  else if (!notice_->parent()) layers().tipContainer->add(*notice_, LowerRow::ABOVE_POP_UPS_Z);
}

void MainMenuChatPanel::removeNotice() {
  auto notice = std::exchange(notice_, {});
  if (notice) notice->dispose();
}

void MainMenuChatPanel::onChatClose() {
  enabled(true);
  updateLineVisibility();
}

void MainMenuChatPanel::reConnect() {
  // The countdown is dropped together with the messages. If only waiting_ were emptied, the next
  // message would start a second countdown beside the first.
  ticks().removeTick(&MainMenuChatPanel::showWaiting, this);
  waiting_ = {};
  // Makes the last line count as old, so the visibility tick does not show it again and stops.
  lastChatMs_ = 0;
  removeNotice();
  if (speakerLabel_) speakerLabel_->dispose();
  hasNewGuildMessage_ = false;
  for (const char* part : {"chatList", "speakerPanel", "chatBtn/pop_label"}) show(part, false);
}
