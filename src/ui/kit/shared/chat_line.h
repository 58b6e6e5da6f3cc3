#pragma once
// A line of the chat: where it was said, by whom, and what. In what a player wrote, only harmless links work.
#include "ui/kit/text/rich_label.h"

class BasePlayerInfo;
struct ChatItemInfo;

std::vector<RichPiece> chatLine(const ChatItemInfo& line);
Ref<RichLabel> chatLabel(const ChatItemInfo& line, float width, int fontSize = 18);
std::string playerText(const BasePlayerInfo& player);  // with the badges before the name
std::string playerLink(const BasePlayerInfo& player);  // the name; a touch opens the player's menu
