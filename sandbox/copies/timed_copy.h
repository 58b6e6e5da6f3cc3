#pragma once
// A scheduled copy that all players share. Its icon appears ten minutes ahead; on the trial server it is always open. A round lasts as long
// as the copy's table row says, and everybody who is inside at its end wins.
#include "sandbox/copies/copy_kind.h"
#include "sandbox/kept.h"

struct WarTime;

namespace sandbox {

bool isOldEnough(const Player& player, int iconId);  // for that event of the calendar: nobody is called in vain

class TimedCopy : public CopyKind {
 public:
  struct Hours {
    int iconId = 0;
    int from = 0, to = 0;  // s of the day
  };
  static constexpr int at(int hour, int minute = 0) { return (hour * 60 + minute) * 60; }

  TimedCopy(World& theWorld, int copyId, std::vector<Hours> hours);

 protected:
  virtual MapPoint arrival(Run& run, Player& player) { return CopyKind::placeFor(run, player); }
  virtual std::string obstacle(const Player&) { return {}; }  // why he cannot come, and is not called; empty: he can
  bool admit(Player& player, const CopyMissionTemplateInfo&) override;
  void timeUp(Run& run) override;
  void newDay(Player& player) override {
    if (!runOf(player)) told_[player] = {};  // whose client has let yesterday's icon go
  }

 private:
  struct Notice {
    int iconId = 0;  // 0: none
    bool running = false;
    int from = 0, to = 0;
    bool operator==(const Notice&) const = default;
  };
  Notice current() const;
  std::string nextRound() const;
  bool mayCome(const Player& player, int iconId);
  void tell(Player& player, Notice notice);
  MapPoint placeFor(Run& run, Player& player) final;
  void everySecond() override;

  const int copyId_;
  std::vector<Hours> hours_;
  PerVisit<Notice> told_;
};

// Those who have a share in a run, the highest score first.
std::vector<int64_t> byScore(const Run& run);
int placeOf(const Run& run, int64_t heroId);  // in that order, from 1

}  // namespace sandbox
