#pragma once
// The display in each dungeon: the panel at the left edge of the screen, the result at the end, and what else is set up when the player
// enters (CopySettings). Rules for fights, figures and rewards are in data/static/copies/copy_rules.cpp.
//
// The dungeon's feature adds the panel and the result. Most results appear with the award message COPY_DEFENCEDAWARD, which the sandbox
// server sends for dungeons that set `sendsAward`:
//
//   copyPanels().add<StarcraftFollowPanel>(CopyId::STARCRAFT);
//   copyPanels().onResult(CopyId::STARCRAFT, [](const CopyInfoBase& copy) { return CopyResult::ofAward(copy); });
#include <functional>
#include <map>

#include "engine/services/message.h"
#include "hud/copies/copy_follow_panel.h"
#include "hud/copies/copy_result.h"
#include "hud/scene_skill_panel.h"

struct CopySettings {
  enum Flag : unsigned { AutoFight = 1, CanHidePlayers = 2 };  // start in auto-fight; show the button that hides other players

  int copyId = 0;
  int panelOffset = 60;  // distance in pixels of the panel from the portrait above it
  unsigned flags = 0;
  ClientMessage<NoFields> entryRequest = {};  // sent on entering; 0 = none
  SceneSkillPanel::Layer skills = SceneSkillPanel::Skills;
};

class CopyPanels {
 public:
  enum : int { ANY_COPY = 0, MAP = -1, WORLD_BOSS = -2, ELITE_BOSS = -3 };  // the negative ones are maps outside of dungeons

  using Result = std::function<CopyResult(const CopyInfoBase& copy)>;

  template <class Panel, class... Args>
  void add(int copyId, Args... args) {
    panels_[copyId] = [=]() -> Ref<CopyFollowPanel> { return make<Panel>(args...); };
  }
  void onResult(int copyId, Result result) { results_[copyId] = std::move(result); }

  // Creates the panel of a dungeon, or the one of ANY_COPY if the dungeon has none. Returns nullptr if there is neither.
  Ref<CopyFollowPanel> open(int copyId) const;
  void showResult(int copyId) const;
  // Opens a page as soon as the player is outside of dungeons, unless another window is open.
  void openPageOutside(std::function<void()> page);
  void openPendingPage();  // called when a map outside of dungeons is ready
  static const CopySettings& settings(int copyId);
  void clear() { *this = {}; }  // called when the Game is destroyed

 private:
  std::map<int, std::function<Ref<CopyFollowPanel>()>> panels_;
  std::map<int, Result> results_;
  std::function<void()> pendingPage_;
};
CopyPanels& copyPanels();
