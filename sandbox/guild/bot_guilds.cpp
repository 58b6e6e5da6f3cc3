// The bots' guilds, which exist from the first day, and the bots' replies in the guild channel.
#include "data/static/people/channel_type.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/small_talk.h"
#include "sandbox/chat/talk.h"
#include "sandbox/guild/guilds.h"

namespace sandbox {

namespace {

class BotGuilds : public Topic {
 public:
  explicit BotGuilds(World& theWorld) : Topic(theWorld) {
    world.topic<SmallTalk>().answerInGuild = [this](const Player& player, const std::string& words) { answer(player, words); };
  }

 private:
  struct Plan {
    const char* name;
    int level, members, autoLevel;
    const char* notice;
  };
  static constexpr Plan PLANS[] = {{"凌霄阁", 5, 8, 45, "每日记得捐献，晚上一起打帮派首领！"},
                                   {"听雨楼", 4, 6, 0, "以武会友，来者是客。"},
                                   {"桃源居", 3, 5, 3, "休闲帮派，开心就好。"},
                                   {"铁血盟", 3, 5, 5, "帮战必到，共争第一！"},
                                   {"青云门", 2, 4, 0, "新人有问题尽管在帮派频道问。"},
                                   {"醉仙楼", 2, 4, 1, "有酒有肉有兄弟。"},
                                   {"明月山庄", 2, 3, 0, "海上生明月，天涯共此时。"},
                                   {"逍遥谷", 1, 3, 45, "新帮初建，诚邀各路侠士。"}};
  static constexpr int EACH_STAYS_FREE = 4;  // every fourth bot joins no guild, so that new guilds find applicants
  static constexpr int WEALTH_A_LEVEL = 12'000;
  static constexpr int64_t TYPING_MS = 2000;
  static constexpr const char* ANSWERS[] = {"欢迎欢迎#01", "今天的捐献别忘了。", "说一声“骰子”，比比谁的手气好。", "晚点一起打帮派首领？"};

  // The strongest bots lead; the others are distributed over the guilds in turn.
  void opened() override {
    auto& guilds = world.topic<Guilds>();
    if (!guilds.ranked().empty()) return;
    auto& roster = world.bots.roster();
    auto next = roster.rbegin();
    std::vector<const Guild*> founded;
    for (auto& plan : PLANS) {
      auto& guild = guilds.edit(*founded.emplace_back(&guilds.found(plan.name, *next++)));
      guild.level = plan.level;
      guild.wealth = plan.level * WEALTH_A_LEVEL;
      guild.autoLevel = plan.autoLevel;
      guild.notice = plan.notice;
    }
    for (int place = 1; place < PLANS[0].members; ++place)
      for (size_t i = 0; i < founded.size() && place < PLANS[i].members; ++i) {
        if (next->id % EACH_STAYS_FREE == 0) ++next;
        guilds.join(*founded[i], next++->id, place == 1 ? LeagueJob::viceLeader : LeagueJob::member);
      }
  }

  void answer(const Player& player, const std::string& words) {
    auto& guilds = world.topic<Guilds>();
    auto* guild = guilds.of(player.id);
    if (!guild) return;
    bool rolls = words.find("骰子") != words.npos;
    if (rolls) roll(player.hero);
    auto mate = guild->members.lower_bound(FIRST_BOT);
    if (mate == guild->members.end()) return;
    world.after(TYPING_MS, [this, rolls, id = mate->first] {
      if (rolls) roll(*world.hero(id));
      else world.talk.say(*world.hero(id), ChannelType::CLUB, ANSWERS[turn_++ % std::size(ANSWERS)]);
    });
  }

  void roll(const Hero& hero) {
    auto& guilds = world.topic<Guilds>();
    if (auto* guild = guilds.of(hero.id))
      guilds.tell(*guild, MessageType::LEAGUE_DICE, LeagueDice{hero.name, world.chance(1, 100), guilds.jobOf(hero.id)});
  }

  size_t turn_ = 0;
};

}  // namespace

template class Listed<BotGuilds>;

}  // namespace sandbox
