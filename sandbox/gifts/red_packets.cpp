// Red packets: a player sends gold to the guild or to everybody, and other players catch shares of it. After each packet, a bot sends
// another packet, so that there is something to catch when nobody else is playing.
#include <algorithm>

#include "data/static/activities/open_pages.h"
#include "data/static/activities/open_template.h"
#include "engine/base/find.h"
#include "protocol/welfare.h"
#include "protocol/world.h"
#include "sandbox/bots/bots.h"
#include "sandbox/map/sight.h"
#include "sandbox/saved_data.h"

namespace sandbox {
namespace {

class RedPackets : public Feature {
 public:
  explicit RedPackets(World& theWorld) : Feature(theWorld) {
    on(MessageType::RED_PACKET_INFO, &RedPackets::sendPacket);
    on(MessageType::RED_PACKET_GET, &RedPackets::takeShare);
    on(MessageType::RED_PACKET_SCORE, &RedPackets::sendScore);
  }

 private:
  static constexpr int PACKET_BAG_ID = 710001, SHARES_PER_PLAYER = 3;
  static constexpr int MIN_SHARES_PER_PACKET = 20;  // a share is at most a twentieth of the packet
  static constexpr int64_t BOT_PACKET_DELAY_MS = 3000;

  struct Score {
    int points = 0;
    void fields(auto& io) { io(points); }
  };

  void equipForTrial(Player& player) override { world.give(player, {{PACKET_BAG_ID, 1}}); }
  void onLogin(Player& player) override { sendScore(player); }
  void sendScore(Player& player) { player.send(MessageType::RED_PACKET_SCORE, {scores_.read(player.id).points}); }

  void sendPacket(Player& player, const RedPacketRequest& request) {
    if (request.packet < 1 || request.packet > RedPacketRequest::KINDS)
      return world.reportInvalidRequest(player, "sends a red packet that does not exist");
    bool isForGuild = request.target == RedPacketRequest::guild;
    int64_t guildId = isForGuild ? world.sight.figure(player.hero).guildId : 0;
    if (isForGuild && guildId == 0) return world.refuse(player, "请先加入帮派");
    int amount = RedPacketRequest::GOLD[request.packet - 1];
    int rebate = isForGuild ? amount / 2 : amount;
    if (!world.pay(player, {gold(amount)})) return;
    world.give(player, {boundGold(rebate)});
    addScore(player, rebate);
    sendScore(player);
    world.showTip(player, "红包已发出");
    offerShares(player.hero, guildId, request.packet, player.hero.isOnTrial());
    world.runAfter(BOT_PACKET_DELAY_MS, [this, level = player.hero.level, isTrialOnly = player.hero.isOnTrial()] {
      for (auto* hero : world.bots.nearLevel(level, 1)) offerShares(*hero, 0, 1, isTrialOnly);
    });
  }

  void addScore(Player& player, int points) {
    int& score = scores_[player.id].points;
    int previousScore = score;
    score += points;
    auto* boxes = findBy(allTemplates::openTemplateList->getTemplates(), OpenPageType::redPackets, &OpenTemplateInfo::showType);
    if (!boxes) return;
    for (auto [number, neededScore] : numbered(OpenPageType::RED_PACKET_BOXES)) {
      if (previousScore >= neededScore || score < neededScore) continue;
      Goods goods{{static_cast<int>(boxes->shown(number - 1)), 1}};
      world.mail(player.id, {"红包积分奖励", "你的红包积分达到了" + std::to_string(neededScore) + "。", goods});
    }
  }

  // Gold is free on the trial server, so packets from that server are shown only to its players.
  void offerShares(const Hero& sender, int64_t guildId, int packet, bool isTrialOnly) {
    for (auto* player : world.onlinePlayers()) {
      if (isTrialOnly && !player->hero.isOnTrial()) continue;
      if (guildId != 0 && world.sight.figure(player->hero).guildId != guildId) continue;
      player->send(MessageType::RED_PACKET_INFO, {sender.id, sender.server, sender.name, guildId, packet});
      if (player->id == sender.id) continue;
      for (int i = 0; i < SHARES_PER_PLAYER; ++i)
        shares_[*player].emplace(sender.id, world.randomInt(1, RedPacketRequest::GOLD[packet - 1] / MIN_SHARES_PER_PACKET));
    }
  }

  void takeShare(Player& player, const RedPacketGetRequest& request) {
    auto share = shares_[player].extract(request.userId);
    if (!share) return world.refuse(player, "手慢了，红包已被抢完");
    world.give(player, {boundGold(share.mapped())});
  }

  PerVisit<std::multimap<int64_t, int>> shares_;  // by sender id: amounts that the player can still take
  PerHero<Score> scores_{world, "redPackets"};
};

}  // namespace

void Features::addRedPackets(World& world) { world.feature<RedPackets>(); }

}  // namespace sandbox
