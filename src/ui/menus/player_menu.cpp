/*
 * Keeps the actions that features register by type and builds a menu from those that apply to the
 * tapped player. show() filters the registered actions in a fixed order, replaces a menu that is
 * still open, keeps the new one inside the window and hands it to uiClickContainer. A tap on an
 * icon disposes the menu and then runs the action, which is looked up by its type at that moment.
 */
#include "ui/menus/player_menu.h"

#include <algorithm>
#include <vector>

#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/sounds.h"
#include "core/texts.h"
#include "data/model/hero/player_info.h"
#include "data/static/people/menu_type.h"
#include "engine/app/app.h"
#include "engine/base/divide.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/tip_board.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/tips/tip.h"

namespace {

constexpr float WIDTH = 200, ICON_DISTANCE = 80, FIRST_ICON_X = 60;

// Sets the order of the icons and also limits them: a type that is missing here is not shown, even
// if it has been added.
constexpr int ACTION_ORDER[] = {MenuType::sendMessage,  MenuType::showPlayerInfo,   MenuType::friendHome, MenuType::addFriend,
                                MenuType::compareFight, MenuType::teamChangeLeader, MenuType::teamKick,   MenuType::deleteFriend};

// Two icons per row, each with its caption.
class PlayerMenu : public Tip {
 public:
  PlayerMenu(const std::string& name, const std::vector<int>& types, const std::function<void(int type)>& onChoice) {
    auto rows = static_cast<float>(divideUp(types.size(), 2));
    // One extra row makes room for the name: 5 actions need 3 rows, so the height is (3 + 1) * 80
    // = 320.
    size(WIDTH, (rows + 1) * ICON_DISTANCE);
    add(*make<TipBoard>(size().w, size().h));
    auto nameLabel = make<Label>();
    nameLabel->name("nameLabel");
    nameLabel->fontSize(18);
    nameLabel->text(name);
    nameLabel->tint(palette::brightGold);
    nameLabel->position(WIDTH / 2, size().h - 22);
    add(*nameLabel);
    for (size_t i = 0; i < types.size(); ++i) {
      auto item = make<Button>();
      item->name("operation" + std::to_string(types[i]));
      item->frame(MenuType::getIcon(types[i]));
      // Fills the rows from the top, with y growing upwards: of 3 rows, the first is at y = 240,
      // and the icon with i = 3 is at x = 140, y = 160.
      item->position(FIRST_ICON_X + ICON_DISTANCE * static_cast<float>(i % 2), ICON_DISTANCE * (rows - static_cast<float>(i / 2)));
      item->onTap([this, type = types[i], onChoice] {
        sounds::playSound(sounds::BTN);
        dispose();
        onChoice(type);
      });
      auto caption = make<RimLabel>();
      caption->name("btnLabel");
      caption->fontSize(16);
      caption->y(-30);
      caption->tint(palette::ivory);
      caption->text(texts("MenuType.text" + std::to_string(types[i])));
      item->add(*caption);
      add(*item);
    }
  }
};

}  // namespace

PlayerMenuOffers& playerMenu() {
  static PlayerMenuOffers offers;
  return offers;
}

// Adding the same type again replaces the earlier action.
void PlayerMenuOffers::add(int type, Condition isOffered, Run run) { offers_[type] = {std::move(isOffered), std::move(run)}; }

void PlayerMenuOffers::show(const Ref<BasePlayerInfo>& player, Point window, int origin) {
  // Returns before the old menu is disposed, so a refused player leaves an open menu as it is.
  if (!contains(globalData.serverList, player->serverId)) return notice().showTip(texts("MenuManager.text7"));
  std::vector<int> types;
  for (int type : ACTION_ORDER) {
    auto* offer = findIn(offers_, type);
    if (offer && offer->isOffered(*player, origin)) types.push_back(type);
  }
  if (menu_) menu_->dispose();
  auto menu = make<PlayerMenu>(player->nick, types, [this, player](int type) { offers_[type].run(player); });
  menu_ = *menu;
  auto [width, height] = app().windowSize();
  // Moves the menu back inside near the right and upper edges: in a window 1280 wide, a tap at x =
  // 1200 puts it at 1080. std::clamp requires the window to be at least as large as the menu.
  menu->position(std::clamp(window.x, 0.f, width - menu->size().w), std::clamp(window.y, 0.f, height - menu->size().h));
  globalManager.uiClickContainer->addItem(*menu, {.centred = false, .dimmed = false});
}
