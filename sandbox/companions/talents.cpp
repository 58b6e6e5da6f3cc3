// Talents of pet and mount, runes of the wing, and the random draws that raise the attributes of the god weapon.
#include "data/static/companions/companion_template.h"
#include "sandbox/companions/companions.h"

namespace sandbox {

class Talents : public Topic {
 public:
  explicit Talents(World& theWorld) : Topic(theWorld) {
    on(MessageType::RIDER_TALENTUPDATE, &Talents::raiseTalent);
    on(MessageType::WING_TALENTUPDATE, &Talents::raiseRune);
    on(MessageType::GOD_TALENT_UP_LEVEL, &Talents::draw);
  }

 private:
  static constexpr int PLACES = std::tuple_size_v<PlaceLevels>;
  static constexpr int GOLD_FOR_A_DRAW = 100, FULL_WISH = 100, WISH_OF_A_DRAW = 10;
  static constexpr std::array USUAL_TIMES = {1, 1, 1, 1, 1, 1, 2, 2, 3, 4, 5, 8};
  static constexpr std::array LUCKY_TIMES = {10, 10, 15, 20, 25, 30};

  struct Draws {
    int unused = 0, wish = 0;
    int extra = 0;  // extra draws used so far; players get them for buying gold
    void fields(auto& io) { io(unused, wish, extra); }
  };

  Companions& companions() { return world.topic<Companions>(); }

  bool isRipe(Player& player, int kind) {
    if (companions().read(player.hero, kind).stage >= CompanionStage::TALENTS) return true;
    world.refuse(player, "达到二阶后开启");
    return false;
  }

  void loggedIn(Player& player) override {
    for (int kind : {CompanionKind::pet, CompanionKind::rider})
      if (companions().read(player.hero, kind).stage) tellTalents(player, kind);
    tellDraws(player);
  }
  void newDay(Player& player) override { tellDraws(player); }
  void did(Player& player, const Deed& deed) override {
    if (deed.kind == Deed::recharged) tellDraws(player);
  }

  void tellTalents(Player& player, int kind) {
    player.send(MessageType::RIDER_TALENTUPDATE, TalentUpdate{{{kind, levelsOnTheWire(companions().read(player.hero, kind).places)}}});
  }

  void raiseTalent(Player& player, const TalentRequest& request) {
    if (!CompanionKind::hasTalents(request.kind) || request.place < 1 || request.place > PLACES || request.levels < 1)
      return world.complain(player, "raises a talent that there is not");
    if (!isRipe(player, request.kind)) return;
    int& level = companions().of(player, request.kind).places[static_cast<size_t>(request.place - 1)];
    if (level + request.levels > TalentRules::TOP_LEVEL) return world.refuse(player, "该天赋已满级");
    int need = 0;
    for (int step = 1; step <= request.levels; ++step) need += TalentRules::getNeedCounts(level + step);
    if (!world.pay(player, {{TalentRules(request.kind).item(request.place), need}})) return;
    level += request.levels;
    tellTalents(player, request.kind);
    companions().changed(player, request.kind);
  }

  void raiseRune(Player& player, const RuneRequest& request) {
    if (request.place < 0 || request.place > PLACES || request.levels < 1) return world.complain(player, "raises a rune that there is not");
    if (!isRipe(player, CompanionKind::wing)) return;
    auto& wing = companions().of(player, CompanionKind::wing);
    Runes runes{wing.mainRune, wing.places};
    if (request.levels > runes.affordableLevels(request.place, INT32_MAX)) return world.refuse(player, "该符文现在无法升级");
    if (!world.pay(player, {{runes.item(request.place), runes.price(request.place, request.levels)}})) return;
    (request.place == Runes::MAIN ? wing.mainRune : wing.places[static_cast<size_t>(request.place - 1)]) += request.levels;
    companions().changed(player, CompanionKind::wing);
  }

  int extraDrawsLeft(Player& player) { return player.hero.charged / GOLD_FOR_A_DRAW - draws_.read(player.id).extra; }

  void tellDraws(Player& player, int times = 0) {
    auto& draws = draws_.read(player.id);
    GodTalentUpdate update{times, today_.read(player.id), extraDrawsLeft(player), player.hero.charged % GOLD_FOR_A_DRAW, draws.wish, {}};
    auto god = companions().read(player.hero, CompanionKind::god);
    for (auto [id, value] : god.drawn) update.values.push_back({id, value});
    player.send(MessageType::GOD_TALENT_UP_LEVEL, update);
  }

  void draw(Player& player) {
    if (!isRipe(player, CompanionKind::god)) return;
    auto& table = *allTemplates::godTalentTemplateList;
    auto& draws = draws_[player.id];
    int& today = today_[player.id];
    auto* row = table.drawAfter(today);
    bool extra = today >= table.drawsADay();
    if (!row || (extra && extraDrawsLeft(player) < 1)) return world.refuse(player, "今日唤灵次数已用完");
    if (row->cost > 0 && !world.pay(player, {gold(row->cost)})) return;
    ++(extra ? draws.extra : today);
    bool lucky = draws.wish >= FULL_WISH;
    draws.wish = lucky ? 0 : draws.wish + WISH_OF_A_DRAW;
    int times = lucky ? world.anyOf(LUCKY_TIMES) : world.anyOf(USUAL_TIMES);
    for (auto& gain : row->attrList)
      companions().of(player, CompanionKind::god).drawn[gain.propertyId] += static_cast<int>(gain.propertyValue) * times;
    tellDraws(player, times);
    companions().changed(player, CompanionKind::god);
  }

  PerHero<Draws> draws_{world, "godDraws"};
  PerDay<int> today_{world, "godDraws"};
};

template class Listed<Talents>;

}  // namespace sandbox
