#include "features/guild_war/follow_panel.h"

#include "core/events/league.h"
#include "core/events/player.h"
#include "core/events/trigger.h"
#include "core/global_manager.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/copies/copy_bz_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/static/hero/skill_template.h"
#include "data/static/people/guild_war_rules.h"
#include "data/static/world/monster_template.h"
#include "engine/app/app.h"
#include "hud/copies/combo_kill_view.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/text/wording.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

using namespace GlobalEventType;

namespace {
enum WarSlot : int { EVERYBODY = 1, LEADER, FIRST_OF_A_MONSTER, LAST_SLOT };
constexpr int PLACE_OF_SLOT_0 = 100;  // the skill of slot n has the place 100 + n in the skill list
constexpr int LEADING_GUILDS = 3;
constexpr int GUILDS_EVERY = 300;  // frames between two requests for the scores of the guilds
constexpr int LEADER_JOB = 1;
}  // namespace

BangZhanCopyFollowPanel::BangZhanCopyFollowPanel() : CopyFollowPanel("LeagueWarFollowPanel") {
  setCaptions(*this, {{"guardCaption", "BangZhanCopyFollowPanel.text1"},
                      {"rankCaption", "ZhanXianRankView.text1"},
                      {"scoreCaption", "ChaosFollowPanel.text6"},
                      {"stoneCaption", "BangZhanCopyFollowPanel.text2"},
                      {"stoneLabel", "common.btnlabel75"}});
  at<Widget>("rightEdge").x(app().windowSize().w);
  put<ComboKillView>("comboPlace");
  showEventTime({ActivityIconList::BANGZHAN});
  addSkills();
  onTap("rank_btn", [this] { players_.open(); }, Click::Silent);
  onHelpTap(*this, "info_btn", "1126", NARROW_HELP, Click::Silent);
  onTap("stoneBox", [] { bus().dispatch(trigger_walkToCollect, GuildWarRules::STONE); }, Click::Silent);

  using Self = BangZhanCopyFollowPanel;
  bus().addEventListener(bangzhan_info, &Self::bangZhanInfoUpdate, this);
  bus().addEventListener(bangzhan_club, &Self::bangZhanClubUpdate, this);
  bus().addEventListener(bangzhan_submit, &Self::submit, this);
  bus().addEventListener(playerInfo_updateSelfBuff, &Self::updateSkills, this);
  selfInfo().characterInfo->addEventListener(playerInfo_style, &Self::updateSkills, this);
  bangZhanClubUpdate();
  CommonMessageAdder::sendBangZhanInfo();
  every(GUILDS_EVERY, CommonMessageAdder::sendBangZhanClubs);
}

void BangZhanCopyFollowPanel::addSkills() {
  for (int slot = EVERYBODY; slot <= LAST_SLOT; ++slot) {
    auto skill = models::skillList->getSkillByPlace(PLACE_OF_SLOT_0 + slot);
    if (!skill) continue;
    auto& item = skills_[slot] =
        std::make_unique<SceneSkillItemView>(at<Sprite>(filled("skill_icon%s", slot)), at<Widget>(filled("skill_btn%s", slot)),
                                             [skill] { globalManager.sceneModule->attackTester.selectSkill(skill); });
    item->setImage(skillIcon(skill->getTemplate()->iconPath));
    item->setSkillInfo(skill);
  }
  updateSkills();
}

// A player who was turned into a monster has the second pair of skills instead of the first.
void BangZhanCopyFollowPanel::updateSkills() {
  bool monster = selfInfo().characterInfo->isbuffChange;
  for (int slot = EVERYBODY; slot <= LAST_SLOT; ++slot) {
    bool his = slot >= FIRST_OF_A_MONSTER ? monster : !monster && (slot != LEADER || selfInfo().uniteJob == LEADER_JOB);
    show(filled("skill_btn%s", slot), his && skills_.contains(slot));
    at<Sprite>(filled("skill_icon%s", slot)).visible(his && skills_.contains(slot));
  }
}

void BangZhanCopyFollowPanel::bangZhanInfoUpdate() {
  auto& war = *models::copyBZInfo;
  set("rankLabel", war.selfRank);
  set("scoreLabel", war.selfScore);
  if (int before = std::exchange(shownScore_, war.selfScore); before > 0 && war.selfScore > before)
    models::chatItemList->appendSystemItem(texts("BangZhanCopyFollowPanel.text3", war.selfScore - before));
  showStone();
}

void BangZhanCopyFollowPanel::bangZhanClubUpdate() {
  auto& war = *models::copyBZInfo;
  for (int rank = 1; rank <= LEADING_GUILDS; ++rank) {
    auto club = war.clubRankInfos.find(rank);
    bool known = club != war.clubRankInfos.end();
    set(filled("clubLabel%s", rank), known ? filled("%s. %s", rank, withServer(club->second.serverId, club->second.name)) : "");
    set(filled("clubScoreLabel%s", rank), known ? std::to_string(club->second.score) : "");
  }
  for (auto& [id, monster] : sceneInfo().sceneMonsterList.getMonsters())
    monster->setOwnerName(war.ownerOf(monster->getTemplate().monsterId));
  auto* guard = allTemplates::monsterTemplateList->getTemplate(war.selfMonsterId);
  set("guardLabel", guard ? guard->name : texts("common.btnlabel75"));
  showStone();
}

// Shows which guild holds the stone. The label stays unchanged until the server has sent the name of that guild.
void BangZhanCopyFollowPanel::showStone() {
  auto& war = *models::copyBZInfo;
  if (war.stoneClubId == 0) return set("stoneLabel", texts("common.btnlabel75"));
  for (auto& [rank, club] : war.clubRankInfos)
    if (club.clubId == war.stoneClubId) set("stoneLabel", withServer(club.serverId, club.name));
}
