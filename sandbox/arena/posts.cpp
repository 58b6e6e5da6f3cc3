// A post is an office that a player wins by defeating its guardian, and holds until another player wins it. There are two lists of posts,
// called "gods" and "demons", and a player can hold one post in each. Each defeat raises the guardian's level by one.

#include "protocol/posts.h"

#include "data/static/companions/drevo_template.h"
#include "data/static/copies/copy_template.h"
#include "engine/base/text.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/talk.h"
#include "sandbox/copies/copies.h"
#include "sandbox/map/sight.h"

namespace sandbox {
namespace {

class Posts : public CopyKind {
 public:
  explicit Posts(World& theWorld) : CopyKind(theWorld, {CopyId::SHENBANG, CopyId::MOBANG}, {}) {
    on(MessageType::DV_INFO, &Posts::showList);
    on(MessageType::DV_RESET_TIME, &Posts::endWait);
  }

 private:
  static constexpr int WAIT = 30 * 60;  // seconds between two challenges
  static constexpr size_t VICTIMS = 3;

  struct Post {
    int64_t holder = 0;
    int kills = 0, deaths = 0;
    std::vector<int64_t> victims = {};  // latest first
    void fields(auto& io) { io(holder, kills, deaths, victims); }
  };
  struct All {
    std::map<int, Post> byId;
    void fields(auto& io) { io(byId); }
  };
  struct Waits {
    std::map<int, int> ends;  // by CopyId of the list: server time in seconds when the wait ends
    void fields(auto& io) { io(ends); }
  };

  static const DrevoTemplateInfo* jobOf(const CopyMissionTemplateInfo& mission) {
    return allTemplates::drevoTemplate->getTemplateByMissionId(mission.missionId);
  }
  template <class Visit>
  void forPostsOf(const Hero& hero, Visit visit) {
    for (auto& [id, post] : posts_.read().byId)
      if (auto* job = post.holder == hero.id ? allTemplates::drevoTemplate->getTemplate(id) : nullptr) visit(*job);
  }

  // At first, every third post is held by one of the strongest bots.
  void opened() override {
    auto& bots = world.bots.roster();
    for (auto& job : allTemplates::drevoTemplate->getTemplates()) {
      auto back = static_cast<size_t>(job.id / 3 + 1);
      if (job.id % 3 == 1 && back * 2 <= bots.size() && !posts_.read().byId.contains(job.id))
        posts_->byId[job.id] = {bots[bots.size() - back].id, 1, 1, {bots[bots.size() - back * 2].id}};
    }
  }

  void addPowers(const Hero& hero, Attributes& sum) override {
    forPostsOf(hero, [&](auto& job) { sum.add(job.propers); });
  }
  void dress(const Hero& hero, FigureRecord& figure) override {
    forPostsOf(hero, [&](auto& job) { figure.look.campIds.push_back(job.id); });
  }

  PostRecord recordOf(int id, const Post& post) {
    PostRecord record{id};
    if (auto* hero = post.holder ? world.hero(post.holder) : nullptr)
      record = {id, hero->id, hero->server, hero->name, hero->career, world.sight.look(*hero)};
    record.killCount = post.kills;
    record.deadCount = post.deaths;
    for (int64_t victim : post.victims)
      if (auto* hero = world.hero(victim))
        record.beKillPlayer.push_back({hero->id, hero->server, hero->name, world.powers(*hero).combat()});
    return record;
  }

  void showList(Player& player, const CopyRequest& request) {
    DvInfo message{request.copyId, {}, waitEnds(player, request.copyId)};
    for (auto& [id, post] : posts_.read().byId)
      if (auto* job = allTemplates::drevoTemplate->getTemplate(id); job && job->copyId == request.copyId)
        message.posts.push_back(recordOf(id, post));
    player.send(MessageType::DV_INFO, message);
  }

  int waitEnds(const Player& player, int copyId) {
    auto& ends = waits_.read(player.id).ends;
    return ends.contains(copyId) ? ends.at(copyId) : 0;
  }

  void endWait(Player& player, const CopyRequest& request) {
    if (waitEnds(player, request.copyId) <= world.seconds()) world.refuse(player, "现在就可以挑战");
    else if (world.pay(player, {gold(DvResetTime::PRICE)})) waits_[player.id].ends.erase(request.copyId);
    player.send(MessageType::DV_RESET_TIME, DvResetTime{request.copyId, waitEnds(player, request.copyId)});
  }

  bool admit(Player& player, const CopyMissionTemplateInfo& mission) override {
    auto* job = jobOf(mission);
    if (!job || posts_->byId[job->id].holder == player.id) return world.refuse(player, "无法挑战这个神职"), false;
    if (int wait = waitEnds(player, mission.copyId) - world.seconds(); wait > 0)
      return world.refuse(player, filled("%s分钟后才能再次挑战", (wait + 59) / 60)), false;
    waits_[player.id].ends[mission.copyId] = world.seconds() + WAIT;
    return true;
  }

  void giveBack(Run& run, int64_t heroId) override { waits_[heroId].ends.erase(run.copy.copyId); }

  std::vector<Wave> plan(Run& run) override {
    auto& job = *jobOf(*run.mission);
    return {Wave{Foe{job.monsterId, run.mission->needLevel + posts_->byId[job.id].deaths}}};
  }

  void fell(Run& run, Player&, Fighter&) override { copies().end(run, Run::lost); }

  void ended(Run& run, Player& player) override {
    constexpr int STAY = 5;  // seconds until the dungeon closes
    auto& job = *jobOf(*run.mission);
    run.endsAt = world.seconds() + STAY;
    if (run.state == Run::won) return appoint(player, job);
    auto& post = posts_->byId[job.id];
    std::erase(post.victims, player.id);
    post.victims.insert(post.victims.begin(), player.id);
    post.victims.resize(std::min(VICTIMS, post.victims.size()));
    player.send(MessageType::DV_RESULT, DvResult{false, ++post.kills});
  }

  // Gives the player the post, unless the player holds a better one of the same list: the lower the id, the better the post.
  void appoint(Player& player, const DrevoTemplateInfo& job) {
    auto& post = posts_->byId[job.id];
    ++post.deaths;
    const DrevoTemplateInfo* held = nullptr;
    forPostsOf(player.hero, [&](auto& his) {
      if (his.copyId == job.copyId) held = &his;
    });
    if (held && held->id < job.id) {
      world.tip(player, "你仍担任更高的神职：" + held->name);
      return player.send(MessageType::DV_RESULT, DvResult{true, held->id});
    }
    if (held) posts_->byId[held->id].holder = 0;
    int64_t oustedId = std::exchange(post.holder, player.id);
    auto* ousted = world.player(oustedId);
    if (!ousted && oustedId && oustedId < FIRST_BOT)
      world.mail(oustedId, {"神职易主", filled("%s取代了你的神职“%s”。", player.hero.name, job.name), {}});
    if (ousted && ousted->session) {
      world.refresh(*ousted);
      ousted->send(MessageType::DREVORANK_CHANGE, DrevorankChange{job.id, player.hero.name});
    }
    world.refresh(player);
    player.send(MessageType::DV_RESULT, DvResult{true, job.id});
    // report() announces the victory after half a minute, when the player has seen the result.
    world.talk.report(player.hero, {.code = NoticeCode::drevoKillBoss, .templateId = job.id});
  }

  PerWorld<All> posts_{world, "posts"};
  PerHero<Waits> waits_{world, "postWaits"};
};

}  // namespace

template class Listed<Posts>;

}  // namespace sandbox
