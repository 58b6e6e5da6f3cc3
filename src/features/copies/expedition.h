#pragma once
// How far the player has come in the expedition: five chapters of nine bosses, and a chest at the end of each.
struct CopyMissionTemplateInfo;

struct Expedition {
  static constexpr int BOSSES = 9, CHAPTERS = 5;

  int chapter = 0;              // that is shown, from 0
  int next = 1;                 // the boss to be fought today, from 1; 46 after the last
  int bestId = 0, todayId = 0;  // missions; 0: none yet
  bool chestTaken = false;
  int resets = 0;

  static Expedition now();
  static const CopyMissionTemplateInfo* mission(int position);  // none allowed

  int position(int slot) const { return chapter * BOSSES + slot; }  // slots count from 1
  bool inChapter() const { return (next - 1) / BOSSES == chapter; }
  bool beaten(int slot) const { return !inChapter() || position(slot) < next; }
  int chestKey() const { return position(BOSSES) + 1; }
  bool chestWaits() const { return !chestTaken && next == chestKey(); }
  int sweepPrice() const;  // gold; 0: there is nothing to sweep
  bool canReset() const { return resets > 0 && bestId != 0; }
};
