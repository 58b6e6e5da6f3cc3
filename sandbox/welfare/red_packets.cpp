// Red packets: a player sends gold to the guild or to everybody, and other players catch shares of it. After each packet, a bot sends
// another packet, so that there is something to catch when nobody else is playing.
#include <algorithm>

#include "data/static/activities/open_pages.h"
#include "data/static/activities/open_template.h"
#include "protocol/promotions.h"
#include "protocol/welfare.h"
#include "protocol/world.h"
#include "sandbox/bots/bots.h"
#include "sandbox/kept.h"
#include "sandbox/map/sight.h"

namespace sandbox {
namespace {

class RedPackets : public Feature {
 public:
  explicit RedPackets(World& theWorld) : Feature(theWorld) {
    on(MessageType::RED_PACKET_INFO, &RedPackets::sendPacket);
    on(MessageType::RED_PACKET_GET, &RedPackets::takeShare);
    on(MessageType::RED_PACKET_SCORE, &RedPackets::onLogin);
  }

 private:
  static constexpr int PACKET_BAG_ID = 710001, SHARES_PER_PLAYER = 3,
                       MIN_SHARES_PER_PACKET = 20;  // a share is at most a twentieth of the packet
  static constexpr int64_t BOT_PACKET_DELAY_MS = 3000;

  struct Score {
    int points = 0;
    void fields(auto& io) { io(points); }
  };

  void equipForTrial(Player& player) override { world.give(player, {{PACKET_BAG_ID, 1}}); }
  void onLogin(Player& player) override { player.send(MessageType::RED_PACKET_SCORE, RedPacketScore{scores_.read(player.id).points}); }

  void sendPacket(Player& player, const RedPacketRequest& request) {
    if (request.packet < 1 || request.packet > RedPacketRequest::KINDS)
      return world.reportInvalidRequest(player, "sends a red packet that does not exist");
    bool isForGuild = request.target == RedPacketRequest::guild;
    int64_t guildId = isForGuild ? world.sight.figure(player.hero).guildId : 0;
    if (isForGuild && guildId == 0) return world.refuse(player, "请先加入帮派");
    int amount = RedPacketRequest::GOLD[request.packet - 1], rebate = isForGuild ? amount / 2 : amount;
    if (!world.pay(player, {gold(amount)})) return;
    world.give(player, {boundGold(rebate)});
    addScore(player, rebate);
    onLogin(player);
    world.showTip(player, "红包已发出");
    offerShares(player.hero, guildId, request.packet, player.hero.isOnTrial());
    world.runAfter(BOT_PACKET_DELAY_MS, [this, level = player.hero.level, isTrialOnly = player.hero.isOnTrial()] {
      for (auto* hero : world.bots.nearLevel(level, 1)) offerShares(*hero, 0, 1, isTrialOnly);
    });
  }

  void addScore(Player& player, int points) {
    int before = scores_.read(player.id).points, after = before + points;
    scores_[player.id].points = after;
    auto& rows = allTemplates::openTemplateList->getTemplates();
    auto boxes = std::ranges::find(rows, OpenPageType::redPackets, &OpenTemplateInfo::showType);
    for (size_t box = 0; box < OpenPageType::RED_PACKET_BOXES.size() && boxes != rows.end(); ++box)
      if (int needed = OpenPageType::RED_PACKET_BOXES[box]; before < needed && needed <= after)
        world.mail(player.id,
                   {"红包积分奖励", "你的红包积分达到了" + std::to_string(needed) + "。", {{static_cast<int>(boxes->shown(box)), 1}}});
  }

  // Gold is free on the trial server, so packets from that server are shown only to its players.
  void offerShares(const Hero& sender, int64_t guildId, int packet, bool isTrialOnly) {
    for (auto* player : world.onlinePlayers()) {
      if (isTrialOnly && !player->hero.isOnTrial()) continue;
      if (guildId != 0 && world.sight.figure(player->hero).guildId != guildId) continue;
      player->send(MessageType::RED_PACKET_INFO, RedPacketInfo{sender.id, sender.server, sender.name, guildId, packet});
      for (int i = 0; i < SHARES_PER_PLAYER && player->id != sender.id; ++i)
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

template class Listed<RedPackets>;

}  // namespace sandbox
