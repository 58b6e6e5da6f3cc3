#pragma once
// The peach garden of three sworn friends: the tree with its five fruits, and the entrance to the garden's dungeon.
#include "ui/kit/windows/pop_up.h"

class TaoYuanItem : public View {
 public:
  explicit TaoYuanItem(int level);  // from 1; the table must have a fruit for it
  void update();

 private:
  void tapped();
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
  int64_t asksAgainAt_ = 0;  // time in ms before which the state of the garden is not requested again
};
