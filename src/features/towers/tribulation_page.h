#pragma once
// The page of the tribulation tower: chapters of nine missions, which are fought in order. Once a day, a passed mission can be won again
// without a fight. Nothing opens this page.
#include "ui/kit/view.h"

struct CopyMissionTemplateInfo;

class SceneTryCopyDujiePanel : public View {
 public:
  SceneTryCopyDujiePanel();
  void dispose() override;

 private:
  static constexpr int MISSIONS_PER_CHAPTER = 9;
  static const CopyMissionTemplateInfo* findMission(int missionNumber);  // counted from 1
  bool canEnter(int missionNumber) const;
  int missionNumberOf(int cellNumber) const { return (chapter_ - 1) * MISSIONS_PER_CHAPTER + cellNumber; }

  void setChapterIndex(int chapter);
  void showCell(int cellNumber, bool showsMinLevel);
  void onTouchEnd(const Touch& touch);
  int cellNumberAt(Point window);  // the number in the chapter, counted from 1; 0 = none
  void doSelect(int missionNumber);
  void countUpdate();  // disables the button for the sweep after today's sweep
  void redrawChapter();
  void startFight();
  void sweep();

  int chapterCount_ = 1, chapter_ = 0;
  int nextMissionNumber_ = 1;
  int selectedMissionNumber_ = 0;  // 0 = none
  std::vector<View*> cells_;
};
