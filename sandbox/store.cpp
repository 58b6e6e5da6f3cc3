/*
 * Keeps accounts, heroes and their belongings in an SQL database. The constructor creates the
 * tables and loads the signing secret and the highest item id, on which signature() and
 * newItemId() depend. heroes() and create() both get their result from hero(), which puts a hero
 * together from four tables; save() takes it apart again, so a new field has to be added to both.
 * Heroes are handed out as copies, and changes to them reach the database only through save().
 */
#include "sandbox/store.h"

#include "core/split.h"
#include "sandbox/secrets.h"

namespace sandbox {

namespace {
// Runs at every start, and "if not exists" leaves existing tables as they are; a column added here
// therefore does not appear in an old database. Inserts into all tables but `hero` name no
// columns, so they depend on the order given here.
constexpr const char* TABLES = R"(
  create table if not exists secret (value blob);
  create table if not exists account (name text primary key, salt blob, hash blob);
  create table if not exists hero (
    id integer primary key autoincrement, account text, name text unique, server integer, career integer, created integer,
    level integer default 1, hp integer default 0, exp integer default 0, map integer default 0, x integer default 0, y integer default 0,
    gold integer default 0, copper integer default 0, pkMode integer default 0, mounted integer default 0, welcomed integer default 0);
  create index if not exists heroOfAccount on hero (account, server);
  create table if not exists item (id integer primary key, hero integer references hero, place integer, template integer, count integer,
    bound integer);
  create index if not exists itemOfHero on item (hero);
  create table if not exists skill (hero integer references hero, id integer, level integer, primary key (hero, id));
  create table if not exists quest (hero integer references hero, id integer, mission integer, missing text, finished integer,
    primary key (hero, id));)";
}

Store::Store(const std::string& file) : database_(file) {
  database_.script(TABLES);
  if (auto rows = database_.rows("select value from secret"); rows.next()) secret_ = rows.text(0);
  // Only the first start creates a secret. Later starts load the same one, so signatures stay
  // valid after a restart.
  if (secret_.empty()) database_.run("insert into secret values (?)", secret_ = secrets::random(32));
  // Numbering goes on after the highest saved id: if that is 41, the next new item gets 42.
  if (auto rows = database_.rows("select max(id) from item"); rows.next()) lastItem_ = rows.number(0);
}

// An existing account is compared using its own stored salt. An unknown name becomes an account
// with this password, so for it the result is true.
bool Store::admit(const std::string& account, const std::string& password) {
  if (auto rows = database_.rows("select salt, hash from account where name = ?", account); rows.next())
    return secrets::same(secrets::hash(password, rows.text(0)), rows.text(1));
  // Each account gets its own salt, so equal passwords do not lead to equal hashes.
  auto salt = secrets::random(16);
  database_.run("insert into account values (?, ?, ?)", account, salt, secrets::hash(password, salt));
  return true;
}

bool Store::needsPassword(const std::string& account) { return database_.rows("select 1 from account where name = ?", account).next(); }

// The blank separates the parts clearly, since a number contains none. Without it, time 12 with
// account "3x" and time 123 with account "x" would both sign "123x".
std::string Store::signature(const std::string& account, int time) { return secrets::sign(std::to_string(time) + " " + account, secret_); }

std::vector<Hero> Store::heroes(const std::string& account, int server) {
  // Collects the ids first, so that this query is finished before hero() starts its own.
  std::vector<int64_t> ids;
  for (auto rows = database_.rows("select id from hero where account = ? and server = ? order by id", account, server); rows.next();)
    ids.push_back(rows.number(0));
  std::vector<Hero> result;
  // The ids have just come from the table, so hero() finds each of them and the result can be
  // dereferenced.
  for (auto id : ids) result.push_back(*hero(id));
  return result;
}

