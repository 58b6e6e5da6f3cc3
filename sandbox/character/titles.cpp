/*
 * Keeps the titles that heroes own with their end times, and the one title that each wears. Titles
 * enter through add(), either directly, as at login, or through grant(), which also shows a tip;
 * level-ups, finished quests, recharges and one kind of kill lead to grants. A check every second
 * takes away titles whose time is up. The worn id must be 0 or the id of an owned title, so code
 * that removes, exchanges or renumbers a title has to update both.
 */
#include "sandbox/character/titles.h"

#include "data/static/hero/title_template.h"
#include "data/static/welfare/vip_template.h"
#include "engine/base/text.h"
#include "protocol/hero.h"
#include "protocol/outfits.h"
#include "sandbox/map/sight.h"
#include "sandbox/tasks/quests.h"

namespace sandbox {

namespace {
// Title id, then the level from which a hero has it. Titles of lower levels stay earned: level 45
// gives 301, 302 and 303.
constexpr std::pair<int, int> TITLES_BY_LEVEL[] = {{301, 1}, {302, 20}, {303, 40}, {304, 60}, {305, 80}};
constexpr int MALE_HERO_TITLE = TitleTemplateInfo::OF_MEN, FEMALE_HERO_TITLE = TitleTemplateInfo::OF_WOMEN, HERO_TITLE_LEVEL = 70;
constexpr int HUNTER_TITLE = 101, ZOMBIE_KING_ID = 4004;
constexpr int HOMECOMING_TITLE = 102;
constexpr int PIONEER_TITLE = 121;
constexpr std::pair<int, int> NEW_IDS[] = {{11100, 111}, {11101, 112}, {11102, 113}, {11103, 114}, {11110, 115}};
}  // namespace

Titles::Titles(World& theWorld) : Feature(theWorld) {
  on(MessageType::PLAYER_CHOOSE_TITLE, &Titles::wearTitle);
  renumberOldTitles();
}

// Gives these titles their present numbers. Older versions used numbers of game master titles, which cannot be taken off.
void Titles::renumberOldTitles() {
  // Runs from the constructor, before any player logs in. Once no old id is left, further runs
  // change nothing.
  for (int64_t hero : owned_.owners())
    for (auto [oldId, newId] : NEW_IDS) {
      if (!owned_.read(hero).endsAtSeconds.contains(oldId)) continue;
      auto& owned = owned_[hero];
      // Extracting the entry removes the old id and hands over its end time, so a title with a
      // time limit does not start afresh.
      owned.endsAtSeconds[newId] = owned.endsAtSeconds.extract(oldId).mapped();
      if (owned.wornId == oldId) owned.wornId = newId;
    }
}

const TitleTemplateInfo* Titles::add(Player& player, int titleId) {
  auto* row = allTemplates::titleTemplateList->getTemplate(titleId);
  // A permanent title that the player owns gives nullptr, which keeps grant() from repeating its
  // tip. A title with a time limit passes and starts again from now: with a time of 3600 and 600
  // seconds left, it then has 3600 left, not 4200.
  if (!row || (row->time == 0 && owned_.read(player.id).endsAtSeconds.contains(titleId))) return nullptr;
  int endsAtSeconds = row->time ? world.nowSeconds() + row->time : 0;
  owned_[player.id].endsAtSeconds[titleId] = endsAtSeconds;
  player.send(MessageType::PLAYER_TITLE_INFO, {{{titleId, false, ServerTime{endsAtSeconds}}}});
  return row;
}

void Titles::grant(Player& player, int titleId) {
  if (auto* row = add(player, titleId)) world.showTip(player, "获得称号“" + row->name + "”，可在角色页佩戴");
}

// Derived from the hero's present state, not from events, so the result includes titles that the
// hero has long owned. Callers rely on add() to drop the permanent ones among them.
static std::vector<int> earnedTitles(const Hero& hero) {
  std::vector<int> titles;
  if (hero.isBot()) return titles;
  for (auto [title, level] : TITLES_BY_LEVEL)
    if (hero.level >= level) titles.push_back(title);
  // A VIP level also earns the titles of the levels below it. Rows without a title have no
  // positive id and are skipped.
  for (auto& vip : allTemplates::vipTemplateList->getTemplates())
    if (vip.titleId > 0 && hero.vipLevel() >= vip.level) titles.push_back(vip.titleId);
  if (hero.hasDone(Quests::LAST_STORY_QUEST)) titles.push_back(HOMECOMING_TITLE);
  if (hero.level >= HERO_TITLE_LEVEL) titles.push_back(hero.isMale() ? MALE_HERO_TITLE : FEMALE_HERO_TITLE);
  return titles;
}

void Titles::sendTitles(Player& player) {
  auto& owned = owned_.read(player.id);
  PlayerTitleInfo list;
  for (auto [id, end] : owned.endsAtSeconds) list.titles.push_back({id, id == owned.wornId, ServerTime{end}});
  player.send(MessageType::PLAYER_TITLE_INFO, list);
}

void Titles::wearTitle(Player& player, const TitleChangeRequest& request) {
  // Id 0 takes the worn title off and therefore needs no ownership.
  if (request.id != 0 && !owned_.read(player.id).endsAtSeconds.contains(request.id)) return world.refuse(player, "还没有获得这个称号");
  owned_[player.id].wornId = request.id;
  player.send(MessageType::PLAYER_CHOOSE_TITLE, {request.id});
  // The worn title counts towards stats and appearance, so both are out of date until this
  // refresh.
  world.refreshHero(player);
}

void Titles::equipForTrial(Player& player) {
  for (int title : {PIONEER_TITLE, HOMECOMING_TITLE}) add(player, title);
}

// One title has a version for men and one for women. The hero's version is exchanged after a change of career that changes the hero's sex.
void Titles::fitTitleToSex(const Hero& hero) {
  int currentTitle = hero.isMale() ? MALE_HERO_TITLE : FEMALE_HERO_TITLE;
  int previousTitle = hero.isMale() ? FEMALE_HERO_TITLE : MALE_HERO_TITLE;
  // Owning the other sex's version is the sign that the sex has changed. Without it there is
  // nothing to exchange.
  if (!owned_.read(hero.id).endsAtSeconds.contains(previousTitle)) return;
  auto& owned = owned_[hero.id];
  owned.endsAtSeconds.erase(previousTitle);
  owned.endsAtSeconds[currentTitle] = 0;
  if (owned.wornId == previousTitle) owned.wornId = currentTitle;
}

void Titles::onLogin(Player& player) {
  // Must precede the two steps below. Otherwise the list would show the former version, and the
  // loop would add the present one beside it.
  fitTitleToSex(player.hero);
  sendTitles(player);
  // Catches up on titles whose conditions were met without an event, and uses add() so that a
  // login shows no tips.
  for (int title : earnedTitles(player.hero)) add(player, title);
}

void Titles::grantEarnedTitles(Player& player) {
  for (int title : earnedTitles(player.hero)) grant(player, title);
}

// At the end of the story, the hero's friends put this title on him, unless he wears a stronger one.
void Titles::putOnHomecomingTitle(Player& player) {
  auto& titles = *allTemplates::titleTemplateList;
  auto* worn = titles.getTemplate(owned_.read(player.id).wornId);
  auto* title = titles.getTemplate(HOMECOMING_TITLE);
  // A worn id without a table row counts as weaker, and on equal strength the new title is put on.
  if (!title || (worn && worn->fight > title->fight)) return;
  add(player, title->id);  // not grant(), whose tip would tell how to put it on
  wearTitle(player, {.id = title->id});
}

void Titles::onDeed(Player& player, const Deed& deed) {
  // Comes before grantEarnedTitles(), which then finds a permanent title already owned and shows
  // no tip. If a stronger title is worn, nothing is added here and the grant below does it, with
  // the tip.
  if (deed.kind == Deed::questDone && deed.objectId == Quests::LAST_STORY_QUEST) putOnHomecomingTitle(player);
  if (deed.kind == Deed::recharged || deed.kind == Deed::questDone) grantEarnedTitles(player);
  bool isKill = deed.kind == Deed::monsterKilled || deed.kind == Deed::bossKilled;
  // This title depends on the kill itself, which earnedTitles() cannot see later. The check for
  // bots is needed because grant() makes none.
  if (isKill && deed.objectId == ZOMBIE_KING_ID && !player.hero.isBot()) grant(player, HUNTER_TITLE);
}

void Titles::onSecond() {
  for (auto* player : world.onlinePlayers()) removeExpired(*player);
}

void Titles::removeExpired(Player& player) {
  PlayerTitleDelete expired;
  // Ids are collected first because erasing from the map during this loop would invalidate its
  // iterator. A title ends in the very second of its end time. Heroes who are offline lose theirs
  // in the first check after they return.
  for (auto [id, endsAtSeconds] : owned_.read(player.id).endsAtSeconds)
    if (endsAtSeconds != 0 && endsAtSeconds <= world.nowSeconds()) expired.ids.push_back(id);
  if (expired.ids.empty()) return;
  for (int id : expired.ids) {
    if (auto* row = allTemplates::titleTemplateList->getTemplate(id))
      world.mail(player.id, {"称号到期", formatText("你的称号“%s”已经到期。", row->name), {}});
    auto& owned = owned_[player.id];
    owned.endsAtSeconds.erase(id);
    // The default request has id 0, so this takes the title off, tells the client and recalculates
    // the stats.
    if (owned.wornId == id) wearTitle(player, {});
  }
  player.send(MessageType::PLAYER_TITLE_DELETE, expired);
}

// Returns {0} for a hero who owns titles but wears none, because the client ignores an empty list.
std::vector<int> Titles::wornIds(const Hero& hero) {
  auto& owned = owned_.read(hero.id);
  return owned.endsAtSeconds.empty() ? std::vector<int>{} : std::vector{owned.wornId};
}

void Titles::addAttributes(const Hero& hero, Attributes& sum) {
  // A worn id without a table row adds nothing.
  if (auto* row = allTemplates::titleTemplateList->getTemplate(owned_.read(hero.id).wornId)) sum.add(row->propertys);
}

void Titles::fillDetails(const Hero& hero, DetailRecord& record) { record.titles.ids = wornIds(hero); }
void Titles::fillAppearance(const Player& player, Appearance& entry) { entry.titles.ids = wornIds(player.hero); }

void Features::addTitles(World& world) { world.feature<Titles>(); }

}  // namespace sandbox
