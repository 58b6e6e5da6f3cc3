// A post is an office that a player wins by defeating its guardian, and holds until another player wins it. There are two lists of posts,
// called "gods" and "demons", and a player can hold one post in each. Each defeat raises the guardian's level by one.

#include "protocol/posts.h"

#include "data/static/companions/drevo_template.h"
#include "data/static/copies/copy_template.h"
#include "engine/base/divide.h"
#include "engine/base/text.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/talk.h"
#include "sandbox/copies/copies.h"
#include "sandbox/map/sight.h"

namespace sandbox {
namespace {

// The stored posts are shared by the whole world, while the cooldowns belong to each hero. A
// challenge passes through admit(), which starts the cooldown, then planWaves(), which sets the
// guardian's level, and finally onEnded(), which records the player as a victim or calls
// appoint(). Attributes and looks are not stored with the hero but derived from the posts held, so
// a change of holder needs refreshHero().
class Posts : public CopyKind {
 public:
  explicit Posts(World& theWorld) : CopyKind(theWorld, {CopyId::SHENBANG, CopyId::MOBANG}, {}) {
    on(MessageType::DV_INFO, &Posts::showList);
    on(MessageType::DV_RESET_TIME, &Posts::skipCooldown);
  }

 private:
  static constexpr int COOLDOWN_SECONDS = 30 * 60;  // between two challenges

  struct Post {
    int64_t holderId = 0;
    int kills = 0, deaths = 0;          // of the guardian
    std::vector<int64_t> victims = {};  // ids, latest first
    void fields(auto& io) { io(holderId, kills, deaths, victims); }
  };
  struct AllPosts {
    std::map<int, Post> byId;
    void fields(auto& io) { io(byId); }
  };
  // Kept apart for each list, so a challenge among the gods does not delay one among the demons.
  struct Cooldowns {
    std::map<int, int> endsAtSeconds;  // by CopyId of the list
    void fields(auto& io) { io(endsAtSeconds); }
  };

  static const DrevoTemplateInfo* rowOf(const CopyMissionTemplateInfo& mission) {
    return allTemplates::drevoTemplate->getTemplateByMissionId(mission.missionId);
  }
  // Searches all posts, in ascending order of id. Posts whose id has no template are skipped.
  std::vector<const DrevoTemplateInfo*> postsOf(const Hero& hero) {
    std::vector<const DrevoTemplateInfo*> rows;
    for (auto& [id, post] : posts_.read().byId) {
      auto* row = allTemplates::drevoTemplate->getTemplate(id);
      if (row && post.holderId == hero.id) rows.push_back(row);
    }
    return rows;
  }

  // At first, every third post is held by one of the strongest bots.
  void onWorldOpened() override {
    auto& bots = world.bots.roster();
    for (auto& row : allTemplates::drevoTemplate->getTemplates()) {
      // The ids 1, 4 and 7 give the ranks 1, 2 and 3. With a roster of 10 bots, id 4 goes to
      // bots[8], and its victim is bots[6], the bot of twice that rank. The test against the
      // roster's size keeps the victim's index from falling below 0, so with 10 bots no rank
      // beyond 5 gets a post.
      auto botRank = static_cast<size_t>(row.id / 3 + 1);  // 1 is the strongest
      bool isForBot = row.id % 3 == 1 && botRank * 2 <= bots.size();
      // Posts that are already stored keep their holder and history when the world opens again.
      if (!isForBot || posts_.read().byId.contains(row.id)) continue;
      int64_t holderId = bots[bots.size() - botRank].id, victimId = bots[bots.size() - botRank * 2].id;
      posts_->byId[row.id] = {.holderId = holderId, .kills = 1, .deaths = 1, .victims = {victimId}};
    }
  }

  void addAttributes(const Hero& hero, Attributes& sum) override {
    for (auto* row : postsOf(hero)) sum.add(row->propers);
  }
  void fillFigure(const Hero& hero, FigureRecord& figure) override {
    for (auto* row : postsOf(hero)) figure.look.campIds.push_back(row->id);
  }

  // A vacant post, or one whose holder cannot be found, yields a record with only the id and the
  // guardian's counts. Victims who cannot be found are left out.
  PostRecord recordOf(int id, const Post& post) {
    PostRecord record{id};
    if (auto* hero = post.holderId ? world.hero(post.holderId) : nullptr)
      record = {id, hero->id, hero->server, hero->name, hero->career, world.sight.look(*hero)};
    record.killCount = post.kills;
    record.deadCount = post.deaths;
    for (int64_t victim : post.victims)
      if (auto* hero = world.hero(victim))
        record.beKillPlayer.push_back({hero->id, hero->server, hero->name, world.powers(*hero).combat()});
    return record;
  }

  void showList(Player& player, const CopyRequest& request) {
    DvInfo message{request.copyId, {}, cooldownEnd(player, request.copyId)};
    // Posts of both lists share one map, so the template's copyId decides which of them belong to
    // the requested list.
    for (auto& [id, post] : posts_.read().byId) {
      auto* row = allTemplates::drevoTemplate->getTemplate(id);
      if (row && row->copyId == request.copyId) message.posts.push_back(recordOf(id, post));
    }
    player.send(MessageType::DV_INFO, message);
  }

  ServerTime cooldownEnd(const Player& player, int copyId) { return ServerTime{valueAt(cooldowns_.read(player.id).endsAtSeconds, copyId)}; }

