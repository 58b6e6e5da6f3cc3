/*
 * Describes each kind of present as a constant table of layouts, text keys, events and message
 * types, so that the same panels can serve both kinds. A PresentKind covers giving a present and
 * contains a PresentRanking, which covers the ranking and its prizes. Panels take a PresentKind by
 * reference and read names and events from it instead of testing the kind. Such references stay
 * valid because the two tables are inline constants that live as long as the program.
 */
#pragma once
// Flowers and fireworks are given, received and ranked in the same way. This file holds everything in which they differ.
#include <optional>
#include <span>

#include "core/events/bonds.h"
#include "core/events/leaderboards.h"
#include "core/events/player.h"
#include "core/server_time.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/activities/event_gift_template.h"
#include "data/static/people/bond_templates.h"
#include "protocol/bonds.h"
#include "ui/kit/windows/no_alert_utils.h"

// What the ranking panel, its rows and the prize pop-up need to know about one kind. The string
// views do not own their text, so they must point to literals or other constants, not to temporary
// strings.
struct PresentRanking {
  // Sent with each ranking request. It also selects the prize list, the model's list of received
  // entries and the player's own total.
  CrossRank::Type type;
  // A pointer to a member, not a time: the ranking panel applies it to models::consumenGiftInfo,
  // so the table can be constant while the end time comes from the model.
  ServerTime ConsumenGiftState::* endTime;
  BusEvent<> showEvent;
  // These are listened for on different models: replyEvent on crossRechargeRankInfo,
  // totalChangedEvent on the player's own info. The latter must announce the same total that
  // PresentRankPanel::ownTotal() reads, or the panel would miss changes.
  EventType<> replyEvent, totalChangedEvent;
  // In order: the ranking panel, one ranked player in it, the prize pop-up, and one range of ranks
  // in that pop-up.
  std::string_view layout, rowLayout, giftLayout, tierLayout;
  std::string_view bannerFile, iconFile, helpKey;
  std::string_view sendButton, infoButton;  // names of child widgets; sendButton is in each row and beside the list
  // Captions of the ranking panel, placed by their position in PresentRankPanel::showCaptions().
  std::string_view ownValueKey, sendKey, valueKey;
  // Shown, in order, when the ranking has no entries, when a present is refused because the ranked
  // player is not a friend, and in each row of the prize pop-up.
  std::string_view emptyKey, noFriendKey, conditionKey;
};

// Designated initializers must follow the order of the members here. A member left out of a table
// becomes empty or zero without a compile error, so a new member has to be filled in for both
// kinds.
struct PresentKind {
  // A view only; the array behind it must outlive the table.
  std::span<const int> templateIds;
  ClientMessage<PresentRequest> requestType;
  // Carries the receiver's user ID, or nullopt to open the panel without a given receiver, as the
  // ranking panel does.
  BusEvent<std::optional<int64_t>> showSendEvent;
  // backgroundFile is also the background of the pop-up for a received present.
  std::string_view sendLayout, backgroundFile, noAlertKey;
  std::string_view askGoldKey, askBoundGoldKey, sentKey;
  // Romantic presents go to the player's spouse, unless the player chooses another receiver. During the event that ranks players by these
  // presents, the most expensive present has a lower price.
  bool isRomantic;
  // Held by value, so a PresentKind needs no separate lifetime for its ranking.
  PresentRanking ranking;
};

