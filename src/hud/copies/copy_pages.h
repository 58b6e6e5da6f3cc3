#pragma once
// The pages of the daily copies' hub. Each comes with the feature of its copy, in a layout of the look "copyPage":
//
//   copyPages().add<SceneTryCopyLYPanel>(CopyPage::purgatory);
#include <functional>
#include <map>

#include "ui/kit/view.h"

namespace CopyPage {
enum : int { expedition = 1, demons, purgatory, material, guard, mineSweeper, spiritRealm };
}

class CopyPages {
 public:
  template <class Page, class... Args>
  void add(int page, Args... args) {
    pages_[page] = [=]() -> Ref<View> { return make<Page>(args...); };
  }
  bool has(int page) const { return pages_.contains(page); }
  Ref<View> build(int page) const { return has(page) ? pages_.at(page)() : nullptr; }
  void clear() { pages_.clear(); }  // when the game ends

 private:
  std::map<int, std::function<Ref<View>()>> pages_;
};
CopyPages& copyPages();

void openCopyPage(int page);  // the daily window, with the hub on this page
