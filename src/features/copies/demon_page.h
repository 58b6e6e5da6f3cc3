#pragma once
// The page of the demon dungeons, each of which can be won once a day. A sweep brings, without a fight, the rewards of the dungeons
// that the player has won on an earlier day.
#include "ui/kit/view.h"

struct CopyTemplateInfo;

class SceneTryCopyXMItem : public View {
 public:
  SceneTryCopyXMItem(const CopyTemplateInfo& copy, std::function<void()> tapped);
  const CopyTemplateInfo& getInfo() const { return copy_; }
  bool locked() const;
  bool doneToday() const;
  bool canEntrust() const;
  void countUpdate();
  void setSelected(bool selected);

 private:
  const CopyTemplateInfo& copy_;
  std::function<void()> tapped_;
  bool selected_ = false;
};

class SceneTryCopyXMPanel : public View {
 public:
  SceneTryCopyXMPanel();

 private:
  void selectFirstOpen();
  void selectItem(size_t index);
  void update();
  void updateArrows();
  void enterCopy();
  int sweepCost() const;
  void askSweep();
  void sweep();

  std::vector<SceneTryCopyXMItem*> cards_;
  size_t selected_ = 0;
};

void addDemonCopies();  // adds the page, the result windows and the red dot
