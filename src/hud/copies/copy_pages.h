#pragma once
// The pages in the window of the daily dungeons, by number. The layout of each page has the style ("look") "copyPage". The feature of a
// dungeon adds the dungeon's page and tab:
//
//   copyPages().add<SceneTryCopyLYPanel>(CopyPage::purgatory, {"SceneTryCopyPanel.text3", NewModuleLevelConfig::lianyuLevel,
//   PopType::copy4});
#include <functional>
#include <map>

#include "data/model/red_dots.h"
#include "engine/base/log.h"
#include "ui/kit/view.h"
#include "ui/window_pages.h"

struct CopyTab {
  const char* captionKey;
  int level;  // level of the player from which the tab is shown
  Dot dot;
};

class CopyPages {
 public:
  struct Entry {
    CopyTab tab;
    std::function<Ref<View>()> build;
  };
  template <class Page, class... Args>
  void add(CopyPage::Page page, CopyTab tab, Args... args) {
    bool isNew = pages_.insert_or_assign(page, Entry{tab, [=]() -> Ref<View> { return make<Page>(args...); }}).second;
    if (!isNew) logLine("Two dungeons have the page " + std::to_string(page));
  }
  const std::map<CopyPage::Page, Entry>& all() const { return pages_; }
  void clear() { pages_.clear(); }  // called when the Game is destroyed

 private:
  std::map<CopyPage::Page, Entry> pages_;
};
CopyPages& copyPages();
