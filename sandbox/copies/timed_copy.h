#pragma once
// A dungeon that all players share, with rounds at fixed hours. The icon of a round appears ten minutes before it. Players of the trial
// server can enter at any hour. The dungeon's table row says how long a round lasts. Unless a subclass decides otherwise, everybody who is
// inside at the end of the round gets the reward.
#include "sandbox/copies/copy_kind.h"
#include "sandbox/event_hours.h"
#include "sandbox/saved_data.h"

struct WarTime;

namespace sandbox {

class TimedCopy : public CopyKind {
 public:
  TimedCopy(World& theWorld, int copyId, std::vector<int> iconIds);  // an icon for each of the day's rounds

 protected:
  virtual std::string refusalReason(const Player&) { return {}; }  // empty if the player may enter and sees the icon
  bool admit(Player& player, const CopyMissionTemplateInfo&) override;
  // Sends the time to which the client's exit button counts down. A subclass that overrides this must call it.
  void onEntering(Run& run, Player& player) override;
  void onTimeUp(Run& run) override;
  void onNewDay(Player& player) override {
    if (!runOf(player)) sentIcons_[player] = {};  // the client has removed the icon, so it must be sent again
  }

 private:
  struct Icon {
    int id = 0;  // 0 = no icon
    bool isRunning = false;
    int from = 0, to = 0;
    bool operator==(const Icon&) const = default;
  };
  Icon currentIcon() const;
  std::string nextRoundText() const;
  bool mayEnter(const Player& player, int iconId);
  void sendIcon(Player& player, Icon icon);
  void onSecond() override;

  const int copyId_;
  const std::vector<int> iconIds_;
  PerVisit<Icon> sentIcons_;
};

// Ids of the heroes who take part in the dungeon, the highest score first.
std::vector<int64_t> heroesByScore(const Run& run);
int rankOf(const Run& run, int64_t heroId);  // by score, counted from 1

}  // namespace sandbox
