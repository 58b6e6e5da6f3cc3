/*
 * Sorts chat lines into the histories of tabs and private partners and tracks which are unread.
 * The lists share the line objects, so a line marked as read is read everywhere. Unread totals are
 * counted from the private lists on request, so a line pushed out by newer ones no longer counts.
 */
#include "data/model/people/chat_item_list.h"

#include <algorithm>

#include "core/events/chat.h"
#include "core/events/icons.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/friend_list.h"
#include "data/model/system_date_info.h"
#include "data/static/people/channel_type.h"
#include "engine/base/find.h"

// Without a clear function, BaseModel::clearAll() passes over this model; the history goes only
// when clear() is called.
Model<ChatItemList> models::chatItemList{Lifetime::allRoles};

constexpr size_t CHANNEL_MAX = 30;
// Lets the getters return a reference for an unknown key without adding an empty list to the map.
static const ChatItemList::Lines NO_LINES;

static void addLine(ChatItemList::Lines& lines, const Ref<ChatItemInfo>& line) {
  lines.push_back(line);
  if (lines.size() > CHANNEL_MAX) lines.pop_front();
}

ChatItemInfo::ChatItemInfo(int toChannel, std::string text) : channel(toChannel), message(std::move(text)) {}
ChatItemInfo::~ChatItemInfo() = default;

void ChatItemInfo::stamp() {
  auto& clock = *models::systemDateInfo;
  time = clock.secondsToDateString(clock.getZeroPassTime() + 1);
}

void ChatItemInfo::setUnread(bool unread) {
  if (unread_ == unread) return;
  unread_ = unread;
  bus().dispatch(GlobalEventType::quickIcon_chat);
}

// One line can enter several tabs. It is marked as unread before the event, so listeners already
// count it.
void ChatItemList::appendChatItem(Ref<ChatItemInfo> line) {
  for (int tab : ChannelType::CHANNELLIST)
    if (ChannelType::isInFilter(tab, line->channel)) addLine(channelList_[tab], line);
  if (line->channel == ChannelType::PRIVATE) {
    bool isReceived = line->toUserId == selfInfo().userId;
    // The key is the other person in both directions: between player 7 and partner 9, sent and
    // received lines both go to list 9. A received line without a speaker goes to 0.
    int64_t partnerId = line->toUserId;
    if (isReceived) partnerId = line->playerInfo ? line->playerInfo->userId : 0;
    addLine(privateChatList_[partnerId], line);
    if (isReceived) line->setUnread(true);
  }
  dispatch(GlobalEventType::chat_appendItem, line);
}

void ChatItemList::appendOwnLine(int channel, const std::string& text, int64_t toUserId) {
  auto& self = selfInfo();
  auto line = make<ChatItemInfo>(channel, text);
  // A separate copy of the player's data, so old lines keep the name and VIP level of their time.
  line->playerInfo = make<BasePlayerInfo>();
  auto& speaker = *line->playerInfo;
  speaker.serverId = self.serverId;
  speaker.vipLevel = self.vipLevel;
  speaker.gm = self.gm;
  speaker.nick = self.nick;
  speaker.userId = self.userId;
  speaker.sex = self.sex;
  line->currentServerId = self.combinedServerId;
  line->toUserId = toUserId;
  line->uniteJobId = self.uniteJob;
  line->stamp();
  appendChatItem(line);
}

void ChatItemList::appendSystemItem(const std::string& text) {
  notice().showTip(text);
  // Goes straight to the system tab, without the chat_appendItem event.
  addLine(channelList_[ChannelType::SYSTEM], make<ChatItemInfo>(ChannelType::SYSTEM, text));
}

void ChatItemList::appendGain(const std::string& text) {
  notice().showGain(text);
  addLine(channelList_[ChannelType::SYSTEM], make<ChatItemInfo>(ChannelType::SYSTEM, text));
}

void ChatItemList::appendGain(int64_t gain, std::string_view unitKey, std::string_view colour) {
  appendGain(texts(Word::gained).append(colour) + std::to_string(gain) + texts(unitKey) + "[-]");
}

const ChatItemList::Lines& ChatItemList::getChatItemList(int channel) const {
  auto* lines = findIn(channelList_, channel);
  return lines ? *lines : NO_LINES;
}

const ChatItemList::Lines& ChatItemList::getPrivateList(int64_t userId) const {
  auto* lines = findIn(privateChatList_, userId);
  return lines ? *lines : NO_LINES;
}

void ChatItemList::markRead(int64_t userId) {
  for (auto& line : getPrivateList(userId)) line->setUnread(false);
}

void ChatItemList::markStrangersRead() {
  for (auto& [userId, lines] : privateChatList_)
    if (!models::friendList->isFriend(userId)) markRead(userId);
}

int ChatItemList::getUnreadCount(int64_t userId) const {
  return static_cast<int>(std::ranges::count_if(getPrivateList(userId), [](auto& line) { return line->getUnread(); }));
}

int ChatItemList::getTotalUnreadCount() const {
  int count = 0;
  for (auto& [userId, lines] : privateChatList_) count += getUnreadCount(userId);
  return count;
}

// The first friend in order of id wins at once. Otherwise the stranger with the highest id is
// returned: 9 if 5 and 9 have unread lines, but 12 if 12 is a friend with one.
int64_t ChatItemList::getAUnreadPlayerId() const {
  int64_t stranger = 0;
  for (auto& [userId, lines] : privateChatList_) {
    if (getUnreadCount(userId) == 0) continue;
    if (models::friendList->isFriend(userId)) return userId;
    stranger = userId;
  }
  return stranger;
}

void ChatItemList::clear() {
  drafts.clear();
  channelList_.clear();
  privateChatList_.clear();
}
