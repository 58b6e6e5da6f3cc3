#pragma once
// Flowers and fireworks are given, received and ranked in the same way. This file holds everything in which they differ.
#include <optional>
#include <span>

#include "core/events/player.h"
#include "core/events/rank.h"
#include "core/events/social.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/activities/event_gift_template.h"
#include "data/static/people/bond_templates.h"
#include "protocol/bonds.h"
#include "ui/kit/windows/no_alert_utils.h"

struct PresentRanking {
  int type;
  int ConsumenGiftState::* ends;
  EventType<> show, replied, totalChanged;
  std::string_view layout, rowLayout, giftLayout, tierLayout;
  std::string_view banner, icon, help;
  std::string_view sendButton, infoButton;  // names of child widgets; sendButton is in each row and beside the list
  std::string_view ownValueKey, sendKey, valueKey;
  std::string_view emptyKey, noFriendKey, conditionKey;
};

struct PresentKind {
  std::span<const int> goods;
  int request;
  EventType<std::optional<int64_t>> showSend;
  std::string_view sendLayout, background, noAlertKey;
  std::string_view askGoldKey, askBoundGoldKey, sentKey;
  // Romantic presents go to the player's spouse, unless the player chooses another receiver. During the event that ranks players by these
  // presents, the most expensive present has a lower price.
  bool romantic;
  PresentRanking rank;
};

inline constexpr PresentRanking FLOWER_RANKING{.type = CrossRechargeGiftTemplateInfo::flowers,
                                               .ends = &ConsumenGiftState::flowerEndTime,
                                               .show = GlobalEventType::scene_showFlowerRankPanel,
                                               .replied = GlobalEventType::flowerRank_infoUpdate,
                                               .totalChanged = GlobalEventType::playerInfo_charmUpdate,
                                               .layout = "flowerRankPanel",
                                               .rowLayout = "flowerRankItem",
                                               .giftLayout = "flowerRankGiftPanel",
                                               .tierLayout = "flowerRankGiftItem",
                                               .banner = "outPic/flower_rank_titleBg.png",
                                               .icon = "outPic/flower_item_icon.png",
                                               .help = "10026",
                                               .sendButton = "flowerImg",
                                               .infoButton = "flowerImg_Copy0",
                                               .ownValueKey = "FlowerRankPanel.text3",
                                               .sendKey = "FlowerRankPanel.text4",
                                               .valueKey = "FlowerRankPanel.text9",
                                               .emptyKey = "FlowerRankPanel.text1",
                                               .noFriendKey = "FlowerRankItemView.text1",
                                               .conditionKey = "FlowerRankGiftItemView.text1"};
inline constexpr PresentRanking FIREWORK_RANKING{.type = CrossRechargeGiftTemplateInfo::fireworks,
                                                 .ends = &ConsumenGiftState::yanhuaRankEndTime,
                                                 .show = GlobalEventType::scene_showYanhuaRankPanel,
                                                 .replied = GlobalEventType::yanhuaRank_infoUpdate,
                                                 .totalChanged = GlobalEventType::playerInfo_renqiUpdate,
                                                 .layout = "yanhuaRankPanel",
                                                 .rowLayout = "yanhuaRankItem",
                                                 .giftLayout = "yanhuaRankGiftPanel",
                                                 .tierLayout = "yanhuaRankGiftItem",
                                                 .banner = "outPic/yanhuaRankTitle.png",
                                                 .icon = "outPic/ui_yanhuaIcon.png",
                                                 .help = "10053",
                                                 .sendButton = "yanhuaImg",
                                                 .infoButton = "info_img",
                                                 .ownValueKey = "YanhuaRankPanel.text2",
                                                 .sendKey = "YanhuaRankPanel.text3",
                                                 .valueKey = "YanhuaRankPanel.text4",
                                                 .emptyKey = "YanhuaRankPanel.text1",
                                                 .noFriendKey = "YanhuaRankItemView.text1",
                                                 .conditionKey = "YanhuaRankGiftItemView.text1"};

inline constexpr PresentKind FLOWER_PRESENTS{.goods = PresentGoods::FLOWERS,
                                             .request = MessageType::SEND_FLOWER,
                                             .showSend = GlobalEventType::scene_showSendFlowerPanel,
                                             .sendLayout = "MarrySendFlowerPanel",
                                             .background = "outPic/flowerBg.png",
                                             .noAlertKey = NoAlertUtils::SEND_FLOWER,
                                             .askGoldKey = "SendFlowerPanel.text3",
                                             .askBoundGoldKey = "SendFlowerPanel.text4",
                                             .sentKey = "SendFlowerPanel.text2",
                                             .romantic = true,
                                             .rank = FLOWER_RANKING};
inline constexpr PresentKind FIREWORK_PRESENTS{.goods = PresentGoods::FIREWORKS,
                                               .request = MessageType::SEND_YANHUA,
                                               .showSend = GlobalEventType::scene_showSendYanhuaPanel,
                                               .sendLayout = "yanhuaSendPanel",
                                               .background = "outPic/yanhuaSendBg.png",
                                               .noAlertKey = NoAlertUtils::SEND_YANHUA,
                                               .askGoldKey = "SendYanhuaPanel.text2",
                                               .askBoundGoldKey = "SendYanhuaPanel.text3",
                                               .sentKey = "SendYanhuaPanel.text1",
                                               .romantic = false,
                                               .rank = FIREWORK_RANKING};
