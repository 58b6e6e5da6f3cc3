#pragma once
// The trial's page: chapters of nine missions, of which the next can be fought and those behind can be swept once a day.
#include "ui/kit/view.h"

struct CopyMissionTemplateInfo;

class SceneTryCopyDujiePanel : public View {
 public:
  SceneTryCopyDujiePanel();
  void dispose() override;

 private:
  static constexpr int PER_CHAPTER = 9;
  static const CopyMissionTemplateInfo* mission(int position);  // from 1; none allowed
  bool canEnter(int position) const;
  int positionOf(int place) const { return (chapter_ - 1) * PER_CHAPTER + place; }

  void setChapterIndex(int chapter);
  void showCell(int place, bool tellsLevel);
  void tapOrSwipe(const Touch& touch);
  int placeAt(Point window);  // from 1; 0: none
  void doSelect(int position);
  void countUpdate();
  void followLevel();
  void fight();
  void sweep();

  int chapters_ = 1, chapter_ = 0;
  int passed_ = 1;               // the position that is to be fought next
  int selected_ = 0, last_ = 0;  // positions; the second is the chapter's last that can be entered. 0: none
  std::vector<View*> cells_;
};
