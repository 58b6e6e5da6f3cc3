#pragma once
// Every icon of the main menu: its look, when it is there, its red dot and what it opens.
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "data/model/red_dots.h"
#include "hud/icons/menu_icons.h"

struct MenuIcon {
  enum Glow { Never, UntilTapped, Always, WithDot, FromTwo };  // the last: its first dot counts two or more

  std::string name;  // what a tutorial asks for
  std::string picture;
  std::string caption;  // a key of the texts
  int level = 0;        // of the player, from which it is there
  std::function<void()> open;
  Dots dots;
  Glow glow = Never;
  std::function<IconState()> state;                // none: the level alone decides
  std::string claimCaption = "common.btnlabel36";  // on it while something can be claimed
  bool tapped = false;                             // since it last appeared
};
using MenuIconList = std::vector<std::shared_ptr<MenuIcon>>;

MenuIconList mainColumnIcons(std::function<void()> toggleMenu);
MenuIconList menuRowIcons();
MenuIconList topRowIcons();
MenuIconList secondRowIcons();

MenuIconList onShow(const MenuIconList& icons);  // those that the player has now
Dots dotsInMenu(const MenuIconList& menu);       // the menu button's. Of the guild's bosses the task tracker tells
