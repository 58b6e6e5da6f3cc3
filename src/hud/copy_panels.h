#pragma once
// What a copy shows at the left edge while the player is inside, and what else is special there. The feature of the copy adds it:
//
//   copyPanels().add<CopyTYFollowPanel>(CopyId::TAOYUAN, {.offset = 60, .autoFight = true, .showHide = true});
#include <functional>
#include <map>

#include "hud/scene_skill_panel.h"

struct CopyPanelUse {
  float offset = 60;                                        // of its place, from below the portrait
  bool autoFight = false;                                   // the player fights by itself from the start
  bool showHide = false;                                    // other players can be hidden
  SceneSkillPanel::Layer skills = SceneSkillPanel::Skills;
  std::function<void()> onEnter = {};                       // requests, as a rule
};

class CopyPanels {
 public:
  enum : int { ANY_COPY = 0, WORLD_BOSS = -2, ELITE_BOSS = -3 };        // the last two are maps, not copies

  template <class Panel> void add(int copyId, CopyPanelUse use) {
    panels_[copyId] = {std::move(use), []() -> Ref<View> { return make<Panel>(); }};
  }
  struct Entry { CopyPanelUse use; std::function<Ref<View>()> make; };
  const Entry* find(int copyId) const;                      // that of any copy for one without its own
  void clear() { panels_.clear(); }                         // when the game ends

 private:
  std::map<int, Entry> panels_;
};
CopyPanels& copyPanels();
