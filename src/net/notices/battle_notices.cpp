// Writes the texts of the notices about bosses, dungeons, battlegrounds and guilds.
#include "core/texts.h"
#include "core/words.h"
#include "data/static/companions/drevo_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/find.h"
#include "net/notices/notice_line.h"
#include "protocol/chaos.h"

namespace {

// The three kill notices that use this differ in `key` and in how their drops are written, so the
// caller builds `drops` first. All of them need the boss's row; if it is missing, showNotice shows
// nothing of the notice.
std::string bossKilledText(std::string_view key, NoticeLine& line, const std::string& drops) {
  return texts(key, line.name, line.monster().name, line.monster().level, drops);
}

// Each link ends in a space that separates it from the next one. Without drops the result is a
// single space, so text21 is not wrapped around an empty list.
std::string dropLinks(const PlayerNotice& notice, NoticeLine& line) {
  std::string links;
  for (auto& drop : notice.goods) links += line.goodsLink(drop.templateId) + " ";
  return links.empty() ? " " : texts("PlayerNoticeUtils.text21", links);
}

std::string countedDropsText(const PlayerNotice& notice, NoticeLine& line) {
  std::string drops;
  for (auto& drop : notice.goods) {
    // The comma goes before every drop but the first, so two drops give "A,B" and no drops give an
    // empty string.
    if (!drops.empty()) drops += ",";
    drops += texts("PlayerNoticeUtils.text23", line.colour(drop.templateId), drop.count, line.goods(drop.templateId).name);
  }
  return drops;
}

// The wording depends on the map of the boss.
std::string rareDropText(const PlayerNotice& notice, NoticeLine& line) {
  // Both ends of a range count. Scene 2105 falls in the second row and gives text61, while 2111
  // lies between two rows and gives no text.
  constexpr struct {
    int firstMap, lastMap;
    const char* key;
  } BOSS_MAPS[] = {{7101, 7101, "PlayerNoticeUtils.text60"},
                   {2100, 2110, "PlayerNoticeUtils.text61"},
                   {2200, 2214, "PlayerNoticeUtils.text62"},
                   {1711, 1715, "PlayerNoticeUtils.text63"}};
  auto& boss = line.monster();
  // The item is looked up only after a map has matched, so an unknown item on another map does not
  // set hasUnknownRow. The boss is looked up in any case.
  for (auto& maps : BOSS_MAPS)
    if (boss.sceneId >= maps.firstMap && boss.sceneId <= maps.lastMap)
      return texts(maps.key, line.name, boss.name, boss.level, line.colour(notice.templateId), line.goods(notice.templateId).name);
  return "";
}

// Serves the three record notices, which differ in their wording and in the panel that the link
// opens. The player appears as a link to the player menu, not as a plain name.
std::string copyRecordText(std::string_view key, TriggerEventType::Action popup, const PlayerNotice& notice, NoticeLine& line) {
  return texts(key, line.playerLink(), notice.value, line.panelLink("PlayerNoticeUtils.text31", popup));
}

std::string postWonText(const PlayerNotice& notice, NoticeLine& line) {
  // notice.templateId is the id of a post here, not of an item.
  auto& post = line.rowOrEmpty(allTemplates::drevoTemplate->getTemplate(notice.templateId));
  auto panel = post.isGod() ? TriggerEventType::shenRankPanel : TriggerEventType::moRankPanel;
  // panelHead gives just the beginning of a link, so text49 itself has to complete it.
  return texts("PlayerNoticeUtils.text49", line.name, post.name, line.panelHead(panel));
}

// Chooses the chat text by notice code. Codes of the other writers, and those that only have a
// caption, reach the default and add nothing. Names come from `line`, where they are escaped,
// because the chat reads rich text.
std::string battleMessage(const PlayerNotice& notice, NoticeLine& line) {
  switch (notice.code) {
    case NoticeCode::worldBossBeKill: return bossKilledText("PlayerNoticeUtils.text22", line, dropLinks(notice, line));
    case NoticeCode::worldBossKiller: return bossKilledText("PlayerNoticeUtils.text24", line, countedDropsText(notice, line));
    case NoticeCode::jingyinBossKiller: return bossKilledText("PlayerNoticeUtils.text25", line, dropLinks(notice, line));
    case NoticeCode::worldBossInTen: return texts("PlayerNoticeUtils.text26");
    case NoticeCode::worldBossInFive: return texts("PlayerNoticeUtils.text27");
    case NoticeCode::worldBossFlesh: return texts("PlayerNoticeUtils.text28");
    case NoticeCode::jingyinBossInFive: return texts("PlayerNoticeUtils.text29", line.monster().name, line.monster().level);
    case NoticeCode::jingyinBossFlesh: return texts("PlayerNoticeUtils.text30", line.monster().name, line.monster().level);
    case NoticeCode::hasKilledBoss: return rareDropText(notice, line);
    case NoticeCode::killedCrossBossInfo: return texts("PlayerNoticeUtils.text78", notice.value, line.name, line.monster().name);
    case NoticeCode::crossBossAward:
      return texts("PlayerNoticeUtils.text79", notice.value, line.name, line.monster().name, line.colour(notice.templateId),
                   line.goods(notice.templateId).name);
    case NoticeCode::crossBossComeHere: return texts("PlayerNoticeUtils.text82", line.monster().name);
    case NoticeCode::leagueBossGoodsInfo:
      return texts("PlayerNoticeUtils.text83", line.name, line.second, line.colouredItems(notice.goods));
    case NoticeCode::sendLingshiBossInfo:
      // The only message in this switch whose wording and colours stand in the code instead of
      // under a text key.
      return formatText("[0xFF6900]%s[-]给予【灵境BOSS】[0xFFF100]%s[-]致命一击", line.name, line.monster().name);

    case NoticeCode::dujieKing: return copyRecordText("PlayerNoticeUtils.text33", TriggerEventType::tryCopyDujiePanel, notice, line);
    case NoticeCode::mijingKing: return copyRecordText("PlayerNoticeUtils.text32", TriggerEventType::tryCopyMiJingPanel, notice, line);
    case NoticeCode::lianyuNotice: return copyRecordText("PlayerNoticeUtils.text34", TriggerEventType::tryCopyLianYuPanel, notice, line);
    case NoticeCode::drevoKillBoss: return postWonText(notice, line);

    case NoticeCode::occupationStone: return texts("PlayerNoticeUtils.text58", line.name, line.second);
    case NoticeCode::occupationFlag: return texts("PlayerNoticeUtils.text59", line.name, line.second, line.monster().name);
    case NoticeCode::leagueWarStreak: return texts("PlayerNoticeUtils.text38", line.name);
    case NoticeCode::leagueWarWin: return texts("PlayerNoticeUtils.text39", line.name, notice.value);
    case NoticeCode::leagueWarEnd: return texts("PlayerNoticeUtils.text65", notice.value);
    case NoticeCode::bangzhanEnd: return texts("PlayerNoticeUtils.text57", notice.kind, notice.value);
    case NoticeCode::createClub: return texts("PlayerNoticeUtils.text64", line.name, line.second);
    default: return "";
  }
}

// Counts of 10 and 20 have their own wording, and every count from 30 up shares the third. Counts
// between them, such as 15 or 25, give no caption.
std::string killingSpreeText(const PlayerNotice& notice) {
  if (notice.count == 10) return texts("PlayerNoticeUtils.text40", notice.name, notice.count);
  if (notice.count == 20) return texts("PlayerNoticeUtils.text41", notice.name, notice.count);
  return notice.count >= 30 ? texts("PlayerNoticeUtils.text42", notice.name, notice.count) : "";
}

// Kinds count from 1: kind 1 gives text45 and kind 2 gives text46. For any other kind findNth
// returns null and text44 is used.
std::string ancientCampName(int kind) {
  constexpr const char* CAMP_KEYS[] = {"PlayerNoticeUtils.text45", "PlayerNoticeUtils.text46"};
  auto* key = findNth(CAMP_KEYS, kind);
  return texts(key ? *key : "PlayerNoticeUtils.text44");
}

// Captions are plain text, so they take the names straight from the notice. The copies in `line`
// are escaped for rich text and could show their escape marks here.
std::string battleCaption(const PlayerNotice& notice, NoticeLine& line) {
  switch (notice.code) {
    case NoticeCode::yuanGuStopKill: return texts("PlayerNoticeUtils.text43", notice.name, notice.second, notice.count);
    case NoticeCode::yuanGuKillCount: return killingSpreeText(notice);
    case NoticeCode::yuanGuKillMonster1: return texts("PlayerNoticeUtils.text47", ancientCampName(notice.kind));
    case NoticeCode::yuanGuKillMonster2:
      return texts("PlayerNoticeUtils.text48", notice.name, ancientCampName(notice.kind), line.monster().name, notice.count);
    case NoticeCode::tanbaoNamedNotice: return texts("PlayerNoticeUtils.text54", notice.name);
    case NoticeCode::killedDuoduo: return texts("PlayerNoticeUtils.text55", notice.name);
    case NoticeCode::chaosCollectNotice:
      return texts("PlayerNoticeUtils.text88", texts(notice.kind == WarInfo3V3::blue ? Word::blueSide : Word::redSide), notice.name,
                   line.rowOrEmpty(allTemplates::collectTemplateList->getTemplate(notice.templateId)).name);
    default: return "";
  }
}

}  // namespace

// Runs for every notice, after the item writer. The message is appended so that another writer's
// text survives, whereas the caption can be assigned because no other writer sets one.
void writeBattleNotice(const PlayerNotice& notice, NoticeLine& line) {
  line.message += battleMessage(notice, line);
  line.caption = battleCaption(notice, line);
  // All battle messages but these two keep the channel that NoticeLine starts with.
  if (notice.code == NoticeCode::leagueWarEnd) line.channel = ChannelType::CLUB_NOTICE;
  if (notice.code == NoticeCode::bangzhanEnd) line.channel = ChannelType::CLUB;
}
