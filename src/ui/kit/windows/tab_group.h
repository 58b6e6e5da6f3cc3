#pragma once
// Tabs inside a panel: put<TabGroup>("tabs", TabGroup::Row).setData({"全部", "装备"}, [this](int tabNumber) { ... });
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/widget.h"
#include "ui/kit/windows/tab_button.h"

class TabGroup : public Widget {
 public:
  enum Direction { Row, Column, WideColumn, HighColumn };
  explicit TabGroup(Direction direction = Row) : direction_(direction) {}

  // Call this only once. Tabs are counted from 1. Selects the tab `tabNumber` and calls `onChange` for it before returning.
  void setData(const std::vector<std::string>& labels, std::function<void(int tabNumber)> onChange, int tabNumber = 1, float width = 0);
  void setIndex(int tabNumber);
  int selectedNumber() const { return selectedNumber_; }
  TabButton& button(int tabNumber) { return *buttons_[tabNumber - 1]; }
  void setTabLabel(int tabNumber, std::string_view text);
  void setTabEnable(int tabNumber, bool visible);  // a hidden tab leaves no gap; if it was selected, the first visible one is selected

 private:
  void onSceneChange(bool onScene) override;  // logs the tabs that lie below the edge of the screen
  void btnLayout();
  Direction direction_;
  std::vector<Ref<TabButton>> buttons_;
  std::function<void(int)> onChange_;
  int selectedNumber_ = -1;
};
