/*
 * Offers the ways back after a defeat: the ordinary revival, a revival in place that is free or
 * costs gold, or waiting until the countdown sends the ordinary request. A second timer, once
 * every 60 frames, reveals the panel and unlocks the ordinary button. Three shortcuts to windows
 * that make the hero stronger send the ordinary request too and leave an errand for later. No
 * method here closes the panel after a request.
 */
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
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/world/effect_template.h"
#include "data/static/world/map_template.h"
#include "engine/app/touches.h"
#include "engine/base/chance.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "protocol/fight.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/window_pages.h"

namespace {
constexpr int AUTO_REVIVAL_SECONDS = 30, FRAMES_PER_SECOND = 60;
constexpr Price REVIVAL_PRICE{PayType::GOLD, PlayerRevivalRequest::GOLD_IN_PLACE};
constexpr size_t SHOWN_SHORTCUTS = 3;

// Windows in which a defeated player can become stronger. The panel offers three neighbours from this list.
struct Shortcut {
  const char *picture, *captionKey;
  // 0 means that no level is required.
  int level;
  WindowPage page;
  bool needsMount = false;
};
// The order matters, because only neighbours are offered together: six entries form four groups,
// starting at index 0 to 3. The array lives as long as the program, so callbacks may keep
// references to its entries.
const std::array SHORTCUTS{
    Shortcut{"icon/mainmenu_btn4.png", "MainMenu.btnlabel8", NewModuleLevelConfig::godLevel, PanelTab::wing},
    Shortcut{"icon/mainmenu_btn2.png", "MainMenu.btnlabel6", 0, PanelTab::rider, true},
    Shortcut{"icon/mainmenu_btn5.png", "MainMenu.btnlabel9", NewModuleLevelConfig::fabaoLevel, PanelTab::fabao},
    Shortcut{"icon/mainmenu_btn3.png", "MainMenu.btnlabel7", NewModuleLevelConfig::furnaceLevel, PanelTab::furnaceStrength},
    Shortcut{"icon/mainmenu_in_btn9.png", Word::wuhun, NewModuleLevelConfig::wuhunLevel, ForgePage::martialSoul},
    Shortcut{"icon/mainmenu_in_btn8.png", Word::lingmai, NewModuleLevelConfig::lingmaiLevel, PanelTab::lingmai},
};

bool isOpen(const Shortcut& shortcut) {
  bool lacksMount = shortcut.needsMount && !selfInfo().hasMount();
  return selfInfo().level >= shortcut.level && !lacksMount;
}

// Returns the index of the first of three neighbouring shortcuts: a random group among those with the most unlocked windows.
size_t chooseFirstShortcut() {
  // If the groups have 1, 2, 2 and 1 open windows, index 0 is noted first, then dropped for 1, and
  // 2 joins it; the choice falls on 1 or 2. If nothing is open, all four groups tie at 0, so the
  // list is never empty when pick() gets it.
  std::vector<size_t> candidates;
  std::ptrdiff_t maxUnlocked = 0;
  for (size_t first = 0; first + SHOWN_SHORTCUTS <= SHORTCUTS.size(); ++first) {
    auto unlocked = std::ranges::count_if(std::span(SHORTCUTS).subspan(first, SHOWN_SHORTCUTS), isOpen);
    if (unlocked > maxUnlocked) {
      maxUnlocked = unlocked;
      candidates.clear();
    }
    if (unlocked == maxUnlocked) candidates.push_back(first);
  }
  return chance::pick(candidates);
}

// Opens the window after the revival.
void followShortcut(const Shortcut& shortcut) {
  // In a dungeon a tap on a shortcut has no effect, not even a request to revive.
  if (isInCopy()) return;
  if (selfInfo().level < shortcut.level)
    notice().showTip(texts(shortcut.captionKey) + std::to_string(shortcut.level) + texts(Word::unlocksAtLevel));
  else if (shortcut.needsMount && !selfInfo().hasMount()) notice().showTip(texts("MainMenu.text1"));
  else selfInfo().errand = {.goOn = [&shortcut] { touches().continueTouch([&] { openPage(shortcut.page); }); }};
  // Sent in all three cases above: a locked window gives a tip instead of an errand, but the hero
  // is revived all the same.
  SceneMessageSender::sendRelive();
}
}  // namespace

