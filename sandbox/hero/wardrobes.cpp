/*
 * Keeps each hero's costumes and footprints with their star levels, and handles activating,
 * improving, wearing and viewing them. Both kinds run through the same advance, putOn and tell,
 * where the kind selects the map of stars and the tables. An entry in that map means that the item
 * is owned, even at star 0, and putOn depends on it. After a change, advance and putOn send the
 * new list and call world.refresh.
 */
#include "sandbox/hero/wardrobes.h"

#include "data/model/hero/character_info.h"
#include "data/static/companions/look_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/fashion_template.h"
#include "data/static/hero/outfit_template.h"
#include "sandbox/chat/talk.h"
#include "sandbox/map/sight.h"

namespace sandbox {

namespace {

const FashionStarTemplateInfo* costumeStar(int id, int star) { return allTemplates::fashionStarTemplateList->getTemplate(id, star); }
const HuaXingStarTemplateInfo* footPrintStar(int id, int star) {
  return allTemplates::huaXingStarTemplateList->getTemplate(HuaXingStarTemplateInfo::FOOTPRINT, id, star);
}
// A row fits if its carrer equals the last digit of the hero's career, so career 12 matches rows
// with 2. An unknown id fits nobody.
bool isCostumeFor(const Hero& hero, int id) {
  auto* row = allTemplates::fashionTemplateList->getTemplate(id);
  return row && row->carrer == hero.career % 10;
}

}  // namespace

Wardrobes::Wardrobes(World& theWorld) : Topic(theWorld) {
  using namespace MessageType;
  on(FASHION_INFO, [this](Player& player) { tell(player, costume); });
  on(FOOTPRINT_INFO, [this](Player& player) { tell(player, footPrint); });
  on<LookRequest>(FASHION_ACTIVE, [this](Player& player, auto& request) { advance(player, costume, request.id, true); });
  on<LookRequest>(FOOTPRINT_ACTIVE, [this](Player& player, auto& request) { advance(player, footPrint, request.id, true); });
  on<LookStar>(FASHION_STARUP, [this](Player& player, auto& request) { advance(player, costume, request.id, false); });
  on<LookRequest>(FOOTPRINT_STARUP, [this](Player& player, auto& request) { advance(player, footPrint, request.id, false); });
  // State 1 puts the item on; any other value takes it off.
  on<LookStateRequest>(FASHION_STATE, [this](Player& player, auto& request) { putOn(player, costume, request.id, request.state == 1); });
  on<LookStateRequest>(FOOTPRINT_EQUIP,
                       [this](Player& player, auto& request) { putOn(player, footPrint, request.id, request.state == 1); });
}

// Activates a costume or footprints, or adds a star to them. Activating costs as much as the first star.
void Wardrobes::advance(Player& player, Kind kind, int id, bool activates) {
  auto& stars = collected_[player.id].stars[kind];
  // One comparison covers two refusals: activating something already owned, and adding a star to
  // something not owned. After it, stars[id] reads an existing entry and cannot insert one by
  // accident.
  if (stars.contains(id) == activates) return world.refuse(player, activates ? "已经激活过了" : "请先激活");
  int next = activates ? 1 : stars[id] + 1;
  // The price stays empty if the costume belongs to another career or the table has no row for the
  // next star.
  std::optional<Goods> price;
  if (auto* row = kind == costume && isCostumeFor(player.hero, id) ? costumeStar(id, next) : nullptr) price = goodsOf(row->amountList);
  if (auto* row = kind == footPrint ? footPrintStar(id, next) : nullptr) price = goodsOf(row->amountList);
  if (!price) return world.refuse(player, "已经无法再提升");
  if (!world.pay(player, *price)) return;
  // Activation pays for star row 1 but stores 0, so the first raise has next = 0 + 1 and pays for
  // row 1 again.
  stars[id] = activates ? 0 : next;
  tell(player, kind);
  // Has to be read before the refresh, so that the notice can report the gain in combat power.
  int before = player.powers.combat();
  world.refresh(player);
  if (!activates) return;
  PlayerNotice news{.code = NoticeCode::activeImage, .value = player.powers.combat() - before, .kind = kind == costume ? 1 : 7};
  if (auto* row = kind == costume ? allTemplates::fashionTemplateList->getTemplate(id) : nullptr) news.second = row->name;
  if (auto* row = kind == footPrint ? allTemplates::footPrintTemplateList->getTemplate(id) : nullptr) news.second = row->name;
  world.talk.report(player.hero, news);
}

void Wardrobes::putOn(Player& player, Kind kind, int id, bool on) {
  auto& collected = collected_[player.id];
  // Ownership is required for taking off as well. An id of 0 stands for nothing worn.
  if (!collected.stars[kind].contains(id)) return world.refuse(player, "请先激活");
  (kind == costume ? collected.costume : player.hero.footprint) = on ? id : 0;
  tell(player, kind);
  world.refresh(player);
}

void Wardrobes::tell(Player& player, Kind kind) {
  if (kind == costume) player.send(MessageType::FASHION_INFO, costumesOf(player.hero));
  else player.send(MessageType::FOOTPRINT_INFO, footPrintsOf(player.hero));
}

FashionRecord Wardrobes::costumesOf(const Hero& hero) {
  auto& collected = collected_.read(hero.id);
  FashionRecord record{.current = collected.costume};
  for (auto [id, star] : collected.stars[costume]) {
    record.owned.push_back(id);
    if (star > 0) record.stars.push_back({id, star});
  }
  return record;
}

FootPrintRecord Wardrobes::footPrintsOf(const Hero& hero) {
  FootPrintRecord record{.current = hero.footprint};
  for (auto [id, star] : collected_.read(hero.id).stars[footPrint]) record.owned.push_back({id, star});
  // Lists a bot's worn footprint as owned at star 0, without an entry in the collection.
  if (hero.isBot() && hero.footprint) record.owned.push_back({hero.footprint, 0});
  return record;
}

void Wardrobes::changeCareer(const Hero& hero, int from, int to) {
  auto& collected = collected_[hero.id];
  auto before = std::exchange(collected.stars[costume], {});
  int worn = std::exchange(collected.costume, 0);
  auto others = allTemplates::fashionTemplateList->getInfoByCarrer(to);
  auto other = others.begin();
  // Pairs the costumes of both careers by position: the second of the old career becomes the
  // second of the new one and keeps its star level and whether it is worn. If the new career has
  // fewer, those without a counterpart are not carried over.
  for (auto& [id, row] : allTemplates::fashionTemplateList->getInfoByCarrer(from)) {
    if (other == others.end()) break;
    if (before.contains(id)) collected.stars[costume][other->first] = before[id];
    if (id == worn) collected.costume = other->first;
    ++other;
  }
}

void Wardrobes::equipForTrial(Player& player) {
  constexpr int COSTUME_CARD = 712011, FOOTPRINT_CARD = 712021;
  world.give(player, {{COSTUME_CARD, 20}, {FOOTPRINT_CARD, 20}});
}

void Wardrobes::loggedIn(Player& player) {
  tell(player, costume);
  tell(player, footPrint);
}

// Using a costume item adds the costume to the collection and puts it on.
Use Wardrobes::use(Player& player, const GoodsTemplateInfo& goods, int) {
  if (!CategoryType::IsFashion(goods.templateId)) return Use::notMine;
  // The career check comes first, so a wrong costume is not added. emplace both tests and adds:
  // for an owned costume it reports false and leaves the stars alone. The new entry also lets
  // putOn pass its ownership check.
  if (!isCostumeFor(player.hero, goods.templateId) || !collected_[player.id].stars[costume].emplace(goods.templateId, 0).second) {
    world.refuse(player, "无法使用这件时装");
    return Use::refused;
  }
  putOn(player, costume, goods.templateId, true);
  return Use::used;
}

void Wardrobes::addPowers(const Hero& hero, Attributes& sum) {
  auto& collected = collected_.read(hero.id);
  for (auto [id, star] : collected.stars[costume]) {
    // The row for the star level replaces the basic row and does not add to it. The basic row
    // counts only where no star row is found.
    if (auto* raised = costumeStar(id, star)) sum.add(raised->attrStr);
    else if (auto* plain = allTemplates::fashionTemplateList->getTemplate(id)) sum.add(plain->attrStr);
  }
  for (auto [id, star] : collected.stars[footPrint]) {
    if (auto* raised = footPrintStar(id, star)) sum.add(raised->attrList);
    else if (auto* plain = allTemplates::footPrintTemplateList->getTemplate(id)) sum.add(plain->attrList);
  }
}

void Wardrobes::dress(const Hero& hero, FigureRecord& figure) {
  wear(figure.look, CharacterInfo::fashion, collected_.read(hero.id).costume);
}

template class Listed<Wardrobes>;

}  // namespace sandbox
