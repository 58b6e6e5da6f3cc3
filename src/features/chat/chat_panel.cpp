/*
 * Shows the public channels in one log and sends what the player types. Choosing a tab copies the
 * channel's stored lines into olderLines_, while lines that arrive later wait in newLines_;
 * drawNextLine empties both, one line per call. Sending goes through the word filter and
 * sendCondition, then to the server and into the model. The sending code never writes to the log
 * itself, so the player's own lines take the same path as those of others.
 */
#include "features/chat/chat_panel.h"

#include "core/events/chat.h"
#include "core/events/global.h"
#include "core/events/scene.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/people/team_data.h"
#include "data/model/people/word_filters_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/people/channel_type.h"
#include "engine/base/find.h"
#include "engine/scene/edit_box.h"
#include "features/chat/keyboard.h"
#include "protocol/chat.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/tab_group.h"

namespace {
constexpr int MAX_CHARACTERS = 30;
constexpr int FRAMES_PER_LINE = 5;
constexpr size_t MAX_QUEUED_LINES = 30;  // the model keeps no more than that for a tab

// The position in the table is the tab number, counted from 1, so a channel that isn't offered
// keeps its entry and is disabled instead. send() relies on the world channel being tab 1.
constexpr struct ChannelTab {
  int channel;
  const char* labelKey;
  bool isOffered = true;
} CHAT_TABS[] = {{ChannelType::WORLD, "ChatPanelII.text1"},   {ChannelType::WORLD, "ChatPanelII.text2", false},
                 {ChannelType::CLUB, "ChatPanelII.text3"},    {ChannelType::TEAM, "ChatPanelII.text4", false},
                 {ChannelType::SPEAKER, "ChatPanelII.text5"}, {ChannelType::SYSTEM, "ChatPanelII.text6"}};

struct SendFlag {
  const char *picture, *wordKey;
};
SendFlag channelFlag(int channel) {
  switch (channel) {
    case ChannelType::CLUB: return {"flag/ui_label_club.png", "ChatPanelII.text3"};
    case ChannelType::TEAM: return {"flag/ui_label_team.png", "ChatPanelII.text4"};
    case ChannelType::SPEAKER: return {"flag/ui_label_speaker.png", "ChatPanelII.text5"};
  }
  // Also covers the system channel, which fits send(): a line typed there goes to the world
  // channel.
  return {"flag/ui_label_world.png", "ChatPanelII.text1"};
}

bool hasSpeaker() { return models::goodsInfoList->getGoodsCount(CategoryType::speakerId) > 0 || selfInfo().vipInfo.speakerCount > 0; }
}  // namespace

ChatPanelII::ChatPanelII(int tab)
    : PopUp("ChatPanelII"), log_(at<ListView>("scrollView"), ChatLog::FromBottom), tabs_(put<TabGroup>("tabs", TabGroup::Column)) {
  set("sendBtn", texts("ChatPanelII.text15"));
  set("btnLabel_Copy0", texts("ChatPanelII.text14"));
  set("input", models::chatItemList->drafts[selfInfo().userId]);

  std::vector<std::string> labels;
  for (auto& each : CHAT_TABS) labels.push_back(texts(each.labelKey));
  tabs_.name("tabGroup");
  // A number outside the table, such as 0, opens the first tab.
  int firstTab = findNth(CHAT_TABS, tab) ? tab : 1;
  tabs_.setData(labels, [this](int tabNumber) { showType(CHAT_TABS[tabNumber - 1].channel); }, firstTab);
  for (auto [number, each] : numbered(CHAT_TABS)) tabs_.setTabEnable(number, each.isOffered);

  onTap("closeBtn", [this] { close(); });
  onTap("lockBtn", [this] { toggleLock(); });
  onTap("faceBtn", [this] { faceView_.open(at<EditBox>("input"), MAX_CHARACTERS); });
  onTap("sendBtn", [this] { send(); });
  at<EditBox>("input").onReturn([this] { send(); });
  app().runAfterStep(*this, [this] { keepTyping(at<EditBox>("input")); });
  models::chatItemList->addEventListener(GlobalEventType::chat_appendItem, &ChatPanelII::appendChatItem, this);
  bus().addEventListener(GlobalEventType::global_closeChatPanel, &ChatPanelII::close, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &ChatPanelII::close, this);
}

void ChatPanelII::dispose() {
  // The draft for the public channels is stored under the hero's own id; FriendPanel uses the same
  // map with the ids of friends. The text has to be read before the base class disposes of the
  // window, and only on the first call.
  if (!isDisposed()) models::chatItemList->drafts[selfInfo().userId] = at<EditBox>("input").text();
  PopUp::dispose();
}

