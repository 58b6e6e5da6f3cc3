// The appearance of each companion. The player can choose the appearance of any stage that the companion has reached, or a special
// appearance. Special appearances are unlocked with an item, and then improved star by star.
#include "data/static/companions/companion_template.h"
#include "data/static/companions/look_template.h"
#include "sandbox/chat/talk.h"
#include "sandbox/companions/companions.h"

namespace sandbox {

// A companion's `look` holds either a stage number or the id of a special look, while specialLooks
// maps each unlocked id to its stars. Unlocking and upgrading both pay, change that map, send it
// to the player and then announce the gain in combat power.
class CompanionLooks : public Feature {
 public:
  explicit CompanionLooks(World& theWorld) : Feature(theWorld) {
    on(MessageType::XIAOFEI_HUANHUA, &CompanionLooks::wearLook);
    on(MessageType::XIAOFEI_HUAXING, &CompanionLooks::unlockLook);
    on(MessageType::XIAOFEI_JINGHUA, &CompanionLooks::upgradeLook);
    for (auto kind : {CompanionKind::fazhen, CompanionKind::longhun})
      on(companionMessages(kind).show, [=, this](Player& player, auto& request) {
        // Stores the opposite of what the client sends: the request says whether to show the
        // companion.
        companions().stateOf(player, kind).isHidden = !request.show;
        player.send(companionMessages(kind).show, request);
        world.refreshHero(player);
      });
  }

 private:
  Companions& companions() { return world.feature<Companions>(); }

  void onLogin(Player& player) override {
    // Captures the id instead of the reference, because the player may be gone when the task runs;
    // the lookup then yields null.
    world.runAfter(0, [this, id = player.id] {  // sent after the messages about the companions themselves
      auto* owner = world.player(id);
      if (!owner) return;
      for (auto kind : CompanionKind::ALL)
        if (!companions().read(owner->hero, kind).specialLooks.empty()) sendSpecialLooks(*owner, kind, 0);
    });
  }

  // Sends the complete lists each time. `upgradedId` is the look just unlocked or improved, or 0
  // at login, when none has changed.
  void sendSpecialLooks(Player& player, CompanionKind::Kind kind, int upgradedId) {
    OwnedLooks owned{kind, {}};
    LookStars stars{kind, upgradedId, {}};
    for (auto [id, star] : companions().stateOf(player, kind).specialLooks) {
      owned.ids.push_back(id);
      stars.looks.push_back({id, star});
    }
    player.send(MessageType::XIAOFEI_HUAXING, owned);
    player.send(MessageType::XIAOFEI_JINGHUA, stars);
  }

  void wearLook(Player& player, const WornLook& request) {
    // The client names the companion by its look code rather than its kind, so the kind has to be
    // searched for.
    auto kind = std::ranges::find(CompanionKind::ALL, request.lookCode, [](auto each) { return companionMessages(each).lookCode; });
    if (kind == CompanionKind::ALL.end()) return world.reportInvalidRequest(player, "changes the look of nobody");
    auto& companion = companions().stateOf(player, *kind);
    // At stage 7, ids 1 to 7 are accepted as stage looks. Any other id must be among the unlocked
    // special looks.
    bool isStageLook = request.lookId >= 1 && request.lookId <= companion.stage;
    if (!isStageLook && !companion.specialLooks.contains(request.lookId)) return world.refuse(player, "尚未获得该外形");
    companion.look = request.lookId;
    player.send(MessageType::XIAOFEI_HUANHUA, request);
    companions().refresh(player, *kind);
  }

  // The notice about a new look numbers the companions by NewLook, not by CompanionKind, so the
  // kind must be translated.
  static NewLook newLookOf(CompanionKind::Kind kind) {
    switch (kind) {
      case CompanionKind::pet: return NewLook::pet;
      case CompanionKind::rider: return NewLook::mount;
      case CompanionKind::wing: return NewLook::wing;
      case CompanionKind::fazhen: return NewLook::magicCircle;
      default: return {};  // has no special looks
    }
  }

  void unlockLook(Player& player, const UnlockLookRequest& request) {
    auto* look = allTemplates::huaxingTemplateList->getTemplate(request.kind, request.lookId);
    if (!look || !CompanionKind::hasSpecialLooks(request.kind))
      return world.reportInvalidRequest(player, "unlocks a look that does not exist");
    auto& companion = companions().stateOf(player, request.kind);
    if (!companion.stage) return world.refuse(player, "尚未获得该伙伴");
    // Without this check, a second request would be charged again and would reset the look's stars
    // to 0.
    if (companion.specialLooks.contains(look->id)) return world.refuse(player, "该外形已经激活");
    if (!world.pay(player, {entryAt(look->itemList, 0)})) return;
    companion.specialLooks[look->id] = 0;
    sendSpecialLooks(player, request.kind, look->id);
    refreshAndAnnounce(player, request.kind, {.code = NoticeCode::activeImage, .kind = static_cast<int>(newLookOf(request.kind))},
                       look->id);
  }

  // Call it once the change is stored but before anything else refreshes the companion. The gain
  // is the difference in combat power across the refresh: from 12000 to 12350, the notice reports
  // 350. After an earlier refresh it would report 0.
  void refreshAndAnnounce(Player& player, CompanionKind::Kind kind, PlayerNotice notice, int lookId) {
    int previousCombat = player.powers.combat();
    companions().refresh(player, kind);
    notice.value = player.powers.combat() - previousCombat;
    // If the look has no row, the notice goes out without a name.
    if (auto* row = companionFacts(kind).stageRow(lookId)) notice.second = row->name;
    world.talk.announceLater(player.hero, notice);
  }

  void upgradeLook(Player& player, const LookStarRequest& request) {
    if (!CompanionKind::hasSpecialLooks(request.kind)) return world.reportInvalidRequest(player, "raises a look that does not exist");
    // Points at the stored star count, so the increment below changes the saved state directly. It
    // is null if the look is not unlocked.
    int* star = findIn(companions().stateOf(player, request.kind).specialLooks, request.lookId);
    // The row of the next star holds the price: a look with 2 stars pays what the row for 3 asks.
    // No such row means that the look cannot rise further, and the player is refused as for a look
    // not owned.
    auto* next = star ? allTemplates::huaXingStarTemplateList->getTemplate(request.kind, request.lookId, *star + 1) : nullptr;
    if (!next) return world.refuse(player, "该外形现在无法升星");
    if (!world.pay(player, {entryAt(next->amountList, 0)})) return;
    ++*star;
    sendSpecialLooks(player, request.kind, request.lookId);
    // Reads the star after the increment, so the notice names the new count.
    refreshAndAnnounce(player, request.kind, {.code = NoticeCode::jinHuaNotice, .kind = request.kind, .stage = *star}, request.lookId);
  }
};

void Features::addCompanionLooks(World& world) { world.feature<CompanionLooks>(); }

}  // namespace sandbox
