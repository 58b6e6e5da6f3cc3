#pragma once
// A line of the chat: its channel, sender and message. Links in messages by players can only show something or send the hero to a point.
#include "ui/kit/text/rich_label.h"

class BasePlayerInfo;
struct ChatItemInfo;

std::vector<RichPiece> chatLine(const ChatItemInfo& line);
Ref<RichLabel> chatLabel(const ChatItemInfo& line, float width, int fontSize = 18);
std::string playerText(const BasePlayerInfo& player);  // the name with its badges
std::string playerLink(const BasePlayerInfo& player);  // the name; a touch opens the player's menu
