#pragma once
// How far the player has come in the expedition: five chapters of nine bosses, and a chest at the end of each.
#include "protocol/copies.h"

struct CopyMissionTemplateInfo;

struct Expedition {
  static constexpr int BOSSES_PER_CHAPTER = ExpeditionRules::BOSSES_PER_CHAPTER, CHAPTER_COUNT = ExpeditionRules::CHAPTER_COUNT;

  int chapterIndex = 0;    // of the chapter that is shown
  int nextBossNumber = 1;  // the next boss to beat, counted from 1 over all chapters; 46 after the last boss
  // Ids of the mission after the furthest boss that the player has beaten; 0 if no boss was beaten.
  int bestMissionId = 0;   // ever
  int todayMissionId = 0;  // since the latest reset
  bool isChestTaken = false;
  int resetsLeft = 0;

  static Expedition current();
  static const CopyMissionTemplateInfo* findMission(int bossNumber);

  int bossNumber(int slotNumber) const { return chapterIndex * BOSSES_PER_CHAPTER + slotNumber; }
  bool isInChapter() const { return (nextBossNumber - 1) / BOSSES_PER_CHAPTER == chapterIndex; }
  bool isBeaten(int slotNumber) const { return !isInChapter() || bossNumber(slotNumber) < nextBossNumber; }
  int nextChapterStart() const { return bossNumber(BOSSES_PER_CHAPTER) + 1; }
  bool isChestClaimable() const { return !isChestTaken && nextBossNumber == nextChapterStart(); }
  int sweepPrice() const;  // gold that it costs to get the rewards of beaten bosses without a fight; 0 if there are none
  bool canReset() const { return resetsLeft > 0 && bestMissionId != 0; }
};
