// Lets a hero buy back the experience of missed days: half of it for copper, all of it for gold.
#include <algorithm>

#include "data/static/hero/experience_template.h"
#include "protocol/welfare.h"
#include "sandbox/saved_data.h"

namespace sandbox {
namespace {

class LostExperience : public Feature {
 public:
  explicit LostExperience(World& theWorld) : Feature(theWorld) {
    on(MessageType::LOSS_INFO, [this](Player& player) { player.send(MessageType::LOSS_INFO, {lostExperience(player.hero)}); });
    on(MessageType::LOSS_FETCH, &LostExperience::buyBack);
  }

 private:
  static constexpr int MAX_MISSED_DAYS = 7, GOLD_PER_DAY = 20, COPPER_PER_DAY = 20'000;

  struct Absence {
    int lastDay = 0, missedDays = 0;
    void fields(auto& io) { io(lastDay, missedDays); }
  };

  void onNewDay(Player& player) override { countMissedDays(player); }
  void onLogin(Player& player) override { countMissedDays(player); }

  void countMissedDays(Player& player) {
    auto& absence = absences_[player.id];
    int previousDay = std::exchange(absence.lastDay, world.today());
    if (previousDay > 0) absence.missedDays = std::min(MAX_MISSED_DAYS, absence.missedDays + std::max(0, world.today() - previousDay - 1));
  }

  int lostExperience(const Hero& hero) {  // a tenth of the next level's experience for each missed day
    return static_cast<int>(absences_.read(hero.id).missedDays * allTemplates::experienceTemplateList->expToNextLevel(hero.level) / 10);
  }

  void buyBack(Player& player, const LossFetchRequest& request) {
    int missedDays = absences_.read(player.id).missedDays;
    int exp = lostExperience(player.hero);
    if (exp == 0) return world.refuse(player, "没有可找回的经验");  // at the highest level, nothing is ever lost
    if (!world.pay(player, {request.forGold ? gold(GOLD_PER_DAY * missedDays) : copper(COPPER_PER_DAY * missedDays)})) return;
    absences_[player.id].missedDays = 0;
    world.give(player, {experience(request.forGold ? exp : exp / 2)});
    player.send(MessageType::LOSS_FETCH);
  }

  PerHero<Absence> absences_{world, "lostExperience"};
};

}  // namespace

void Features::addLostExperience(World& world) { world.feature<LostExperience>(); }

}  // namespace sandbox
