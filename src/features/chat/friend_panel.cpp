/*
 * Shows the friend list beside the private conversation with the selected friend. setSelected is
 * the one place that changes selectedId_, where 0 means nobody; it swaps the draft, the log and
 * the row marks together. Incoming lines reach appendChatItem, which draws those of the open
 * conversation and may announce others with a tip. The unread counts in the model drive the order
 * of the rows, and reading a conversation resets its count.
 */
#include "features/chat/friend_panel.h"

#include <algorithm>

#include "core/events/chat.h"
#include "core/events/friends.h"
#include "core/markup.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/people/friend_list.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/people/channel_type.h"
#include "engine/scene/edit_box.h"
#include "features/chat/friend_item_view.h"
#include "features/chat/keyboard.h"
#include "protocol/chat.h"
#include "ui/kit/text/captions.h"

namespace {
constexpr int MAX_PRIVATE_CHARACTERS = 50;
constexpr int MIN_PRIVATE_CHAT_LEVEL = 40;

// Friends with unread messages come first, then those who are online.
std::vector<int64_t> sortedFriendIds() {
  auto friends = models::friendList->getFriendList();
  // Pairs compare by unread count first: (2, offline) precedes (1, online), which precedes (0,
  // online). The sort is stable, so equal friends keep the order of the model.
  std::ranges::stable_sort(friends, std::greater{},
                           [](auto& each) { return std::pair(models::chatItemList->getUnreadCount(each->info->userId), each->online); });
  std::vector<int64_t> ids;
  for (auto& each : friends) ids.push_back(each->info->userId);
  return ids;
}
}  // namespace

FriendPanel::FriendPanel()
    : BasePanel("FriendPanel"),
      rows_(at<ListView>("itemListView"), [this](int64_t id) { return makeRow(id); }),
      log_(at<ListView>("chatScrollView"), ChatLog::FromTop) {
  setCaptions(*this, {{"titleLabel", "FriendPanel.text1"},
                      {"contentLabel", "FriendPanel.text2"},
                      {"contentLabel_Copy0", "FriendPanel.text3"},
                      {"contentLabel_Copy1", "FriendPanel.text4"},
                      {"sendBtn", "FriendPanel.text5"}});
  onTap("sendBtn", [this] { send(); });
  at<EditBox>("input").onReturn([this] { send(); });
  onTap("faceBtn", [this] { faceView_.open(at<EditBox>("input"), MAX_PRIVATE_CHARACTERS); });

  models::friendList->addEventListener(GlobalEventType::friend_addFriend, &FriendPanel::updateListView, this);
  models::friendList->addEventListener(GlobalEventType::friend_removeFriend, &FriendPanel::updateListView, this);
  models::chatItemList->addEventListener(GlobalEventType::chat_appendItem, &FriendPanel::appendChatItem, this);
  bus().addEventListener(GlobalEventType::friend_select, &FriendPanel::showFriend, this);
  updateListView();
  ticks().callAfter(1, &FriendPanel::selectFirst, this);
}

void FriendPanel::dispose() {
  if (!isDisposed()) storeDraft();
  BasePanel::dispose();
}

void FriendPanel::updateListView() {
  // If the selected friend was removed, the conversation is closed before the rows are rebuilt.
  if (!models::friendList->isFriend(selectedId_)) setSelected(0);
  rows_.show(sortedFriendIds());
  show("emptyPanel", rows_.ids().empty());
}

Ref<Widget> FriendPanel::makeRow(int64_t userId) {
  auto row = make<FriendItemView>(userId, [=, this] { selectFriend(userId); }, [=, this] { showGivePanel(userId); });
  // The selection may be older than the row, and setSelected marks only rows that exist.
  row->setSelected(userId == selectedId_);
  return row;
}

// Runs one frame after the page has opened, because the code that opens the page may select a friend right afterwards.
void FriendPanel::selectFirst() {
  if (selectedId_ == 0 && !rows_.ids().empty()) setSelected(rows_.ids().front());
}

void FriendPanel::selectFriend(int64_t userId) {
  // Tapping the selected friend again must not rebuild the log, and an id that is no friend is
  // ignored.
  if (userId != selectedId_ && models::friendList->isFriend(userId)) setSelected(userId);
}

