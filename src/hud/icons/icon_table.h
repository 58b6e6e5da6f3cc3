#pragma once
// All icons of the main menu: appearance, conditions, red dots, and what a tap opens.
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/words.h"
#include "data/model/red_dots.h"
#include "hud/icons/menu_icons.h"

struct MenuIcon {
  enum Glow { Never, UntilTapped, Always, WithDot, FromTwo };  // FromTwo: when the count of the icon's first red dot is two or more

  std::string name;  // name by which the tutorial finds the icon
  std::string picture;
  std::string captionKey;
  int level = 0;  // level of the player from which the icon is shown
  std::function<void()> open;
  Dots dots;
  Glow glow = Never;
  std::function<IconState()> state;                    // if empty, only the level decides
  std::string_view claimCaptionKey = Word::claimable;  // while something can be claimed
  bool tapped = false;                                 // tapped since it last appeared
};
using MenuIconList = std::vector<std::shared_ptr<MenuIcon>>;

MenuIconList mainColumnIcons(std::function<void()> toggleMenu);
MenuIconList menuRowIcons();
MenuIconList topRowIcons();
MenuIconList secondRowIcons();

MenuIconList availableIcons(const MenuIconList& icons);
// The dots for the menu button. Those of the guild are left out, because the task tracker already lists the guild's bosses.
Dots menuButtonDots(const MenuIconList& menu);
