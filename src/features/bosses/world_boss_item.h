#pragma once
// The card of a boss: who it is, and whether it is present or when it will appear.
#include "protocol/bosses.h"
#include "ui/kit/view.h"

class WorldBossItem : public View {
 public:
  explicit WorldBossItem(bool isElite);
  void setData(const WorldBossInfo* boss);  // nullptr shows an empty card
  int bossId() const { return bossId_; }    // 0 if the card is empty

 private:
  void showEmptyCard();
  void showState(bool isPresent, const std::string& absenceText);

  bool isElite_;
  int bossId_ = 0;
};
