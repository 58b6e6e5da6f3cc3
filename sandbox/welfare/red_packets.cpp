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

class RedPackets : public Topic {
 public:
  explicit RedPackets(World& theWorld) : Topic(theWorld) {
    on(MessageType::RED_PACKET_INFO, &RedPackets::send);
    on(MessageType::RED_PACKET_GET, &RedPackets::take);
    on(MessageType::RED_PACKET_SCORE, &RedPackets::loggedIn);
  }

 private:
  static constexpr int PACKET_BAG = 710001, SHARES = 3, SHARE_OF = 20;  // a share is at most a twentieth of the packet
  static constexpr int64_t ANSWER_AFTER = 3000;                         // ms until a bot sends a packet, too

  struct Score {
    int points = 0;
    void fields(auto& io) { io(points); }
  };

  void equipForTrial(Player& player) override { world.give(player, {{PACKET_BAG, 1}}); }
  void loggedIn(Player& player) override { player.send(MessageType::RED_PACKET_SCORE, RedPacketScore{score_.read(player.id).points}); }

  void send(Player& player, const RedPacketRequest& request) {
    if (request.packet < 1 || request.packet > RedPacketRequest::KINDS)
      return world.complain(player, "sends a red packet that there is not");
    bool toGuild = request.target == RedPacketRequest::guild;
    int64_t guildId = toGuild ? world.sight.figure(player.hero).guildId : 0;
    if (toGuild && guildId == 0) return world.refuse(player, "请先加入帮派");
    int amount = RedPacketRequest::GOLD[request.packet - 1], back = toGuild ? amount / 2 : amount;
    if (!world.pay(player, {gold(amount)})) return;
    world.give(player, {boundGold(back)});
    addScore(player, back);
    loggedIn(player);
    world.tip(player, "红包已发出");
    announce(player.hero, guildId, request.packet, player.hero.onTrial());
    world.after(ANSWER_AFTER, [this, level = player.hero.level, free = player.hero.onTrial()] {
      for (auto* hero : world.bots.near(level, 1)) announce(*hero, 0, 1, free);
    });
  }

  void addScore(Player& player, int points) {
    int before = score_.read(player.id).points, after = score_[player.id].points += points;
    auto& rows = allTemplates::openTemplateList->getTemplates();
    auto boxes = std::ranges::find(rows, OpenPageType::redPackets, &OpenTemplateInfo::showType);
    for (size_t box = 0; box < OpenPageType::RED_PACKET_BOXES.size() && boxes != rows.end(); ++box)
      if (int needed = OpenPageType::RED_PACKET_BOXES[box]; before < needed && needed <= after)
        world.mail(player.id,
                   {"红包积分奖励", "你的红包积分达到了" + std::to_string(needed) + "。", {{static_cast<int>(boxes->shown(box)), 1}}});
  }

  // Gold is free on the trial server, so packets from that server are shown only to its players.
  void announce(const Hero& sender, int64_t guildId, int packet, bool free) {
    for (auto* player : world.people()) {
      if (free && !player->hero.onTrial()) continue;
      if (guildId != 0 && world.sight.figure(player->hero).guildId != guildId) continue;
      player->send(MessageType::RED_PACKET_INFO, RedPacketInfo{sender.id, sender.server, sender.name, guildId, packet});
      for (int i = 0; i < SHARES && player->id != sender.id; ++i)
        shares_[*player].emplace(sender.id, world.chance(1, RedPacketRequest::GOLD[packet - 1] / SHARE_OF));
    }
  }

  void take(Player& player, const RedPacketGetRequest& request) {
    auto share = shares_[player].extract(request.userId);
    if (!share) return world.refuse(player, "手慢了，红包已被抢完");
    world.give(player, {boundGold(share.mapped())});
  }

  PerVisit<std::multimap<int64_t, int>> shares_;  // by sender id: amounts that the player can still take
  PerHero<Score> score_{world, "redPackets"};
};

}  // namespace

template class Listed<RedPackets>;

}  // namespace sandbox
