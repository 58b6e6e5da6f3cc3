/*
 * Turns a chat item into rich text and a label. chatLine builds the head (channel, playerText,
 * colon) as markup, parses it apart from the message and joins the two lists of pieces; chatLabel
 * lays them out. The separate parses matter: links in the head always work, while those in a
 * message with a sender are held to Links::FromPlayers.
 */
#include "ui/kit/text/chat_line.h"

#include <iterator>

#include "core/markup.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/static/goods/color_type.h"
#include "data/static/people/channel_type.h"
#include "engine/base/text.h"

namespace {
constexpr int MIN_BADGE_LEVEL = 2;
}

std::string playerLink(const BasePlayerInfo& player) {
  std::string nick = escapeMarkup(player.nick);
  // The hero's own name gets a colour but no link, so touching it opens no menu.
  if (isSelf(player.userId)) return "[0xFFF45C]" + nick + "[-]";
  return formatText("{7$20011$0$%s$%s$%s$%s$%s}", nick, player.userId, player.serverId, player.vipLevel, player.career);
}

std::string playerText(const BasePlayerInfo& player) {
  std::string badge;
  // A GM flag wins over the VIP badge: 1 gives icon 902, any other value except 0 gives 903.
  if (player.gm) badge = player.gm == 1 ? "{9$902$0$ $0$0$0$0}" : "{9$903$0$ $0$0$0$0}";
  else if (player.vipLevel >= MIN_BADGE_LEVEL) badge = formatText("{9$901$0$ $%s$0$0$0}", player.vipLevel);
  return badge + playerLink(player);
}

std::vector<RichPiece> chatLine(const ChatItemInfo& line) {
  std::string head;
  bool secret = line.channel == ChannelType::PRIVATE;
  if (auto channel = ChannelType::getChannelName(line.channel); !secret && !channel.empty())
    head = std::string(ChannelType::getChannelColor(line.channel)) + channel + "[-]";
  if (line.playerInfo) head += playerText(*line.playerInfo) + ":";
  // In a private line the time takes the place of the channel, and the message starts on a new
  // line.
  if (secret) head += line.time + "\n";
  bool notice = line.channel == ChannelType::SYSTEM_NOTICE;
  auto pieces = parseRichText(head);
  auto message = parseRichText(notice ? formatText("[%s]", ColorType::ITEMCOLOR7_STR) + line.message : line.message,
                               line.playerInfo ? Links::FromPlayers : Links::All);
  pieces.insert(pieces.end(), std::make_move_iterator(message.begin()), std::make_move_iterator(message.end()));
  return pieces;
}

// Continued lines are indented, so that a player cannot write a line that looks like a system message.
Ref<RichLabel> chatLabel(const ChatItemInfo& line, float width, int fontSize) {
  constexpr float INDENT = 36;
  auto label = make<RichLabel>(width, ColorType::CHAT_COLOR, fontSize);
  label->setPieces(chatLine(line), INDENT);
  return label;
}
