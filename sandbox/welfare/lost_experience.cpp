// Lets a hero buy back the experience of missed days: half of it for copper, all of it for gold.
#include <algorithm>

#include "data/static/hero/experience_template.h"
#include "protocol/welfare.h"
#include "sandbox/kept.h"

namespace sandbox {
namespace {

class LostExperience : public Topic {
 public:
  explicit LostExperience(World& theWorld) : Topic(theWorld) {
    on(MessageType::LOSS_INFO, [this](Player& player) { player.send(MessageType::LOSS_INFO, LossInfo{lostBy(player.hero)}); });
    on(MessageType::LOSS_FETCH, &LostExperience::buyBack);
  }

 private:
  static constexpr int MOST_DAYS = 7, GOLD_A_DAY = 20, COPPER_A_DAY = 20'000;

  struct Absence {
    int lastDay = 0, missedDays = 0;
    void fields(auto& io) { io(lastDay, missedDays); }
  };

  void newDay(Player& player) override { loggedIn(player); }
  void loggedIn(Player& player) override {
    auto& absence = absences_[player.id];
    int last = std::exchange(absence.lastDay, world.today());
    if (last > 0) absence.missedDays = std::min(MOST_DAYS, absence.missedDays + std::max(0, world.today() - last - 1));
  }

  int lostBy(const Hero& hero) {  // a tenth of the next level's experience for each missed day
    return static_cast<int>(absences_.read(hero.id).missedDays * allTemplates::experienceTemplateList->stepAfter(hero.level) / 10);
  }

  void buyBack(Player& player, const GiftRequest& request) {
    int days = absences_.read(player.id).missedDays, lost = lostBy(player.hero);
    bool forGold = request.which == 1;
    if (lost == 0) return world.refuse(player, "没有可找回的经验");  // at the highest level, nothing is ever lost
    if (!world.pay(player, {forGold ? gold(GOLD_A_DAY * days) : copper(COPPER_A_DAY * days)})) return;
    absences_[player.id].missedDays = 0;
    world.give(player, {experience(forGold ? lost : lost / 2)});
    player.send(MessageType::LOSS_FETCH);
  }

  PerHero<Absence> absences_{world, "lostExperience"};
};

}  // namespace

template class Listed<LostExperience>;

}  // namespace sandbox
