// Invite codes: a hero enters one friend's code, and both are rewarded.
#include <ranges>

#include "data/static/people/invite_friends_template.h"
#include "protocol/invite.h"
#include "sandbox/invite/invite_code.h"
#include "sandbox/saved_data.h"

namespace sandbox {

namespace {

// Each hero has one card that serves both roles: as host it counts guests, as guest it notes that
// a code was used. useCode() changes the cards of both sides, canClaim() decides from a card what
// may be taken, and claimReward() records it. sendCard() reports the result after each change.
class Invitations : public Feature {
 public:
  explicit Invitations(World& theWorld) : Feature(theWorld) {
    on(MessageType::INVITE_CODE_GET, &Invitations::sendCard);
    on(MessageType::INVITE_CODE_USE, &Invitations::useCode);
    on(MessageType::INVITE_CODE_AWARD, &Invitations::claimReward);
  }

 private:
  static constexpr int TRIAL_GUEST_COUNT = 3;
  static constexpr size_t MAX_TIERS = 9;  // because the message encodes each tier as one decimal digit of an int

  struct Card {
    int guestCount = 0;
    bool isInvited = false;
    std::set<int> claimedIds;
    void fields(auto& io) { io(guestCount, isInvited, claimedIds); }
  };

  // Lets a trial hero claim the tiers that need up to three guests without inviting anybody.
  void equipForTrial(Player& player) override { cards_[player.id].guestCount = TRIAL_GUEST_COUNT; }

  bool canClaim(const Player& player, const InviteFriendsTemplateInfo& reward) {
    auto& card = cards_.read(player.id);
    if (card.claimedIds.contains(reward.awardId)) return false;
    // The welcome reward is recognised by its address in the table. It depends on having used a
    // code and on the level, while the other rewards depend on the number of guests.
    if (&reward == allTemplates::inviteFriendsTemplateList->getWelcome())
      return card.isInvited && player.hero.level >= InviteCodeGet::MIN_LEVEL_FOR_WELCOME;
    return reward.awardTyte == 1 && card.guestCount >= reward.needCount;
  }

  void sendCard(Player& player) {
    auto& card = cards_.read(player.id);
    InviteCodeGet message{inviteCodeOf(player.id), card.guestCount};
    auto tiers = allTemplates::inviteFriendsTemplateList->getTiers();
    tiers.resize(std::min(tiers.size(), MAX_TIERS));
    // Running backwards puts the first tier into the last digit, with 1 for claimed. Of three
    // tiers, only the first claimed gives 1, and only the third claimed gives 100.
    for (auto* tier : tiers | std::views::reverse) message.award = message.award * 10 + card.claimedIds.contains(tier->awardId);
    if (auto* welcome = allTemplates::inviteFriendsTemplateList->getWelcome()) {
      // If neither case applies, the message keeps its default state.
      if (card.claimedIds.contains(welcome->awardId)) message.state = InviteCodeGet::claimed;
      else if (canClaim(player, *welcome)) message.state = InviteCodeGet::ready;
    }
    player.send(MessageType::INVITE_CODE_GET, message);
  }

  void useCode(Player& player, const InviteCodeUseRequest& request) {
    auto heroes = world.allHeroes();
    // Codes are not stored but computed for each hero until one matches: hero 42 has 1000000042.
    // Skipping the player keeps heroes from inviting themselves.
    auto host = std::ranges::find_if(heroes, [&](auto* hero) { return hero->id != player.id && inviteCodeOf(hero->id) == request.code; });
    auto result = host == heroes.end() ? InviteCodeUse::unknown : InviteCodeUse::taken;
    // Having used a code before outweighs the other results, even if the new code is unknown.
    if (cards_.read(player.id).isInvited) result = InviteCodeUse::usedBefore;
    player.send(MessageType::INVITE_CODE_USE, {result});
    // `taken` is the result that goes through. Past this line `host` is known to point at a hero,
    // which the lines below rely on.
    if (result != InviteCodeUse::taken) return world.refuseSilently(player);
    cards_[player.id].isInvited = true;
    // The host is counted by id and may be away; the new card is sent only if the host is playing.
    ++cards_[(*host)->id].guestCount;
    sendCard(player);
    if (auto* playing = world.player((*host)->id)) sendCard(*playing);
  }

  void claimReward(Player& player, const InviteCodeAwardRequest& request) {
    auto* reward = allTemplates::inviteFriendsTemplateList->getTemplate(request.awardId);
    if (!reward || !canClaim(player, *reward)) return world.refuse(player, "这份奖励现在不能领取");
    // Recorded before the goods are given, so a repeated request fails in canClaim().
    cards_[player.id].claimedIds.insert(reward->awardId);
    world.give(player, goodsOf(reward->awardList));
    sendCard(player);
  }

  PerHero<Card> cards_{world, "invitations"};
};

}  // namespace

void Features::addInvitations(World& world) { world.feature<Invitations>(); }

}  // namespace sandbox
