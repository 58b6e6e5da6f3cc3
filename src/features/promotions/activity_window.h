#pragma once
// The base of the three activity windows: a column of tabs, a title with the time left, and the page of the selected tab.
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "ui/kit/view.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/tab_button.h"

// A page is built when its tab is first selected, and then kept. Its size is 724 x 430 points.
class OpenPage : public View {
 public:
  using View::View;
  virtual void setScroll() {}
  virtual void updateItem() {}  // called when the values behind its rows may have changed
};

class ActivityWindow : public BasePanel {
 public:
  void dispose() override;

 protected:
  explicit ActivityWindow(std::string_view timeCaptionKey);
  TabButton& addTab(int kind, const std::string& label);
  void setIndex(size_t index);         // does nothing if there is no such tab
  bool selectTabOfKind(int kind);      // selects the last tab of this kind; false if there is none
  OpenPage* findPage(int kind) const;  // nullptr also if the page has not been built yet
  size_t currentIndex() const { return currentIndex_.value_or(0); }
  void showTitle(const std::string& picture);
  void showTimeLeft(int64_t seconds, std::string_view endedKey);

 private:
  void refreshAfterPayment();
  void updatePage();
  virtual Ref<OpenPage> getPanel(int kind) = 0;
  virtual void showHeader(int kind) = 0;

  struct Tab {
    int kind;
    std::string label;
    TabButton* button;
    Ref<OpenPage> page = {};
  };
  struct Payments {  // gold, in total
    int bought = 0, spent = 0;
    bool operator==(const Payments&) const = default;
  };
  std::vector<Tab> tabs_;
  std::optional<size_t> currentIndex_;
  Payments payments_;
};
