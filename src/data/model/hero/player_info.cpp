/*
 * Stores the server's records about a player and announces the changes. setDetailPlayer() builds
 * on setFigurePlayer(), which passes many values through the setters. Their events go out while
 * the record is still being copied, so a listener may find later fields unchanged.
 */
#include "data/model/hero/player_info.h"

#include <algorithm>

#include "core/events/guild.h"
#include "core/events/player.h"
#include "core/global_data.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/drevo_template.h"
#include "data/static/hero/title_template.h"
#include "data/static/world/pk_mode_type.h"

using namespace GlobalEventType;

void BasePlayerInfo::setLevel(int value) {
  if (level == value) return;
  level = value;
  dispatch(playerInfo_level);
}

void BasePlayerInfo::setVipLevel(int value) {
  if (vipLevel == value) return;
  vipLevel = value;
  dispatch(playerInfo_vip);
}

// The first test keeps selfInfo() from being called while there is no model of the local player.
bool FigurePlayerInfo::isSelf() const { return models::selfPlayerInfo && selfInfo().userId == userId; }

// The figure has its own copy of the career, from which its clothes and god weapon are chosen, so
// both must change together.
void FigurePlayerInfo::setCareer(Career value) {
  BasePlayerInfo::setCareer(value);
  characterInfo->career = value;
}

// The new object has no slots, career or listeners; whoever needs them must set them again.
void FigurePlayerInfo::resetCharacter() { characterInfo = make<CharacterInfo>(); }

void FigurePlayerInfo::setNick(const std::string& name) {
  if (nick == name) return;
  nick = name;
  dispatch(playerInfo_changeNick);
}

void FigurePlayerInfo::updateDrevoId(int shen, int mo) {
  if (shenId == shen && moId == mo) return;
  shenId = shen;
  moId = mo;
  dispatch(playerInfo_drevoFlag);
}

// Unlike the setters above, this dispatches even if nothing has changed. setFigurePlayer() stores
// the guild's name and level first, so listeners can read them here.
void FigurePlayerInfo::updateUniteId(int64_t id, GuildJob::Job job) {
  uniteId = id;
  uniteJob = job;
  dispatch(league_idOrJobUpdate);
}

std::string FigurePlayerInfo::getClubJobName() const {
  switch (uniteJob) {
    case GuildJob::leader: return texts("FigurePlayerInfo.text1");
    case GuildJob::viceLeader: return texts("FigurePlayerInfo.text2");
    default: return texts("FigurePlayerInfo.text3");
  }
}

void FigurePlayerInfo::setPKmode(PKmodeType::Mode mode, bool showTip) {
  if (pvpMode == mode) return;
  pvpMode = mode;
  if (showTip) PKmodeType::showChangeTip(mode);
  dispatch(playerInfo_modeUpdate);
}

void FigurePlayerInfo::setFigurePlayer(const FigureRecord& figure) {
  nick = figure.nick;
  sex = figure.sex ? 1 : 2;
  setLevel(figure.level);
  setCareer(figure.career);
  setPlayerStyleBin(figure.look, false);
  uniteName = figure.guildName;
  uniteLevel = figure.guildLevel;
  updateUniteId(figure.guildId, figure.guildJob);
  setPKmode(figure.pkMode);
  killValue = figure.killValue;
  combinedServerId = figure.combinedServerId;
  serverId = figure.serverId;
  updateCombat(figure.combat);
  teamId = figure.teamId;
  setVipLevel(figure.vipLevel);
  characterInfo->updateStyleBin();
}

void FigurePlayerInfo::setPlayerStyleBin(const LookRecord& look, bool refresh) {
  characterInfo->clearStyleBin();
  for (auto& style : look.styles) characterInfo->setStyleBin(CharacterInfo::Style{style.slot}, style.id);
  int shen = 0, mo = 0;
  // Sorts the offices by side and skips ids without a row. If two ids belong to the same side, the
  // last one wins.
  for (int id : look.campIds)
    if (auto* post = allTemplates::drevoTemplate->getTemplate(id)) (post->isGod() ? shen : mo) = id;
  updateDrevoId(shen, mo);
  setIsHorse(look.mounted);
  // The slots were cleared above, so the local player's transformation has to be written back
  // after those of the record. The flag is derived from the slot and must therefore come later
  // still.
  if (globalData.characterChangePath != 0 && isSelf()) characterInfo->setStyleBin(CharacterInfo::change, globalData.characterChangePath);
  characterInfo->isbuffChange = characterInfo->getStyle(CharacterInfo::change) > 0;
  if (refresh) characterInfo->updateStyleBin();
}

void FigurePlayerInfo::setPlayerTitle(const TitlesRecord& titles) {
  for (int id : titles.ids) titleInfo.setCurrentTitleId(id);
  // Only the local player's gm follows from the titles; that of others keeps its value.
  if (isSelf()) gm = contains(titles.ids, TitleTemplateInfo::GAME_MASTER);
}

void DetailPlayerInfo::sendPropertyHp() { dispatch(playerInfo_property); }

// Health and attributes are stored without an event of their own. A caller that wants screens to
// show them must call sendPropertyHp() afterwards.
void DetailPlayerInfo::setDetailPlayer(const DetailRecord& detail) {
  setFigurePlayer(detail.figure);
  maxHP = detail.maxHP;
  currentHP = detail.currentHP;
  attack = detail.attack;
  defense = detail.defense;
  proAttack = detail.proAttack;
  proDefense = detail.proDefense;
  hurt = detail.hurt;
  inhurt = detail.inhurt;
  abilitys = detail.abilitys;
  sunder = detail.sunder;
  criHurt = detail.criHurt;
  setPlayerTitle(detail.titles);
}
