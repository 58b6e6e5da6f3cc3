// The bots' guilds, which exist from the first day, and the bots' replies in the guild channel.
#include "data/static/people/channel_type.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/small_talk.h"
#include "sandbox/chat/talk.h"
#include "sandbox/guild/guilds.h"

namespace sandbox {

namespace {

// Founds the guilds when the world opens and afterwards only reacts: SmallTalk hands over what a
// player says in the guild channel, and answer() lets one bot of that guild reply after a delay.
class BotGuilds : public Feature {
 public:
  explicit BotGuilds(World& theWorld) : Feature(theWorld) {
    world.feature<SmallTalk>().answerInGuild = [this](const Player& player, const std::string& words) { answer(player, words); };
  }

 private:
  struct BotGuild {
    const char* name;
    int level, members, autoLevel;
    const char* notice;
  };
  static constexpr BotGuild BOT_GUILDS[] = {{"凌霄阁", 5, 8, 45, "每日记得捐献，晚上一起打帮派首领！"},
                                            {"听雨楼", 4, 6, 0, "以武会友，来者是客。"},
                                            {"桃源居", 3, 5, 3, "休闲帮派，开心就好。"},
                                            {"铁血盟", 3, 5, 5, "帮战必到，共争第一！"},
                                            {"青云门", 2, 4, 0, "新人有问题尽管在帮派频道问。"},
                                            {"醉仙楼", 2, 4, 1, "有酒有肉有兄弟。"},
                                            {"明月山庄", 2, 3, 0, "海上生明月，天涯共此时。"},
                                            {"逍遥谷", 1, 3, 45, "新帮初建，诚邀各路侠士。"}};
  static constexpr int GUILDLESS_BOT_INTERVAL = 4;  // every fourth bot joins no guild, so that new guilds find applicants
  static constexpr int WEALTH_PER_LEVEL = 12'000;
  static constexpr int64_t ANSWER_DELAY_MS = 2000;
  static constexpr const char* ANSWERS[] = {"欢迎欢迎#01", "今天的捐献别忘了。", "说一声“骰子”，比比谁的手气好。", "晚点一起打帮派首领？"};

  // The strongest bots lead; the others are distributed over the guilds in turn.
  void onWorldOpened() override {
    auto& guilds = world.feature<Guilds>();
    // Any existing guild stops the founding, so a world that already has guilds does not get these
    // a second time.
    if (!guilds.byStrength().empty()) return;
    auto& roster = world.bots.roster();
    // The roster is read from its end, where the strongest bots are. It must be long enough for
    // all the planned members and the bots passed over, because the iterator is not compared with
    // the end.
    auto nextBot = roster.rbegin();
    std::vector<const Guild*> created;
    for (auto& plan : BOT_GUILDS) {
      created.push_back(&guilds.create(plan.name, *nextBot));
      ++nextBot;
      auto& guild = guilds.edit(*created.back());
      guild.level = plan.level;
      guild.wealth = plan.level * WEALTH_PER_LEVEL;
      guild.autoLevel = plan.autoLevel;
      guild.notice = plan.notice;
    }
    // Each round gives one more member to every guild that still has room; the leader already
    // counts as one. The inner loop stops at the first full guild, so BOT_GUILDS must stay sorted
    // by falling member count. In round 3, the first six guilds get a bot and the seventh, planned
    // for 3, ends the round.
    for (int memberNumber = 1; memberNumber < BOT_GUILDS[0].members; ++memberNumber)
      for (size_t i = 0; i < created.size() && memberNumber < BOT_GUILDS[i].members; ++i) {
        if (nextBot->id % GUILDLESS_BOT_INTERVAL == 0) ++nextBot;
        guilds.join(*created[i], nextBot->id, memberNumber == 1 ? GuildJob::viceLeader : GuildJob::member);
        ++nextBot;
      }
  }

  void answer(const Player& player, const std::string& words) {
    auto& guilds = world.feature<Guilds>();
    auto* guild = guilds.findByMember(player.id);
    if (!guild) return;
    bool isRolling = words.find("骰子") != words.npos;
    if (isRolling) rollDice(player.hero);
    auto bot = std::prev(guild->members.end());  // the strongest one, because others do not read what low heroes write
    // Bot ids start at FIRST_BOT_ID. If even the last member is below that, the guild has no bot
    // to answer.
    if (bot->first < FIRST_BOT_ID) return;
    // The player's own roll was sent at once, and the bot's follows after the delay. Only the id
    // is kept, and the hero is looked up again when the time comes.
    world.runAfter(ANSWER_DELAY_MS, [this, isRolling, id = bot->first] {
      if (isRolling) rollDice(*world.hero(id));
      else sayNextAnswer(*world.hero(id));
    });
  }

  void sayNextAnswer(const Hero& bot) {
    // The remainder makes the answers repeat in order: numbers 0 to 3 use each once, and 4 starts
    // again at the first. All guilds share the counter, so a single guild may see some skipped.
    world.talk.say(bot, ChannelType::CLUB, ANSWERS[answerNumber_ % std::size(ANSWERS)]);
    ++answerNumber_;
  }

  void rollDice(const Hero& hero) {
    auto& guilds = world.feature<Guilds>();
    // Membership is checked at the moment of the roll, as a bot's roll comes later than the words
    // that caused it. Without a guild, nothing is sent.
    if (auto* guild = guilds.findByMember(hero.id))
      guilds.sendToMembers(*guild, MessageType::LEAGUE_DICE, {hero.name, world.randomInt(1, 100), guilds.jobOf(hero.id)});
  }

  size_t answerNumber_ = 0;
};

}  // namespace

void Features::addBotGuilds(World& world) { world.feature<BotGuilds>(); }

}  // namespace sandbox
