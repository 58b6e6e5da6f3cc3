#pragma once
// The trial's page: chapters of nine missions, which are fought in order. Once a day, a passed mission can be won again without a fight.
#include "ui/kit/view.h"

struct CopyMissionTemplateInfo;

class SceneTryCopyDujiePanel : public View {
 public:
  SceneTryCopyDujiePanel();
  void dispose() override;

 private:
  static constexpr int PER_CHAPTER = 9;
  static const CopyMissionTemplateInfo* mission(int position);  // counted from 1; nullptr if there is no such mission
  bool canEnter(int position) const;
  int positionOf(int place) const { return (chapter_ - 1) * PER_CHAPTER + place; }

  void setChapterIndex(int chapter);
  void showCell(int place, bool tellsLevel);
  void tapOrSwipe(const Touch& touch);
  int placeAt(Point window);  // place in the chapter, counted from 1; 0 = none
  void doSelect(int position);
  void countUpdate();
  void followLevel();
  void fight();
  void sweep();

  int chapters_ = 1, chapter_ = 0;
  int passed_ = 1;               // position of the next mission to fight
  int selected_ = 0, last_ = 0;  // positions, 0 = none; last_ is the last position in this chapter that the player can enter
  std::vector<View*> cells_;
};
