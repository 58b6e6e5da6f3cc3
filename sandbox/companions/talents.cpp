// Talents of pet and mount, runes of the wing, and the random draws that raise the attributes of the god weapon.
#include "data/static/companions/companion_template.h"
#include "sandbox/companions/companions.h"

namespace sandbox {

class Talents : public Feature {
 public:
  explicit Talents(World& theWorld) : Feature(theWorld) {
    on(MessageType::RIDER_TALENTUPDATE, &Talents::raiseTalent);
    on(MessageType::WING_TALENTUPDATE, &Talents::raiseRune);
    on(MessageType::GOD_TALENT_UP_LEVEL, &Talents::drawForGodWeapon);
  }

 private:
  static constexpr int TALENT_COUNT = std::tuple_size_v<SlotLevels>;
  static constexpr int GOLD_PER_EXTRA_DRAW = GodTalentUpdate::GOLD_PER_EXTRA_DRAW, WISH_PER_DRAW = 10;
  // Repeated entries serve as weights: 1 takes six of the twelve places, 8 only one.
  static constexpr std::array USUAL_MULTIPLIERS = {1, 1, 1, 1, 1, 1, 2, 2, 3, 4, 5, 8};
  static constexpr std::array LUCKY_MULTIPLIERS = {10, 10, 15, 20, 25, 30};

  struct Draws {
    int unused = 0, wish = 0;
    int extraDrawsUsed = 0;  // extra draws used so far; players get them for buying gold
    void fields(auto& io) { io(unused, wish, extraDrawsUsed); }
  };

  Companions& companions() { return world.feature<Companions>(); }

  // Sends the refusal itself, so callers just return when the result is false.
  bool checkStage(Player& player, CompanionKind::Kind kind) {
    if (companions().read(player.hero, kind).stage >= CompanionStage::MIN_FOR_TALENTS) return true;
    world.refuse(player, "达到二阶后开启");
    return false;
  }

  // Runes are not sent here, because the wing's own update message already contains them.
  void onLogin(Player& player) override {
    for (auto kind : {CompanionKind::pet, CompanionKind::rider})
      if (companions().read(player.hero, kind).stage) sendTalents(player, kind);
    sendDraws(player);
  }
  // The number of draws made today is kept per day, so the client needs the new count.
  void onNewDay(Player& player) override { sendDraws(player); }
  void onDeed(Player& player, const Deed& deed) override {
    if (deed.kind == Deed::recharged) sendDraws(player);
  }

  // Serves the pet as well as the mount, despite the message type; the kind in the record tells
  // them apart.
  void sendTalents(Player& player, CompanionKind::Kind kind) {
    player.send(MessageType::RIDER_TALENTUPDATE, {{{kind, toTalentLevels(companions().read(player.hero, kind).talentLevels)}}});
  }

  void raiseTalent(Player& player, const TalentRequest& request) {
    if (!CompanionKind::hasTalents(request.kind) || request.slotNumber < 1 || request.slotNumber > TALENT_COUNT || request.levels < 1)
      return world.reportInvalidRequest(player, "raises a talent that does not exist");
    if (!checkStage(player, request.kind)) return;
    // A reference into the saved state, so it must not change before the payment has succeeded.
    int& level = companions().stateOf(player, request.kind).talentLevels[request.slotNumber - 1];
    if (level + request.levels > TalentRules::MAX_LEVEL) return world.refuse(player, "该天赋已满级");
    int itemCount = 0;
    // Each level has its own price. Raising a talent from 2 by 3 levels adds up the prices of
    // levels 3, 4 and 5.
    for (int step = 1; step <= request.levels; ++step) itemCount += TalentRules::getNeedCounts(level + step);
    if (!world.pay(player, {{TalentRules(request.kind).itemId(request.slotNumber), itemCount}})) return;
    level += request.levels;
    // Needed besides refresh(), whose messages for pet and mount contain no talent levels.
    sendTalents(player, request.kind);
    companions().refresh(player, request.kind);
  }

