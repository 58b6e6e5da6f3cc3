#pragma once
// The window of the peach garden, which three sworn friends share: the tree with its five fruits, and the entrance to the garden's dungeon.
#include "ui/kit/windows/pop_up.h"

class TaoYuanItem : public View {
 public:
  explicit TaoYuanItem(int level);  // the fruit's position, counted from 1; the table must have this fruit
  void update();

 private:
  void onTapFruit();
  int level_;
};

class TaoYuanPanel : public PopUp {
 public:
  TaoYuanPanel();

 private:
  void updateView();
  void showMembers();
  void water();
  void checkUpdate();
  void enter();
  void sendEnterCopy();
  std::vector<TaoYuanItem*> fruits_;
  int entriesLeft_ = 0;
  int64_t nextRequestAtMs_ = 0;
};