// Returns nothing for an unknown id. The inner block ends the first query before those for items,
// skills and quests begin.
std::optional<Hero> Store::hero(int64_t id) {
  Hero hero;
  {
    auto row = database_.rows(
        "select id, account, name, server, career, created, level, hp, exp, map, x, y, gold, copper, pkMode, mounted, welcomed "
        "from hero where id = ?",
        id);
    if (!row.next()) return {};
    hero.id = row.number(0);
    hero.account = row.text(1);
    hero.name = row.text(2);
    // The counter follows the order of the select: 3 to 7 for the first loop, 8 for exp, 9 to 14
    // for the second loop, then 15 and 16. A column inserted in the select must be read at the
    // same place here.
    int column = 3;
    for (int* value : {&hero.server, &hero.career, &hero.created, &hero.level, &hero.hp}) *value = row.whole(column++);
    hero.exp = row.number(column++);
    for (int* value : {&hero.mapId, &hero.x, &hero.y, &hero.gold, &hero.copper, &hero.pkMode}) *value = row.whole(column++);
    hero.mounted = row.number(column++);
    hero.welcomed = row.number(column++);
  }
  for (auto rows = database_.rows("select place, id, template, count, bound from item where hero = ?", id); rows.next();)
    hero.items[rows.whole(0)] = {rows.number(1), rows.whole(2), rows.whole(3), rows.number(4) != 0};
  for (auto rows = database_.rows("select id, level from skill where hero = ?", id); rows.next();)
    hero.skills[rows.whole(0)] = rows.whole(1);
  for (auto rows = database_.rows("select id, mission, missing, finished from quest where hero = ?", id); rows.next();)
    hero.quests[rows.whole(0)] = {rows.whole(1), splitStringToInt(rows.text(2), ","), rows.whole(3)};
  return hero;
}

std::optional<Hero> Store::create(const std::string& account, int server, const std::string& name, int career, int now) {
  if (database_.rows("select 1 from hero where name = ?", name).next()) return {};
  database_.run("insert into hero (account, name, server, career, created) values (?, ?, ?, ?, ?)", account, name, server, career, now);
  // Reads the new row back, so the result has the generated id and the table's defaults, such as
  // level 1.
  return hero(database_.lastId());
}

// Account, name, server and creation time are not written, so changes to them in `hero` are not
// saved.
void Store::save(const Hero& hero) {
  // One transaction holds the deletes and the inserts. If the program ends in between, the old
  // rows are still there, and the hero does not lose all items.
  database_.run("begin");
  database_.run(
      "update hero set career = ?, level = ?, hp = ?, exp = ?, map = ?, x = ?, y = ?, gold = ?, copper = ?, pkMode = ?, mounted = ?, "
      "welcomed = ? where id = ?",
      hero.career, hero.level, hero.hp, hero.exp, hero.mapId, hero.x, hero.y, hero.gold, hero.copper, hero.pkMode, hero.mounted,
      hero.welcomed, hero.id);
  // Replacing all rows also removes what the hero no longer has, without comparing old and new.
  for (const char* table : {"delete from item where hero = ?", "delete from skill where hero = ?", "delete from quest where hero = ?"})
    database_.run(table, hero.id);
  // The item id is the table's primary key, so an item can be stored for only one hero at a time.
  for (auto& [place, item] : hero.items)
    database_.run("insert into item values (?, ?, ?, ?, ?, ?)", item.id, hero.id, place, item.templateId, item.count, item.bound);
  for (auto& [id, level] : hero.skills) database_.run("insert into skill values (?, ?, ?)", hero.id, id, level);
  for (auto& [id, quest] : hero.quests) {
    std::string missing;
    // The counts 3, 0 and 5 become "3,0,5", which hero() splits again. The first count gets no
    // comma because the text is still empty.
    for (auto count : quest.missing) missing += (missing.empty() ? "" : ",") + std::to_string(count);
    database_.run("insert into quest values (?, ?, ?, ?, ?)", hero.id, id, quest.mission, missing, quest.finished);
  }
  database_.run("commit");
}

}  // namespace sandbox