  void raiseRune(Player& player, const RuneRequest& request) {
    // Unlike talents, runes allow slot 0, which is the main rune.
    if (request.slotNumber < 0 || request.slotNumber > TALENT_COUNT || request.levels < 1)
      return world.reportInvalidRequest(player, "raises a rune that does not exist");
    if (!checkStage(player, CompanionKind::wing)) return;
    auto& wing = companions().stateOf(player, CompanionKind::wing);
    Runes runes{wing.mainRune, wing.talentLevels};
    // INT32_MAX stands for an unlimited supply of items, so this tests only what the rune rules
    // permit. Whether the player has the items is left to pay().
    if (request.levels > runes.affordableLevels(request.slotNumber, INT32_MAX)) return world.refuse(player, "该符文现在无法升级");
    if (!world.pay(player, {{runes.itemForNextLevel(request.slotNumber), runes.itemsForLevels(request.slotNumber, request.levels)}}))
      return;
    // The main rune has a field of its own; the others are stored from index 0, so slot 1 is the
    // first entry.
    int& level = request.slotNumber == Runes::MAIN ? wing.mainRune : wing.talentLevels[request.slotNumber - 1];
    level += request.levels;
    companions().refresh(player, CompanionKind::wing);
  }

  // Both numbers are running totals, so unused extra draws remain on later days. Someone who has
  // bought 2.5 times the required gold and used one extra draw has 2 - 1 = 1 left.
  int extraDrawsLeft(Player& player) { return player.hero.boughtGold / GOLD_PER_EXTRA_DRAW - draws_.read(player.id).extraDrawsUsed; }

  // `times` is the multiplier of the draw just made, or 0 if only the current state is reported.
  void sendDraws(Player& player, int times = 0) {
    auto& draws = draws_.read(player.id);
    GodTalentUpdate update{.times = times,
                           .todayTimes = drawsToday_.read(player.id),
                           .rechargeTimes = extraDrawsLeft(player),
                           .recharge = player.hero.boughtGold % GOLD_PER_EXTRA_DRAW,
                           .wish = draws.wish};
    auto god = companions().read(player.hero, CompanionKind::god);
    for (auto [id, value] : god.drawnProperties) update.values.push_back({id, value});
    player.send(MessageType::GOD_TALENT_UP_LEVEL, update);
  }

  void drawForGodWeapon(Player& player) {
    if (!checkStage(player, CompanionKind::god)) return;
    auto& table = *allTemplates::godTalentTemplateList;
    auto& draws = draws_[player.id];
    int& drawsToday = drawsToday_[player.id];
    auto* row = table.nextDrawAfter(drawsToday);
    // Extra draws come into play only when the daily ones are used up. They leave drawsToday
    // unchanged, so each of them gets the same table row.
    bool isExtra = drawsToday >= table.drawsPerDay();
    if (!row || (isExtra && extraDrawsLeft(player) < 1)) return world.refuse(player, "今日唤灵次数已用完");
    // Paid before anything is counted, so a failed payment costs neither a draw nor wish points.
    if (row->cost > 0 && !world.pay(player, {gold(row->cost)})) return;
    int& usedDraws = isExtra ? draws.extraDrawsUsed : drawsToday;
    ++usedDraws;
    // Tested before the points are added: the draw that fills the wish is still a usual one, and
    // the next is lucky and empties it. If 100 were full, ten usual draws would make the eleventh
    // lucky.
    bool isLucky = draws.wish >= GodTalentUpdate::FULL_WISH;
    draws.wish = isLucky ? 0 : draws.wish + WISH_PER_DRAW;
    int times = isLucky ? world.randomElement(LUCKY_MULTIPLIERS) : world.randomElement(USUAL_MULTIPLIERS);
    // The gains add up over all draws and stay. A gain of 20 with the multiplier 5 adds 100.
    for (auto& gain : row->attrList)
      companions().stateOf(player, CompanionKind::god).drawnProperties[gain.propertyId] += static_cast<int>(gain.propertyValue) * times;
    // Must follow the loop above, because the message also contains the new totals of the drawn
    // attributes.
    sendDraws(player, times);
    companions().refresh(player, CompanionKind::god);
  }

  PerHero<Draws> draws_{world, "godDraws"};
  PerDay<int> drawsToday_{world, "godDraws"};
};

void Features::addTalents(World& world) { world.feature<Talents>(); }

}  // namespace sandbox
