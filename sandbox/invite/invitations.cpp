// Invite codes: a hero enters one friend's code, and both are rewarded.
#include "data/static/people/invite_friends_template.h"
#include "protocol/invite_codes.h"
#include "sandbox/invite/invite_code.h"
#include "sandbox/kept.h"

namespace sandbox {

namespace {

class Invitations : public Topic {
 public:
  explicit Invitations(World& theWorld) : Topic(theWorld) {
    on(MessageType::INVITE_CODE_GET, &Invitations::show);
    on(MessageType::INVITE_CODE_USE, &Invitations::enter);
    on(MessageType::INVITE_CODE_AWARD, &Invitations::claim);
  }

 private:
  static constexpr int WELCOME_LEVEL = 40, TRIAL_GUESTS = 3;
  static constexpr size_t MOST_TIERS = 9;  // because the message encodes each tier as one decimal digit of an int

  struct Card {
    int guests = 0;
    bool invited = false;
    std::set<int> claimed;
    void fields(auto& io) { io(guests, invited, claimed); }
  };

  void equipForTrial(Player& player) override { cards_[player.id].guests = TRIAL_GUESTS; }

  bool isDue(const Player& player, const InviteFriendsTemplateInfo& reward) {
    auto& card = cards_.read(player.id);
    if (card.claimed.contains(reward.awardId)) return false;
    if (&reward == allTemplates::inviteFriendsTemplateList->getWelcome()) return card.invited && player.hero.level >= WELCOME_LEVEL;
    return reward.awardTyte == 1 && card.guests >= reward.needCount;
  }

  void show(Player& player) {
    auto& card = cards_.read(player.id);
    InviteCodeGet own{inviteCodeOf(player.id), card.guests};
    auto tiers = allTemplates::inviteFriendsTemplateList->getTiers();
    for (size_t i = std::min(tiers.size(), MOST_TIERS); i-- > 0;) own.award = own.award * 10 + card.claimed.contains(tiers[i]->awardId);
    if (auto* welcome = allTemplates::inviteFriendsTemplateList->getWelcome()) {
      if (card.claimed.contains(welcome->awardId)) own.state = InviteCodeGet::claimed;
      else if (isDue(player, *welcome)) own.state = InviteCodeGet::ready;
    }
    player.send(MessageType::INVITE_CODE_GET, own);
  }

  void enter(Player& player, const InviteCodeUseRequest& request) {
    auto heroes = world.everybody();
    auto host = std::ranges::find_if(heroes, [&](auto* hero) { return hero->id != player.id && inviteCodeOf(hero->id) == request.code; });
    int result = cards_.read(player.id).invited ? InviteCodeUse::usedBefore
                 : host == heroes.end()         ? InviteCodeUse::unknown
                                                : InviteCodeUse::taken;
    player.send(MessageType::INVITE_CODE_USE, InviteCodeUse{result});
    if (result != InviteCodeUse::taken) return world.refuse(player);
    cards_[player.id].invited = true;
    ++cards_[(*host)->id].guests;
    show(player);
    if (auto* playing = world.player((*host)->id)) show(*playing);
  }

  void claim(Player& player, const InviteCodeAwardRequest& request) {
    auto* reward = allTemplates::inviteFriendsTemplateList->getTemplate(request.awardId);
    if (!reward || !isDue(player, *reward)) return world.refuse(player, "这份奖励现在不能领取");
    cards_[player.id].claimed.insert(reward->awardId);
    world.give(player, goodsOf(reward->awardList));
    show(player);
  }

  PerHero<Card> cards_{world, "invitations"};
};

}  // namespace

template class Listed<Invitations>;

}  // namespace sandbox
