#pragma once
// What is special in a copy, and what it shows at the left edge while the player is inside. The panel comes with the feature of
// the copy:
//
//   copyPanels().add<CopyTYFollowPanel>(CopyId::TAOYUAN);
#include <functional>
#include <map>

#include "hud/scene_skill_panel.h"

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

  template <class Panel>
  void add(int copyId) {
    panels_[copyId] = []() -> Ref<View> { return make<Panel>(); };
  }
  Ref<View> open(int copyId) const;  // that of any copy for one without its own; none allowed
  static const CopyUse& use(int copyId);
  void clear() { panels_.clear(); }  // when the game ends

 private:
  std::map<int, std::function<Ref<View>()>> panels_;
};
CopyPanels& copyPanels();
