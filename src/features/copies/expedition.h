#pragma once
// How far the player has come in the expedition: five chapters of nine bosses, and a chest at the end of each.
struct CopyMissionTemplateInfo;

struct Expedition {
  static constexpr int BOSSES = 9, CHAPTERS = 5;

  int chapter = 0;  // the chapter that is shown, counted from 0
  int next = 1;     // position of the next boss to beat, from 1 to 45 over all chapters; 46 after the last boss
  // Id of the mission after the furthest boss that the player has beaten: ever (bestId), or since the latest reset (todayId). 0 if no boss
  // was beaten.
  int bestId = 0, todayId = 0;
  bool chestTaken = false;
  int resets = 0;

  static Expedition now();
  static const CopyMissionTemplateInfo* mission(int position);  // nullptr if there is no such mission

  int position(int slot) const { return chapter * BOSSES + slot; }  // slots count from 1
  bool inChapter() const { return (next - 1) / BOSSES == chapter; }
  bool beaten(int slot) const { return !inChapter() || position(slot) < next; }
  int chestKey() const { return position(BOSSES) + 1; }
  bool chestWaits() const { return !chestTaken && next == chestKey(); }
  int sweepPrice() const;  // gold that it costs to get the rewards of beaten bosses without a fight; 0 if there are none
  bool canReset() const { return resets > 0 && bestId != 0; }
};