// The total for flowers is charm, so charmUpdate is the event that makes the open ranking panel
// request its data again.
inline constexpr PresentRanking FLOWER_RANKING{.type = CrossRank::flowers,
                                               .endTime = &ConsumenGiftState::flowerEndTime,
                                               .showEvent = GlobalEventType::scene_showFlowerRankPanel,
                                               .replyEvent = GlobalEventType::flowerRank_infoUpdate,
                                               .totalChangedEvent = GlobalEventType::playerInfo_charmUpdate,
                                               .layout = "flowerRankPanel",
                                               .rowLayout = "flowerRankItem",
                                               .giftLayout = "flowerRankGiftPanel",
                                               .tierLayout = "flowerRankGiftItem",
                                               .bannerFile = "outPic/flower_rank_titleBg.png",
                                               .iconFile = "outPic/flower_item_icon.png",
                                               .helpKey = "10026",
                                               .sendButton = "flowerImg",
                                               .infoButton = "flowerImg_Copy0",
                                               .ownValueKey = "FlowerRankPanel.text3",
                                               .sendKey = "FlowerRankPanel.text4",
                                               .valueKey = "FlowerRankPanel.text9",
                                               .emptyKey = "FlowerRankPanel.text1",
                                               .noFriendKey = "FlowerRankItemView.text1",
                                               .conditionKey = "FlowerRankGiftItemView.text1"};
// The total here is renqi instead of charm. The child widgets have names of their own too, so
// sendButton and infoButton must match the firework layouts.
inline constexpr PresentRanking FIREWORK_RANKING{.type = CrossRank::fireworks,
                                                 .endTime = &ConsumenGiftState::yanhuaRankEndTime,
                                                 .showEvent = GlobalEventType::scene_showYanhuaRankPanel,
                                                 .replyEvent = GlobalEventType::yanhuaRank_infoUpdate,
                                                 .totalChangedEvent = GlobalEventType::playerInfo_renqiUpdate,
                                                 .layout = "yanhuaRankPanel",
                                                 .rowLayout = "yanhuaRankItem",
                                                 .giftLayout = "yanhuaRankGiftPanel",
                                                 .tierLayout = "yanhuaRankGiftItem",
                                                 .bannerFile = "outPic/yanhuaRankTitle.png",
                                                 .iconFile = "outPic/ui_yanhuaIcon.png",
                                                 .helpKey = "10053",
                                                 .sendButton = "yanhuaImg",
                                                 .infoButton = "info_img",
                                                 .ownValueKey = "YanhuaRankPanel.text2",
                                                 .sendKey = "YanhuaRankPanel.text3",
                                                 .valueKey = "YanhuaRankPanel.text4",
                                                 .emptyKey = "YanhuaRankPanel.text1",
                                                 .noFriendKey = "YanhuaRankItemView.text1",
                                                 .conditionKey = "YanhuaRankGiftItemView.text1"};

// The receiving side is not in this table: Presents pairs it with its own event and with
// RECEIVE_FLOWER.
inline constexpr PresentKind FLOWER_PRESENTS{.templateIds = PresentGoods::FLOWERS,
                                             .requestType = MessageType::SEND_FLOWER,
                                             .showSendEvent = GlobalEventType::scene_showSendFlowerPanel,
                                             .sendLayout = "MarrySendFlowerPanel",
                                             .backgroundFile = "outPic/flowerBg.png",
                                             .noAlertKey = NoAlertUtils::SEND_FLOWER,
                                             .askGoldKey = "SendFlowerPanel.text3",
                                             .askBoundGoldKey = "SendFlowerPanel.text4",
                                             .sentKey = "SendFlowerPanel.text2",
                                             .isRomantic = true,
                                             .ranking = FLOWER_RANKING};
// For fireworks, SEND_YANHUA names both the request here and the message by which Presents learns
// of a received present.
inline constexpr PresentKind FIREWORK_PRESENTS{.templateIds = PresentGoods::FIREWORKS,
                                               .requestType = MessageType::SEND_YANHUA,
                                               .showSendEvent = GlobalEventType::scene_showSendYanhuaPanel,
                                               .sendLayout = "yanhuaSendPanel",
                                               .backgroundFile = "outPic/yanhuaSendBg.png",
                                               .noAlertKey = NoAlertUtils::SEND_YANHUA,
                                               .askGoldKey = "SendYanhuaPanel.text2",
                                               .askBoundGoldKey = "SendYanhuaPanel.text3",
                                               .sentKey = "SendYanhuaPanel.text1",
                                               .isRomantic = false,
                                               .ranking = FIREWORK_RANKING};
