#pragma once
// What the three windows share: a column of tabs, a title with the time left, and the page of the chosen tab.
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "ui/kit/view.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/tab_button.h"

// A page is built when its tab is first chosen, and lives on behind the others. 724 x 430.
class OpenPage : public View {
 public:
  using View::View;
  virtual void setScroll() {}   // it has come to the front
  virtual void updateItem() {}  // what its rows count may have changed
};

class ActivityWindow : public BasePanel {
 public:
  void dispose() override;

 protected:
  explicit ActivityWindow(std::string_view timeCaption);
  TabButton& addTab(int kind, const std::string& label);
  void setIndex(size_t place);  // from 0; one without a tab does nothing
  bool select(int kind);        // its last tab; false if it has none
  OpenPage* builtPage(int kind) const;
  size_t index() const { return current_.value_or(0); }
  void showTitle(const std::string& picture);
  void showTimeLeft(int64_t seconds, std::string_view over);  // over: the key of the text for none

 private:
  void followPayments();
  void updatePage();
  virtual Ref<OpenPage> getPanel(int kind) = 0;
  virtual void showHead(int kind) = 0;

  struct Tab {
    int kind;
    std::string label;
    TabButton* button;
    Ref<OpenPage> page = {};
  };
  std::vector<Tab> tabs_;
  std::optional<size_t> current_;
  std::pair<int, int> paid_;  // in, and out
};
