// The purgatory tower: floor after floor until the hero dies or runs out of time, a chest every ten floors, and one reset a day.
#include "data/model/copies/copy_kinds.h"
#include "data/static/copies/copy_template.h"
#include "data/static/goods/goods_template.h"
#include "sandbox/chat/small_talk.h"
#include "sandbox/chat/talk.h"
#include "sandbox/copies/copies.h"
#include "sandbox/map/sight.h"

namespace sandbox {
namespace {

class Purgatory : public CopyKind {
 public:
  explicit Purgatory(World& theWorld) : CopyKind(theWorld, {ID}, {.keepsProgress = true}) {
    world.topic<SmallTalk>().news.push_back([this](const Hero& bot) { return best(bot) > 0 ? newsOf(bot) : PlayerNotice{}; });
  }

 private:
  static constexpr int ID = CopyId::LIANYU, MINION = 10821, FLOORS_TO_A_CHEST = 10, LEAP = 5;
  static constexpr int SWEEP_FROM_VIP = 5, SWEEP_PRICE = 20, STRENGTH_STONE = 101001;
  struct Climber {
    int chests = 0;  // one bit for each chest that was taken
    void fields(auto& io) { io(chests); }
  };

  static int floorOf(int missionId) {
    auto* tower = allTemplates::copyTemplateList->getTemplate(ID);
    return tower ? std::max(1, tower->missionIdToIndex(missionId)) : 1;
  }
  int next(const Player& player) { return floorOf(copies().progress(player).today[ID]); }
  int best(const Hero& hero) { return hero.isBot() ? std::max(0, hero.level - 40) : floorOf(copies().bestMission(hero, ID)) - 1; }

  PlayerNotice newsOf(const Hero& hero) { return {.code = NoticeCode::lianyuNotice, .value = best(hero)}; }

  void cameFurther(Player& player) override {
    auto isAsFar = [&](auto* other) { return other->id != player.id && best(*other) >= best(player.hero); };
    if (std::ranges::none_of(world.everybody(), isAsFar)) world.talk.report(player.hero, newsOf(player.hero));
  }

  int positionFor(Player& player, int) override { return missionAt(ID, next(player)) ? next(player) : 1; }

  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    if (floorOf(mission.missionId) != next(player)) return world.refuse(player, "你已登上塔顶"), false;
    return true;
  }

  std::vector<Wave> plan(Run& run) override {
    int level = run.mission->needLevel + floorOf(run.mission->missionId) / 2;
    return {{{MINION, level}, {MINION, level}, {run.mission->bossId ? run.mission->bossId : MINION, level}}};
  }

  // A hero who beats floor 5, 10, 15 and so on in a quarter of the time goes up five floors instead of one, but only to a floor that this
  // hero has beaten before.
  void cleared(Run& run) override {
    auto& player = *copies().members(run).front();
    int floor = floorOf(run.mission->missionId), took = run.copy.copyTime - (run.endsAt - world.seconds());
    bool leaps = floor % LEAP == 0 && floor + LEAP <= best(player.hero) && took * 4 <= run.copy.copyTime;
    int to = floor + (leaps ? LEAP : 1);
    if (!missionAt(ID, to)) return copies().end(run, Run::won);
    Goods goods;
    for (; floor < to; ++floor) copies().passUnfought(player, *missionAt(ID, floor), goods);
    copies().gain(run, player, goods);
    run.mission = missionAt(ID, to);
    auto& share = run.shares[player.id];
    player.send(MessageType::COPY_MJ_INFO, CopyMjInfo{to, static_cast<int>(run.copy.missions.size()), share.exp, share.copper});
    copies().setClock(run, run.copy.copyTime);
    begin(run);
  }

  void fell(Run& run, Player& player, Fighter&) override {
    copies().end(run, Run::lost);
    if (run.shares[player.id].copper == 0) world.tip(player, "你被击败了，未能通过本层");  // without rewards, the client shows no result
  }

  void ended(Run& run, Player& player) override {
    constexpr int READS_FOR = 10;       // seconds until the dungeon closes; normally the player leaves earlier
    if (run.state == Run::won) return;  // the client itself says that the top is reached, and leaves
    if (run.shares[player.id].copper > 0) run.endsAt = world.seconds() + READS_FOR;
    showResult(run, player);
  }

  void leaving(Run& run, Player& player) override {
    if (run.state != Run::lost) showResult(run, player);
  }

  void showResult(Run& run, Player& player) {
    auto& share = run.shares[player.id];
    player.send(MessageType::COPY_DEFENCEDAWARD, CopyDefencedaward{ID, next(player), share.copper, share.exp});
  }

  void showChests(Player& player, int) override {
    player.send(MessageType::COPY_MISSION_AWARD_LIST,
                CopyMissionAwardList{ID, climbers_.read(player.id).chests, !hasReset_.read(player.id)});
  }

  void takeChest(Player& player, int key) override {
    int chest = key / FLOORS_TO_A_CHEST;
    if (chest < 1 || chest > CopyLYInfo::MAX || best(player.hero) < chest * FLOORS_TO_A_CHEST)
      return world.refuse(player, "宝箱现在还不能领取");
    int bit = 1 << (chest - 1);
    if (climbers_.read(player.id).chests & bit) return world.refuse(player, "宝箱已经领取过了");
    climbers_[player.id].chests |= bit;
    world.give(player, {{CopyLYInfo::getAwardId(chest), 1}});
    showChests(player, ID);
  }

  Use use(Player& player, const GoodsTemplateInfo& goods, int count) override {
    int chest = goods.templateId - CopyLYInfo::getAwardId(0);
    if (chest < 1 || chest > CopyLYInfo::MAX) return Use::notMine;
    world.give(player, times({{STRENGTH_STONE, 5}, boundGold(20), copper(10000)}, chest * count));
    return Use::used;
  }

  void reset(Player& player) override {
    auto& his = copies().progress(player);
    if (std::exchange(hasReset_[player.id], true)) return world.refuse(player, "今日重置次数已用完");
    player.send(MessageType::COPY_MISSION_RESET, CopyMissionReset{{ID, his.best[ID], his.today[ID] = 0}});
    showChests(player, ID);
  }

  std::optional<Goods> sweep(Player& player) override {
    int from = next(player), to = best(player.hero);
    if (player.hero.vipLevel() < SWEEP_FROM_VIP || from > to) return world.refuse(player, "现在无法扫荡"), std::nullopt;
    if (!world.pay(player, {gold(SWEEP_PRICE)})) return {};
    Goods goods;
    for (int floor = from; floor <= to; ++floor) copies().passUnfought(player, *missionAt(ID, floor), goods);
    return goods;
  }

  void showKings(Player& player, int) override {
    auto heroes = world.everybody();
    std::ranges::stable_sort(heroes, std::greater(), [this](auto* hero) { return best(*hero); });
    CopyKingRecord message{.copyId = ID};
    for (int rank = 1; auto* hero : heroes) {
      auto* mission = missionAt(ID, best(*hero));
      if (!mission) break;
      if (rank <= 3) message.missions.push_back({.missionId = mission->missionId, .players = {world.sight.link(*hero)}});
      if (hero->id == player.id) message.myRank = rank;
      ++rank;
    }
    player.send(MessageType::COPY_KING_INFO, message);
  }

  void newDay(Player& player) override { showChests(player, ID); }

  PerHero<Climber> climbers_{world, "purgatory"};
  PerDay<bool> hasReset_{world, "purgatory"};
};

}  // namespace

template class Listed<Purgatory>;

}  // namespace sandbox
