#pragma once
// What is special in a copy, what it shows at the left edge while the player is inside, and what it shows at its end. Panel and result
// come with the feature of the copy; most results are shown with the award (COPY_DEFENCEDAWARD), which the sandbox sends for a kind that
// `tellsAward`:
//
//   copyPanels().add<CopyTYFollowPanel>(CopyId::TAOYUAN);
//   copyPanels().onResult(CopyId::TAOYUAN, [](const CopyInfoBase& copy, int) { return CopyResult::ofDrops(copy); });
#include <functional>
#include <map>

#include "hud/copies/copy_follow_panel.h"
#include "hud/copies/copy_result.h"
#include "hud/scene_skill_panel.h"

struct CopyEntry;

struct CopyUse {
  enum Special : unsigned { AutoFight = 1, ShowHide = 2 };  // the player fights by itself from the start; others can be hidden

  int copyId = 0;
  int offset = 60;  // of its panel, from below the portrait
  unsigned special = 0;
  int request = 0;  // what is asked at once; 0: nothing
  SceneSkillPanel::Layer skills = SceneSkillPanel::Skills;
};

class CopyPanels {
 public:
  enum : int { ANY_COPY = 0, MAP = -1, WORLD_BOSS = -2, ELITE_BOSS = -3 };  // the last three are no copies

  using Result = std::function<CopyResult(const CopyInfoBase& copy, int mission)>;

  template <class Panel, class... Args>
  void add(int copyId, Args... args) {
    panels_[copyId] = [=]() -> Ref<CopyFollowPanel> { return make<Panel>(args...); };
  }
  void onResult(int copyId, Result result) { results_[copyId] = std::move(result); }

  Ref<CopyFollowPanel> open(int copyId) const;  // that of any copy for one without its own; none allowed
  void showResult(const CopyEntry& won) const;
  // Opens a page as soon as the player is outside of copies; not in the place of another window.
  void leadTo(std::function<void()> page);
  void leadOn();  // a map outside is ready
  static const CopyUse& use(int copyId);
  void clear() { *this = {}; }  // when the game ends

 private:
  std::map<int, std::function<Ref<CopyFollowPanel>()>> panels_;
  std::map<int, Result> results_;
  std::function<void()> next_;
};
CopyPanels& copyPanels();