void ChatPanelII::close() {
  dispose();
  bus().dispatch(GlobalEventType::scene_hideChatPanel);
}

void ChatPanelII::showType(int channel) {
  if (channel == currentChannel_) return;
  currentChannel_ = channel;
  log_.clear();
  // Lines still waiting here belong to the former tab and would otherwise be drawn in the new one.
  newLines_.clear();
  olderLines_ = models::chatItemList->getChatItemList(channel);
  ticks().callEvery(FRAMES_PER_LINE, &ChatPanelII::drawNextLine, this);
  showFrame("typeLabel", channelFlag(channel).picture);
  set("typeWord", texts(channelFlag(channel).wordKey));
}

void ChatPanelII::appendChatItem(Ref<ChatItemInfo> line) {
  if (!ChannelType::isInFilter(currentChannel_, line->channel)) return;
  newLines_.push_back(line);
  // Drops the line that has waited longest, so a busy channel can't make the log fall further and
  // further behind.
  if (newLines_.size() > MAX_QUEUED_LINES) newLines_.pop_front();
}

// The stored lines are drawn from the newest back to the oldest: A, B, C appear as C, then B above
// it, then A. New lines wait until that is done, and then go below in the order they came.
void ChatPanelII::drawNextLine() {
  if (!olderLines_.empty()) {
    log_.prepend(*olderLines_.back());
    olderLines_.pop_back();
  } else if (!newLines_.empty()) {
    log_.append(*newLines_.front());
    newLines_.pop_front();
  }
}

// The lock belongs to the log and not to a channel, so it stays on when the tab changes.
void ChatPanelII::toggleLock() {
  log_.isLocked = !log_.isLocked;
  showFrame("lockBtn", log_.isLocked ? "flag/ui_chat_lock.png" : "flag/ui_chat_nolock.png");
}

// Nobody can write to the system channel: such lines go to the world channel.
void ChatPanelII::send() {
  std::string text = models::wordFiltersInfo->filtChat(at<EditBox>("input").text());
  if (text.empty()) return notice().showTip(texts("ChatPanelII.text7"));
  // Has to come before the check, because currentChannel_ is read again below and should by then
  // be the world channel, set by showType.
  if (currentChannel_ == ChannelType::SYSTEM) tabs_.setIndex(1);
  if (!sendCondition(currentChannel_, text)) return;
  auto& self = selfInfo();
  bool isReadByOthers = ChatRequest::isReadByOthers(self.level, self.vipLevel);
  // If others wouldn't read the line, it isn't sent; the player still sees it in the log, together
  // with a tip that says so.
  if (isReadByOthers) CommonMessageAdder::chatSend(currentChannel_, text, self.nick, self.userId);
  showOwnLine(currentChannel_, text);
  if (!isReadByOthers) notice().showTip(texts("ChatPanelII.unheard"));
}

// Returns true if the line can be sent at once. A refusal is added as a line of the channel, and
// the typed text stays in the input. Without a speaker the answer is false as well, but the dialog
// may still send the line through sendForGold, with the text as it was when the question was
// asked.
bool ChatPanelII::sendCondition(int channel, const std::string& text) {
  auto refuse = [=](std::string_view key) { models::chatItemList->appendChatItem(make<ChatItemInfo>(channel, texts(key))); };
  if (channel == ChannelType::CLUB && selfInfo().uniteId == 0) refuse("ChatPanelII.text11");
  else if (channel == ChannelType::TEAM && models::teamData->leaderId == 0) refuse("ChatPanelII.text12");
  else if (channel == ChannelType::SPEAKER && !hasSpeaker())
    Alert::ask(*this, {.text = texts("ChatPanelII.text13"), .noAlertKey = NoAlertUtils::CHATSPEAKER_UPDATE, .onOk = [this, text] {
                         sendForGold(text);
                       }});
  else return true;
  return false;
}

void ChatPanelII::sendForGold(const std::string& text) {
  // Checked only after the player has confirmed, so it uses the gold owned at that moment.
  if (!purse::has({PayType::GOLD, ChatRequest::SPEAKER_GOLD_PRICE})) return notice().showTip(texts(Word::notEnoughDiamonds));
  CommonMessageAdder::chatSend(ChannelType::SPEAKER, text, selfInfo().nick, selfInfo().userId, true);
  showOwnLine(ChannelType::SPEAKER, text);
}

void ChatPanelII::showOwnLine(int channel, const std::string& text) {
  models::chatItemList->appendOwnLine(channel, text, selfInfo().userId);
  set("input", "");
  keepTyping(at<EditBox>("input"));
}