SceneRelivePanel::SceneRelivePanel() : PopUp("relivePanel"), countDown_(at<Label>("sec_field"), CountDownLabel::Seconds) {
  set("LabelBMFont_3968", texts("SceneRelivePanel.text7"));
  set("Label_774355", texts("SceneRelivePanel.text8"));
  set("Label_3963", texts("SceneRelivePanel.text9"));
  set("sec_field", AUTO_REVIVAL_SECONDS);
  set("reliveBtn2", texts(selfInfo().vipInfo.reliveCount > 0 ? "SceneRelivePanel.text4" : "SceneRelivePanel.text5"));
  onTap("reliveBtn1", [] { SceneMessageSender::sendRelive(); });
  onTap("reliveBtn2", [this] { reviveHere(); });
  addShortcuts();
  // In dungeons whose rules do not allow this choice, revival in place is hidden and the remaining
  // button moves to the middle.
  if (isInCopy() && !CopyRules::yuandiRelivePanel(globalData.currentCopyId)) {
    show("reliveBtn2", false);
    at<Widget>("reliveBtn1").x(size().w / 2);
  }
  showLock();
  enabled(false);  // hidden for a second, so that the player sees the hero fall and does not tap a button by mistake
  ticks().callEvery(FRAMES_PER_SECOND, &SceneRelivePanel::countLockDown, this);
  startCountDown();
}

// Repeats the request until the server revives the player, because a request may be refused or lost.
void SceneRelivePanel::startCountDown() {
  countDown_.start(AUTO_REVIVAL_SECONDS, [this] {
    SceneMessageSender::sendRelive();
    startCountDown();
  });
}

void SceneRelivePanel::countLockDown() {
  // The first call reveals the panel; later calls find it enabled already.
  if (!enabled()) globalManager.uiClickContainer->reveal(*this);
  --lockSeconds_;
  showLock();
  // With 3 seconds left, the calls show 2 and 1, then unlock the button and end the timer. If the
  // timer went on, the value would become -1, and showLock() would lock the button again, because
  // it compares with 0.
  if (lockSeconds_ == 0) ticks().removeTick(&SceneRelivePanel::countLockDown, this);
}

void SceneRelivePanel::showLock() {
  bool canRevive = lockSeconds_ == 0;
  set("reliveBtn1", texts("SceneRelivePanel.text3"), canRevive ? "" : " " + std::to_string(lockSeconds_));
  showUsable("reliveBtn1", canRevive);
}

// Free revivals are used up first. Gold is considered only when none is left, and if the purse
// check fails, no request is sent.
void SceneRelivePanel::reviveHere() {
  if (selfInfo().vipInfo.reliveCount > 0) {
    // Set before the request goes out, so that the flag is in place when the answer arrives.
    selfInfo().vipInfo.hasRequestedFreeRevival = true;
    SceneMessageSender::requestRevivalInPlace();
  } else if (purse::check(REVIVAL_PRICE)) {
    countDown_.pauseWhileCovered(at<Widget>("reliveBtn2"));  // pauses while the alert with the price is open
    Alert::ask(*this, {.text = texts("SceneRelivePanel.text2", texts(Word::diamondAmount, PlayerRevivalRequest::GOLD_IN_PLACE)),
                       .noAlertKey = NoAlertUtils::RELIVE,
                       .price = REVIVAL_PRICE,
                       .onOk = SceneMessageSender::requestRevivalInPlace});
  }
}

// Fills the three buttons with neighbouring shortcuts, picked anew for each panel.
void SceneRelivePanel::addShortcuts() {
  constexpr Size TOUCH_SIZE{80, 112};  // reaches down to the caption, because players also tap it
  size_t first = chooseFirstShortcut();
  for (size_t i = 0; i < SHOWN_SHORTCUTS; ++i) {
    // The first index is at most 3, so the last one is 5 and stays inside the array.
    const Shortcut& shortcut = SHORTCUTS[first + i];
    std::string number = std::to_string(i + 1);
    std::string button = "btn" + number;
    showFrame(button, shortcut.picture);
    // Grey buttons still take taps; followShortcut() then tells what is missing.
    showGrey(button, !isOpen(shortcut));
    set("caption" + number, texts(shortcut.captionKey));
    onTap(button, [&shortcut] { followShortcut(shortcut); }, Click::Silent);
    at<Widget>(button).minTouchSize(TOUCH_SIZE.w, TOUCH_SIZE.h);
    // In dungeons the shortcuts do nothing, so they do not glow there either. The check below also
    // covers an effect that could not be created.
    auto glow = isInCopy() ? nullptr : globalManager.effectCreator->create(EffectTemplateList::activity);
    if (!glow) continue;
    at<Widget>(button).add(*glow, -1);
    glow->play();
  }
}
