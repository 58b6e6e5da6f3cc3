/*
 * Keeps each player's collection of costumes and footprints, with their stars, and what is worn of
 * them. Both kinds share the same steps: a request is checked against the collection, paid for if
 * needed, stored, sent back to the client and followed by a refresh of the hero. addAttributes()
 * and fillFigure() then supply what the collection contributes to strength and looks. An item is
 * in the star map from its activation on, with 0 stars at first, so presence in the map, not the
 * number, tells whether it is owned.
 */
#include "sandbox/outfits/wardrobes.h"

#include "data/model/hero/character_info.h"
#include "data/static/companions/look_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/fashion_template.h"
#include "data/static/hero/outfit_template.h"
#include "sandbox/bag/bag.h"
#include "sandbox/chat/talk.h"
#include "sandbox/map/sight.h"
#include "sandbox/tasks/quests.h"

namespace sandbox {

namespace {

// Returns nullptr if there is no row for this star; payForStar() takes that as the end of the
// ladder, and addAttributes() falls back to the plain row.
const FashionStarTemplateInfo* costumeStar(int id, int star) { return allTemplates::fashionStarTemplateList->getTemplate(id, star); }
const HuaXingStarTemplateInfo* footPrintStar(int id, int star) {
  return allTemplates::huaXingStarTemplateList->getTemplate(HuaXingStarTemplateInfo::FOOTPRINT, id, star);
}
bool isCostumeFor(const Hero& hero, int id) {
  auto* row = allTemplates::fashionTemplateList->getTemplate(id);
  return row && row->carrer == hero.baseCareer();
}

}  // namespace

Wardrobes::Wardrobes(World& theWorld) : Feature(theWorld) {
  using namespace MessageType;
  on(FASHION_INFO, [this](Player& player) { sendCollection(player, costume); });
  on(FOOTPRINT_INFO, [this](Player& player) { sendCollection(player, footPrint); });
  on(FASHION_ACTIVE, [this](Player& player, auto& request) { activate(player, costume, request.id); });
  on(FOOTPRINT_ACTIVE, [this](Player& player, auto& request) { activate(player, footPrint, request.id); });
  on(FASHION_STARUP, [this](Player& player, auto& request) { addStar(player, costume, request.id); });
  on(FOOTPRINT_STARUP, [this](Player& player, auto& request) { addStar(player, footPrint, request.id); });
  // A state other than the request's own wear value takes the costume off.
  on(FASHION_STATE, [this](Player& player, auto& request) { setWorn(player, costume, request.id, request.state == request.wear); });
  on(FOOTPRINT_EQUIP, [this](Player& player, auto& request) { setWorn(player, footPrint, request.id, request.isShown); });
}

void Wardrobes::activate(Player& player, Kind kind, int id) {
  constexpr int FIRST_STAR = 1;  // costs as much as the activation
  if (collected_[player.id].stars[kind].contains(id)) return world.refuse(player, "已经激活过了");
  // Paying comes before the entry is made, so a failed payment leaves the collection unchanged.
  if (!payForStar(player, kind, id, FIRST_STAR)) return;
  collected_[player.id].stars[kind][id] = 0;
  sendCollection(player, kind);
  // Has to be read before the refresh, so that the difference afterwards is what the new item has
  // added.
  int previousCombat = player.powers.combat();
  world.refreshHero(player);
  announce(player, kind, id, player.powers.combat() - previousCombat);
}

void Wardrobes::addStar(Player& player, Kind kind, int id) {
  auto& stars = collected_[player.id].stars[kind];
  if (!stars.contains(id)) return world.refuse(player, "请先激活");
  // The price is in the row of the star to be reached: going from 2 stars to 3 pays for row 3. The
  // count goes up only after the payment.
  if (!payForStar(player, kind, id, stars[id] + 1)) return;
  ++stars[id];
  sendCollection(player, kind);
  world.refreshHero(player);
}

// Pays the price of the given star and returns whether that worked. The kind decides which table
// is asked, so at most one of the two rows is set. No row means an unknown id, a costume of
// another career or a star beyond the last one, and the player is refused.
bool Wardrobes::payForStar(Player& player, Kind kind, int id, int star) {
  auto* costumeRow = kind == costume && isCostumeFor(player.hero, id) ? costumeStar(id, star) : nullptr;
  auto* footPrintRow = kind == footPrint ? footPrintStar(id, star) : nullptr;
  if (costumeRow) return world.pay(player, goodsOf(costumeRow->amountList));
  if (footPrintRow) return world.pay(player, goodsOf(footPrintRow->amountList));
  world.refuse(player, "已经无法再提升");
  return false;
}

void Wardrobes::announce(const Player& player, Kind kind, int id, int addedCombat) {
  PlayerNotice notice{.code = NoticeCode::activeImage,
                      .value = addedCombat,
                      .kind = static_cast<int>(kind == costume ? NewLook::costume : NewLook::footprints)};
  auto* costumeRow = kind == costume ? allTemplates::fashionTemplateList->getTemplate(id) : nullptr;
  auto* footPrintRow = kind == footPrint ? allTemplates::footPrintTemplateList->getTemplate(id) : nullptr;
  if (costumeRow) notice.second = costumeRow->name;
  if (footPrintRow) notice.second = footPrintRow->name;
  world.talk.announceLater(player.hero, notice);
}

// Puts an owned item on or takes it off; 0 stands for nothing worn. Taking off clears the slot
// whichever owned id the request names.
void Wardrobes::setWorn(Player& player, Kind kind, int id, bool isWorn) {
  auto& collected = collected_[player.id];
  if (!collected.stars[kind].contains(id)) return world.refuse(player, "请先激活");
  // The worn costume is stored with the collection, but the worn footprint in the hero itself, so
  // the reference picks the right one for the assignment below.
  int& wornId = kind == costume ? collected.wornCostume : player.hero.footprintId;
  wornId = isWorn ? id : 0;
  sendCollection(player, kind);
  world.refreshHero(player);
}

void Wardrobes::sendCollection(Player& player, Kind kind) {
  if (kind == costume) player.send(MessageType::FASHION_INFO, costumesOf(player.hero));
  else player.send(MessageType::FOOTPRINT_INFO, footPrintsOf(player.hero));
}

FashionRecord Wardrobes::costumesOf(const Hero& hero) {
  auto& collected = collected_.read(hero.id);
  FashionRecord record{.current = collected.wornCostume};
  for (auto [id, star] : collected.stars[costume]) {
    record.owned.push_back(id);
    // Costumes without stars appear only among the owned ones: with {5: 0, 8: 2}, owned is 5 and
    // 8, while stars holds just 8 with 2.
    if (star > 0) record.stars.push_back({id, star});
  }
  return record;
}

FootPrintRecord Wardrobes::footPrintsOf(const Hero& hero) {
  FootPrintRecord record{.current = hero.footprintId};
  for (auto [id, star] : collected_.read(hero.id).stars[footPrint]) record.owned.push_back({id, star});
  // A bot wears its footprint without having to own it, so it is added here to let the record
  // contain what current refers to.
  if (hero.isBot() && hero.footprintId) record.owned.push_back({hero.footprintId, 0});
  return record;
}

// Exchanges the costumes for those of the new career by position: the third costume of the old
// list becomes the third of the new one, with the same stars, and stays on if it was worn.
// Footprints are not touched. Nothing is sent or refreshed here.
void Wardrobes::changeCareer(const Hero& hero, BaseCareer from, BaseCareer to) {
  auto& collected = collected_[hero.id];
  auto previousStars = std::exchange(collected.stars[costume], {});
  int previousWornId = std::exchange(collected.wornCostume, 0);
  auto newCostumes = allTemplates::fashionTemplateList->getInfoByCarrer(to);
  auto counterpart = newCostumes.begin();
  for (auto& [id, row] : allTemplates::fashionTemplateList->getInfoByCarrer(from)) {
    // If the new career has fewer costumes, the old ones left over have no counterpart and are
    // dropped.
    if (counterpart == newCostumes.end()) break;
    if (previousStars.contains(id)) collected.stars[costume][counterpart->first] = previousStars[id];
    if (id == previousWornId) collected.wornCostume = counterpart->first;
    ++counterpart;
  }
}

void Wardrobes::equipForTrial(Player& player) {
  constexpr int COSTUME_CARD_ID = 712011, FOOTPRINT_CARD_ID = 712021;
  world.give(player, {{COSTUME_CARD_ID, 20}, {FOOTPRINT_CARD_ID, 20}});
}

void Wardrobes::onLogin(Player& player) {
  sendCollection(player, costume);
  sendCollection(player, footPrint);
}

// At the end of the story, the hero's friends put the coat on him that they give him.
void Wardrobes::onDeed(Player& player, const Deed& deed) {
  constexpr int COAT_PATTERN_ID = 733002;
  if (deed.kind != Deed::questDone || deed.objectId != Quests::LAST_STORY_QUEST) return;
  for (auto& [id, row] : allTemplates::fashionTemplateList->getInfoByCarrer(player.hero.baseCareer())) {
    auto* star = costumeStar(id, 1);
    // The coat is recognized by its price: it is the costume whose first star costs this pattern
    // first of all.
    if (!star || star->amountList.front().goodsTemplateId != COAT_PATTERN_ID) continue;
    auto& stars = collected_[player.id].stars[costume];
    if (!stars.contains(id)) {
      if (!world.bag.remove(player, COAT_PATTERN_ID, 1)) return;  // the bag was full, so the coat has come by letter
      stars[id] = 0;  // not activate(), which would announce it to everybody during the last words
    }
    // Also reached if the player already owned the coat, which is then just put on. The entry has
    // to exist by now, because setWorn() refuses what is not in the collection.
    setWorn(player, costume, id, true);
  }
}

// Using a costume item adds the costume to the collection and puts it on.
UseResult Wardrobes::useItem(Player& player, const GoodsTemplateInfo& goods, int) {
  // The id of a costume item is also the id of the costume, so it serves below as the key of the
  // collection.
  if (!CategoryType::IsFashion(goods.templateId)) return UseResult::notMine;
  auto& stars = collected_[player.id].stars[costume];
  if (!isCostumeFor(player.hero, goods.templateId) || stars.contains(goods.templateId)) {
    world.refuse(player, "无法使用这件时装");
    return UseResult::refused;
  }
  // Must precede setWorn(), which looks the costume up and also sends the collection and refreshes
  // the hero.
  stars[goods.templateId] = 0;
  setWorn(player, costume, goods.templateId, true);
  return UseResult::used;
}

// Adds up the whole collection, worn or not. A star row replaces the plain row and the lower stars
// instead of adding to them: a costume with 2 stars counts with row 2 alone. Without a star row,
// as can be the case at 0 stars, the plain template counts.
void Wardrobes::addAttributes(const Hero& hero, Attributes& sum) {
  auto& collected = collected_.read(hero.id);
  for (auto [id, star] : collected.stars[costume]) {
    if (auto* raised = costumeStar(id, star)) sum.add(raised->attrStr);
    else if (auto* plain = allTemplates::fashionTemplateList->getTemplate(id)) sum.add(plain->attrStr);
  }
  for (auto [id, star] : collected.stars[footPrint]) {
    if (auto* raised = footPrintStar(id, star)) sum.add(raised->attrList);
    else if (auto* plain = allTemplates::footPrintTemplateList->getTemplate(id)) sum.add(plain->attrList);
  }
}

void Wardrobes::fillFigure(const Hero& hero, FigureRecord& figure) {
  // A worn id of 0 empties the slot, so a costume that was taken off disappears from the figure.
  wear(figure.look, CharacterInfo::fashion, collected_.read(hero.id).wornCostume);
}

void Features::addWardrobes(World& world) { world.feature<Wardrobes>(); }

}  // namespace sandbox
