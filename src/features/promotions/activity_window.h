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
  virtual void setScroll() {}   // called when the page comes to the front
  virtual void updateItem() {}  // called when the values behind its rows may have changed
};

class ActivityWindow : public BasePanel {
 public:
  void dispose() override;

 protected:
  explicit ActivityWindow(std::string_view timeCaption);
  TabButton& addTab(int kind, const std::string& label);
  void setIndex(size_t place);  // selects the tab at `place`, counted from 0; does nothing if there is no such tab
  bool select(int kind);        // selects the last tab of this kind; false if there is none
  OpenPage* builtPage(int kind) const;
  size_t index() const { return current_.value_or(0); }
  void showTitle(const std::string& picture);
  void showTimeLeft(int64_t seconds, std::string_view over);  // `over`: key of the text shown when no time is left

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
  std::pair<int, int> paid_;  // gold that the player has bought and has spent, in total
};