  // The cooldown is erased only if the payment succeeds. The answer with the current end goes out
  // in every case, so the client also learns the unchanged time after a refusal.
  void skipCooldown(Player& player, const CopyRequest& request) {
    if (cooldownEnd(player, request.copyId) <= world.now()) world.refuse(player, "现在就可以挑战");
    else if (world.pay(player, {gold(DvResetTime::PRICE)})) cooldowns_[player.id].endsAtSeconds.erase(request.copyId);
    player.send(MessageType::DV_RESET_TIME, {request.copyId, cooldownEnd(player, request.copyId)});
  }

  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    auto* row = rowOf(mission);
    // Zero or negative once the cooldown is over. For the message it is rounded up to minutes: 61
    // seconds left are shown as 2 minutes.
    int64_t secondsLeft = cooldownEnd(player, mission.copyId) - world.now();
    // A mission without a row in the template has no post to win, and the holder of a post cannot
    // challenge its own guardian.
    bool canChallenge = row && posts_->byId[row->id].holderId != player.id;
    if (!canChallenge || secondsLeft > 0) {
      world.refuse(player, canChallenge ? formatText("%s分钟后才能再次挑战", divideUp(secondsLeft, 60)) : "无法挑战这个神职");
      return false;
    }
    // The waiting time runs from admission, not from the end of the fight. refundEntry() removes
    // it again.
    cooldowns_[player.id].endsAtSeconds[mission.copyId] = world.nowSeconds() + COOLDOWN_SECONDS;
    return true;
  }

  void refundEntry(Run& run, int64_t heroId) override { cooldowns_[heroId].endsAtSeconds.erase(run.copy.copyId); }

  std::vector<Wave> planWaves(Run& run) override {
    // Dereferenced without a test because admit() turns away missions that have no row.
    auto& row = *rowOf(*run.mission);
    // With a needed level of 40 and 3 defeats so far, the guardian has level 43.
    return {Wave{Foe{row.monsterId, run.mission->needLevel + posts_->byId[row.id].deaths}}};
  }

  void onFighterDied(Run& run, Player&, Fighter&) override { copies().endRun(run, Run::lost); }

  void onEnded(Run& run, Player& player) override {
    constexpr int STAY_SECONDS = 5;
    auto& row = *rowOf(*run.mission);
    run.endsAt = world.now() + STAY_SECONDS;
    if (run.state == Run::won) return appoint(player, row);
    auto& post = posts_->byId[row.id];
    // Removing the older entry first keeps each victim in the list once. If player 5 loses and the
    // list is 7, 5, 9, it becomes 5, 7, 9.
    std::erase(post.victims, player.id);
    post.victims.insert(post.victims.begin(), player.id);
    ++post.kills;
    // The minimum with the current size lets this only shorten the list. A plain resize to the
    // maximum would pad it with ids of 0.
    post.victims.resize(std::min<size_t>(PostRecord::MAX_VICTIMS, post.victims.size()));
    player.send(MessageType::DV_RESULT, {false, post.kills});
  }

  // Gives the player the post, unless the player holds a better one of the same list: the lower the id, the better the post.
  void appoint(Player& player, const DrevoTemplateInfo& row) {
    // The reference stays valid while other posts are looked up below, since a std::map does not
    // move its entries.
    auto& post = posts_->byId[row.id];
    // Counted before the comparison of posts, so the guardian grows stronger even if the winner
    // keeps a better post.
    ++post.deaths;
    const DrevoTemplateInfo* previousPost = nullptr;  // in the same list
    for (auto* held : postsOf(player.hero))
      if (held->copyId == row.copyId) previousPost = held;
    // A holder of post 4 who wins post 7 stays in post 4, and post 7 keeps its holder. A holder of
    // post 7 who wins post 4 gives up post 7, which then is vacant.
    if (previousPost && previousPost->id < row.id) {
      world.showTip(player, "你仍担任更高的神职：" + previousPost->name);
      return player.send(MessageType::DV_RESULT, {true, previousPost->id});
    }
    if (previousPost) posts_->byId[previousPost->id].holderId = 0;
    int64_t oustedId = std::exchange(post.holderId, player.id);
    // Ids from FIRST_BOT_ID on get no mail, and neither does a post that was vacant.
    if (oustedId && oustedId < FIRST_BOT_ID)
      world.mail(oustedId, {"神职易主", formatText("%s取代了你的神职“%s”。", player.hero.name, row.name), {}});
    if (auto* ousted = world.player(oustedId); ousted && ousted->session) {
      // Must come after the change of holderId, because addAttributes() and fillFigure() read the
      // holders from posts_.
      world.refreshHero(*ousted);
      ousted->send(MessageType::DREVORANK_CHANGE, {row.id, player.hero.name});
    }
    world.refreshHero(player);
    player.send(MessageType::DV_RESULT, {true, row.id});
    // Half a minute later, because the player should see the result first.
    world.talk.announceLater(player.hero, {.code = NoticeCode::drevoKillBoss, .templateId = row.id});
  }

  PerWorld<AllPosts> posts_{world, "posts"};
  PerHero<Cooldowns> cooldowns_{world, "postWaits"};
};

}  // namespace

void Features::addPosts(World& world) { world.feature<Posts>(); }

}  // namespace sandbox
