#pragma once
// The page of the demon dungeons, each of which can be won once a day. A sweep brings, without a fight, the rewards of the dungeons
// that the player has won on an earlier day.
#include "ui/kit/view.h"

struct CopyTemplateInfo;

class SceneTryCopyXMItem : public View {
 public:
  SceneTryCopyXMItem(const CopyTemplateInfo& copy, std::function<void()> onTapped);
  const CopyTemplateInfo& getInfo() const { return copy_; }
  bool isLocked() const;
  bool isWonToday() const;
  bool canEntrust() const;
  void countUpdate();  // shows whether the dungeon is open and what a victory gives
  void setSelected(bool selected);

 private:
  const CopyTemplateInfo& copy_;
  std::function<void()> onTapped_;
  bool isSelected_ = false;
};

class SceneTryCopyXMPanel : public View {
 public:
  SceneTryCopyXMPanel();

 private:
  void selectFirstOpen();
  void selectItem(size_t index);
  void refreshCards();
  void updateArrows();
  void enterCopy();
  int sweepCost() const;
  void askToSweep();
  void sweep();

  std::vector<SceneTryCopyXMItem*> cards_;
  size_t selectedIndex_ = 0;
};

void addDemonCopies();  // adds the page, the result windows and the red dot
