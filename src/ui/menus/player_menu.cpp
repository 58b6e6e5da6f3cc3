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
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/tip_board.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/tips/tip.h"

namespace {

constexpr float WIDTH = 200, STEP = 80, FIRST = 60;

constexpr int ORDER[] = {MenuType::sendMessage,  MenuType::showPlayerInfo,   MenuType::friendHome, MenuType::addFriend,
                         MenuType::compareFight, MenuType::teamChangeLeader, MenuType::teamKick,   MenuType::deleteFriend};

// Two icons per row, each with its caption.
class PlayerMenu : public Tip {
 public:
  PlayerMenu(const std::string& name, const std::vector<int>& types, const std::function<void(int type)>& chosen) {
    auto rows = static_cast<float>((types.size() + 1) / 2);
    size(WIDTH, (rows + 1) * STEP);
    add(*make<TipBoard>(size().w, size().h));
    auto who = make<Label>();
    who->name("nameLabel");
    who->fontSize(18);
    who->text(name);
    who->tint(palette::brightGold);
    who->position(WIDTH / 2, size().h - 22);
    add(*who);
    for (size_t i = 0; i < types.size(); ++i) {
      auto item = make<Button>();
      item->name("operation" + std::to_string(types[i]));
      item->frame(MenuType::getIcon(types[i]));
      item->position(FIRST + STEP * static_cast<float>(i % 2), STEP * (rows - static_cast<float>(i / 2)));
      item->onTap([this, type = types[i], chosen] {
        sounds::playSound(sounds::BTN);
        Ref<Node> held(this);
        dispose();
        chosen(type);
      });
      auto word = make<RimLabel>();
      word->name("btnLabel");
      word->fontSize(16);
      word->y(-30);
      word->tint(palette::ivory);
      word->text(texts("MenuType.text" + std::to_string(types[i])));
      item->add(*word);
      add(*item);
    }
  }
};

}  // namespace

PlayerMenuOffers& playerMenu() {
  static PlayerMenuOffers offers;
  return offers;
}

void PlayerMenuOffers::add(int type, Offered offered, Run run) { offers_[type] = {std::move(offered), std::move(run)}; }

void PlayerMenuOffers::show(const Ref<BasePlayerInfo>& player, Point window, int origin) {
  if (std::ranges::find(globalData.serverList, player->serverId) == globalData.serverList.end())
    return notice().tip(texts("MenuManager.text7"));
  std::vector<int> types;
  for (int type : ORDER)
    if (auto at = offers_.find(type); at != offers_.end() && at->second.offered(*player, origin)) types.push_back(type);
  if (menu_) menu_->dispose();
  auto menu = make<PlayerMenu>(player->nick, types, [this, player](int type) { offers_[type].run(player); });
  menu_ = *menu;
  auto [width, height] = app().windowSize();
  menu->position(std::clamp(window.x, 0.f, width - menu->size().w), std::clamp(window.y, 0.f, height - menu->size().h));
  globalManager.uiClickContainer->addItem(*menu, {.centred = false, .dimmed = false});
}
