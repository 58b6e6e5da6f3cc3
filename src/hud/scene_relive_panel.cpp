#include "hud/scene_relive_panel.h"

#include <algorithm>
#include <array>
#include <span>
#include <utility>
#include <vector>

#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "protocol/fight.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

namespace {
constexpr int SECONDS = 30, FRAMES = 60, RELIVE_GLOW = 36;
constexpr int PRICE = 10;  // gold for a revival on the spot

// Windows in which a defeated player can become stronger. The panel offers three neighbours from this list.
struct Shortcut {
  const char *picture, *caption;
  int level;
  int tab, page = 0;
  bool needsMount = false;
};
const std::array SHORTCUTS{
    Shortcut{"icon/mainmenu_btn4.png", "MainMenu.btnlabel8", NewModuleLevelConfig::godLevel, PanelTab::wing},
    Shortcut{"icon/mainmenu_btn2.png", "MainMenu.btnlabel6", 0, PanelTab::rider, 0, true},
    Shortcut{"icon/mainmenu_btn5.png", "MainMenu.btnlabel9", NewModuleLevelConfig::fabaoLevel, PanelTab::fabao},
    Shortcut{"icon/mainmenu_btn3.png", "MainMenu.btnlabel7", NewModuleLevelConfig::furnaceLevel, PanelTab::furnaceStrength},
    Shortcut{"icon/mainmenu_in_btn9.png", "common.btnlabel28", NewModuleLevelConfig::wuhunLevel, PanelTab::furnaceStrength, 3},
    Shortcut{"icon/mainmenu_in_btn8.png", "PanelTabGroupType.text4", NewModuleLevelConfig::lingmaiLevel, PanelTab::lingmai},
};

bool isOpen(const Shortcut& shortcut) { return selfInfo().level >= shortcut.level && (!shortcut.needsMount || selfInfo().hasMount()); }

// Returns the index of the first of three neighbouring shortcuts: a random group among those with the most unlocked windows.
size_t firstOfThree() {
  std::vector<size_t> best;
  std::ptrdiff_t most = 0;
  for (size_t first = 0; first + 3 <= SHORTCUTS.size(); ++first) {
    auto open = std::ranges::count_if(std::span(SHORTCUTS).subspan(first, 3), isOpen);
    if (open > std::exchange(most, std::max(most, open))) best.clear();
    if (open == most) best.push_back(first);
  }
  return best[static_cast<size_t>(chance::whole(0, std::ssize(best) - 1))];
}

bool inCopy() { return globalData.currentCopyId > 0; }
}  // namespace

SceneRelivePanel::SceneRelivePanel() : PopUp("relivePanel"), count_(at<Label>("sec_field"), CountDownLabel::Seconds) {
  set("LabelBMFont_3968", texts("SceneRelivePanel.text7"));
  set("Label_774355", texts("SceneRelivePanel.text8"));
  set("Label_3963", texts("SceneRelivePanel.text9"));
  set("sec_field", SECONDS);
  set("reliveBtn2", texts(selfInfo().vipInfo.reliveCount > 0 ? "SceneRelivePanel.text4" : "SceneRelivePanel.text5"));
  onTap("reliveBtn1", [] { SceneMessageSender::sendRelive(); });
  onTap("reliveBtn2", [this] { reliveHere(); });
  addShortcuts();
  if (inCopy() && !CopyRules::yuandiRelivePanel(globalData.currentCopyId)) {
    show("reliveBtn2", false);
    at<Widget>("reliveBtn1").x(size().w / 2);
  }
  showLock();
  enabled(false);  // hidden for a second, so that the player sees the hero fall and does not tap a button by mistake
  ticks().addTick(&SceneRelivePanel::tick, this);
  countDown();
}

// Repeats the request until the server revives the player, because a request may be refused or lost.
void SceneRelivePanel::countDown() {
  count_.start(SECONDS, [this] {
    SceneMessageSender::sendRelive();
    countDown();
  });
}

void SceneRelivePanel::tick() {
  if (++frames_ % FRAMES != 0) return;
  if (!enabled()) globalManager.uiClickContainer->reveal(*this);
  --locked_;
  showLock();
  if (locked_ == 0) ticks().removeTick(&SceneRelivePanel::tick, this);
}

void SceneRelivePanel::showLock() {
  bool open = locked_ == 0;
  set("reliveBtn1", texts("SceneRelivePanel.text3"), open ? "" : " " + std::to_string(locked_));
  setUsable(at<Button>("reliveBtn1"), open);
}

void SceneRelivePanel::reliveHere() {
  if (selfInfo().vipInfo.reliveCount > 0) {
    if (SceneMessageSender::sendReliveInPlace()) notice().tip(texts("SceneRelivePanel.text1"));
  } else if (purse::check({PayType::GOLD, PRICE})) {
    count_.restWithout(at<Widget>("reliveBtn2"));  // pauses while the alert with the price is open
    Alert::ask(*this, {.text = texts("SceneRelivePanel.text2", texts("purse.gold", PRICE)),
                       .noAlertKey = NoAlertUtils::RELIVE,
                       .price = {PayType::GOLD, PRICE},
                       .onOk = SceneMessageSender::sendReliveInPlace});
  }
}

void SceneRelivePanel::addShortcuts() {
  size_t first = firstOfThree();
  for (size_t i = 0; i < 3; ++i) {
    const Shortcut& shortcut = SHORTCUTS[first + i];
    std::string button = "btn" + std::to_string(i + 1);
    frame(button, shortcut.picture);
    set("caption" + std::to_string(i + 1), texts(shortcut.caption));
    onTap(
        button,
        [&shortcut] {
          if (inCopy()) return;
          if (selfInfo().level < shortcut.level) notice().tip(std::to_string(shortcut.level) + texts("PanelTabGroupType.text41"));
          else if (shortcut.needsMount && !selfInfo().hasMount()) notice().tip(texts("MainMenu.text1"));
          else selfInfo().errand = {.goOn = [&shortcut] { openPage(shortcut.tab, shortcut.page); }};
          SceneMessageSender::sendRelive();
        },
        Click::Silent);
    if (auto glow = inCopy() ? nullptr : globalManager.effectCreator->create(RELIVE_GLOW)) {
      at<Widget>(button).add(*glow, -1);
      glow->play();
    }
  }
}