// Selects a friend who was chosen elsewhere, and scrolls to the friend's row, which may be out of sight.
void FriendPanel::showFriend(int64_t userId) {
  constexpr size_t VISIBLE_FRIEND_COUNT = 5;
  selectFriend(userId);
  auto row = std::ranges::find(rows_.ids(), userId);
  if (row != rows_.ids().end()) rows_.scrollTo(row - rows_.ids().begin(), VISIBLE_FRIEND_COUNT);
}

void FriendPanel::setSelected(int64_t userId) {
  if (auto* row = rows_.find<FriendItemView>(selectedId_)) row->setSelected(false);
  // Has to run while selectedId_ is still the former friend; later, the text would be stored under
  // the new one.
  storeDraft();
  auto& draft = models::chatItemList->drafts[userId];
  // If nobody was selected and the new friend has no draft, the input keeps what the player has
  // already typed. In other cases it is replaced, even by an empty draft.
  if (selectedId_ != 0 || !draft.empty()) set("input", draft);
  selectedId_ = userId;
  log_.clear();
  if (selectedId_ == 0) return;
  if (auto* row = rows_.find<FriendItemView>(selectedId_)) row->setSelected(true);
  for (auto& line : models::chatItemList->getPrivateList(selectedId_)) log_.append(*line);
  markRead();
}

// Each friend has a draft of its own, so that a text meant for one friend is not sent to another.
void FriendPanel::storeDraft() {
  if (selectedId_ != 0) models::chatItemList->drafts[selectedId_] = at<EditBox>("input").text();
}

void FriendPanel::appendChatItem(Ref<ChatItemInfo> line) {
  auto& conversation = models::chatItemList->getPrivateList(selectedId_);
  // This event comes for lines of every channel. A line belongs to the open conversation if it is
  // the very object at the end of that list, so the model must store a line before it reports it.
  if (selectedId_ == 0 || conversation.empty() || conversation.back() != line) return announceIfHidden(*line);
  log_.append(*line);
  if (onScene()) markRead();  // while another tab hides the page, the message stays unread
}

// Announces a message if its sender's row is scrolled out of sight, because that row shows the bubble for unread messages.
void FriendPanel::announceIfHidden(const ChatItemInfo& line) {
  // A line that isn't unread gets sender 0, which the friend check below is there to stop.
  int64_t senderId = line.getUnread() ? line.playerInfo->userId : 0;
  // Only the first unread message of a friend is announced: a count of 1 passes, 2 or more stays
  // quiet.
  if (!onScene() || !models::friendList->isFriend(senderId) || models::chatItemList->getUnreadCount(senderId) > 1) return;
  // A row that hasn't been built counts as out of sight, and so does one whose centre lies outside
  // the list.
  auto* row = rows_.find<FriendItemView>(senderId);
  if (!row || !at<ListView>("itemListView").windowRect().contains(row->windowRect().centre()))
    notice().showTip(texts("FriendPanel.text11", escapeMarkup(line.playerInfo->nick)));
}

void FriendPanel::markRead() { models::chatItemList->markRead(selectedId_); }

void FriendPanel::send() {
  std::string text = at<EditBox>("input").text();
  // Comes before the checks, so the player can go on typing after a refusal too. The text is
  // cleared only once they have all passed.
  keepTyping(at<EditBox>("input"));
  auto partner = models::friendList->getPlayer(selectedId_);
  if (!partner) return notice().showTip(texts("FriendPanel.text7"));
  if (selfInfo().level < MIN_PRIVATE_CHAT_LEVEL) return notice().showTip(texts("FriendPanel.text8"));
  if (text.empty()) return notice().showTip(texts("FriendPanel.text9"));
  if (partner->online == 0) return notice().showTip(texts("FriendPanel.text10"));
  set("input", "");
  CommonMessageAdder::chatSend(ChannelType::PRIVATE, text, partner->info->nick, selectedId_);
  // Stores the line under the partner's id. Drawing it is left to appendChatItem.
  models::chatItemList->appendOwnLine(ChannelType::PRIVATE, text, selectedId_);
}

void FriendPanel::showGivePanel(int64_t userId) {
  if (selfInfo().level < NewModuleLevelConfig::giveGoldFriend) return notice().showTip(texts("FriendItemView.text1"));
  // The friend may be gone by the time the button is tapped; then nothing opens.
  if (auto entry = models::friendList->getPlayer(userId)) givePanel_.reopen(entry->info);
}
