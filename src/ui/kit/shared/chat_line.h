#pragma once
// A line of the chat, for a RichLabel: where it was said, by whom, and what. In what a player wrote, only harmless links work.
//
//   label.setPieces(chatLine(*line));
#include "ui/kit/text/rich_text.h"

class BasePlayerInfo;
struct ChatItemInfo;

std::vector<RichPiece> chatLine(const ChatItemInfo& line);
std::string playerText(const BasePlayerInfo& player);  // with the badges before the name
std::string playerLink(const BasePlayerInfo& player);  // the name; a touch opens the player's menu
