#pragma once
// A dungeon that all players share, with rounds at fixed hours. Its icon appears ten minutes before a round. Players of the trial server
// can enter at any hour. The dungeon's table row says how long a round lasts. Unless a subclass decides otherwise, everybody who is inside
// at the end of the round gets the reward.
#include "sandbox/copies/copy_kind.h"
#include "sandbox/kept.h"

struct WarTime;

namespace sandbox {

bool isOldEnough(const Player& player, int iconId);  // whether the player's level is high enough for the event with this icon

class TimedCopy : public CopyKind {
 public:
  struct Hours {
    int iconId = 0;
    int from = 0, to = 0;  // seconds since midnight
  };
  static constexpr int at(int hour, int minute = 0) { return (hour * 60 + minute) * 60; }

  TimedCopy(World& theWorld, int copyId, std::vector<Hours> hours);

 protected:
  virtual MapPoint arrival(Run& run, Player& player) { return CopyKind::placeFor(run, player); }
  virtual std::string obstacle(const Player&) { return {}; }  // why the player cannot enter, and sees no icon; empty if the player can
  bool admit(Player& player, const CopyMissionTemplateInfo&) override;
  void timeUp(Run& run) override;
  void newDay(Player& player) override {
    if (!runOf(player)) told_[player] = {};  // the client has removed the icon, so it must be sent again
  }

 private:
  struct Notice {
    int iconId = 0;  // 0 = no icon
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

// Ids of the heroes who take part in the dungeon, the highest score first.
std::vector<int64_t> byScore(const Run& run);
int placeOf(const Run& run, int64_t heroId);  // rank of the hero by score, counted from 1

}  // namespace sandbox
