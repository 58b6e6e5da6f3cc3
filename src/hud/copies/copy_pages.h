#pragma once
// The pages of the daily copies' hub, by number. Each comes with the feature of its copy, in a layout of the look "copyPage", and brings
// its tab:
//
//   copyPages().add<SceneTryCopyLYPanel>(CopyPage::purgatory, {"SceneTryCopyPanel.text3", NewModuleLevelConfig::lianyuLevel,
//   PopType::copy4});
#include <functional>
#include <map>

#include "data/model/red_dots.h"
#include "ui/kit/view.h"

namespace CopyPage {
enum : int { expedition = 1, demons, purgatory, material, guard, mineSweeper, spiritRealm };
}

struct CopyTab {
  const char* caption;  // a key of the texts
  int level;            // of the player, from which it is there
  Dot dot;
};

class CopyPages {
 public:
  struct Entry {
    CopyTab tab;
    std::function<Ref<View>()> build;
  };
  template <class Page, class... Args>
  void add(int page, CopyTab tab, Args... args) {
    pages_.insert_or_assign(page, Entry{tab, [=]() -> Ref<View> { return make<Page>(args...); }});
  }
  const std::map<int, Entry>& all() const { return pages_; }
  void clear() { pages_.clear(); }  // when the game ends

 private:
  std::map<int, Entry> pages_;
};
CopyPages& copyPages();

void openCopyPage(int page);  // the daily window, with the hub on this page
