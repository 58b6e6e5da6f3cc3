/*
 * Keeps the panel of a running guild war up to date. The battle's state lies in copyBZInfo: one
 * event redraws the player's own rank and score, another the leading guilds, the owners of the
 * monsters and the guard. Both also redraw the stone, since its holder and the guild names may
 * become known at different times. The skill buttons are made once and afterwards only shown or
 * hidden.
 */
#include "features/guild_war/follow_panel.h"

#include "core/events/guild_war.h"
#include "core/events/player.h"
#include "core/events/trigger.h"
#include "core/global_manager.h"
#include "core/words.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/copies/copy_bz_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/static/hero/skill_template.h"
#include "data/static/people/guild_war_rules.h"
#include "data/static/world/monster_template.h"
#include "engine/app/app.h"
#include "engine/base/find.h"
#include "hud/copies/combo_kill_view.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/text/wording.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

using namespace GlobalEventType;

namespace {
// The numbers matter: slots 1 to 4 are part of the names of the children, such as skill_btn3, and
// of the skill places 101 to 104. LAST_SLOT is a real slot, the second of the monster skills.
enum WarSlot : int { MEMBER_SLOT = 1, LEADER_SLOT, FIRST_MONSTER_SLOT, LAST_SLOT };
constexpr int PLACE_OF_SLOT_0 = 100;  // the skill of slot n has the place 100 + n in the skill list
constexpr int SHOWN_GUILD_COUNT = 3;
constexpr int GUILD_REQUEST_INTERVAL_FRAMES = 300;
constexpr int LEADER_JOB = 1;
constexpr float HELP_WIDTH = 460;
}  // namespace

BangZhanCopyFollowPanel::BangZhanCopyFollowPanel() : CopyFollowPanel("LeagueWarFollowPanel") {
  setCaptions(*this, {{"guardCaption", "BangZhanCopyFollowPanel.text1"},
                      {"rankCaption", Word::ownRankColon},
                      {"scoreCaption", Word::score},
                      {"stoneCaption", "BangZhanCopyFollowPanel.text2"},
                      {"stoneLabel", Word::none}});
  at<Widget>("rightEdge").x(app().windowSize().w);
  put<ComboKillView>("comboPlace");
  showEventTime({ActivityIconList::BANGZHAN});
  addSkills();
  onTap("rank_btn", [this] { playerRanking_.open(); }, Click::Silent);
  onHelpTap(*this, "info_btn", "1126", HELP_WIDTH, Click::Silent);
  onTap("stoneBox", [] { bus().dispatch(trigger_walkToCollect, GuildWarRules::STONE_COLLECT_ID); }, Click::Silent);

  using Self = BangZhanCopyFollowPanel;
  bus().addEventListener(bangzhan_info, &Self::bangZhanInfoUpdate, this);
  bus().addEventListener(bangzhan_club, &Self::bangZhanClubUpdate, this);
  // The value carried by this event goes unchanged into the message that moveToGuard sends.
  bus().addEventListener(bangzhan_submit, &Self::moveToGuard, this);
  bus().addEventListener(playerInfo_updateSelfBuff, &Self::updateSkills, this);
  selfInfo().characterInfo->addEventListener(playerInfo_style, &Self::updateSkills, this);
  // Draws what the model already holds, without waiting for the next message.
  bangZhanClubUpdate();
  CommonMessageAdder::sendBangZhanInfo();
  // The guild list is requested again and again, while the player's own information is requested
  // only once, in the line above.
  runEvery(GUILD_REQUEST_INTERVAL_FRAMES, CommonMessageAdder::sendBangZhanClubs);
}

void BangZhanCopyFollowPanel::addSkills() {
  for (int slotNumber = MEMBER_SLOT; slotNumber <= LAST_SLOT; ++slotNumber) {
    auto skill = models::skillList->getSkillByPlace(PLACE_OF_SLOT_0 + slotNumber);
    // A skill the player lacks gets no entry in skills_, and updateSkills hides the button of such
    // a slot.
    if (!skill) continue;
    // The lambda keeps its own copy of skill, because the loop's variable is gone when the tap
    // comes.
    auto& item = skills_[slotNumber] = std::make_unique<SceneSkillItemView>(
        at<Sprite>(formatText("skill_icon%s", slotNumber)), at<Widget>(formatText("skill_btn%s", slotNumber)),
        [skill] { globalManager.sceneModule->attackTester.selectSkill(skill); });
    item->setImage(skillIcon(skill->getTemplate()->iconPath));
    item->setSkillInfo(skill);
  }
  updateSkills();
}

// A player who was turned into a monster has the second pair of skills instead of the first.
void BangZhanCopyFollowPanel::updateSkills() {
  bool isMonster = selfInfo().characterInfo->isbuffChange, isLeader = selfInfo().uniteJob == LEADER_JOB;
  for (int slotNumber = MEMBER_SLOT; slotNumber <= LAST_SLOT; ++slotNumber) {
    bool isMonsterSlot = slotNumber >= FIRST_MONSTER_SLOT;
    // An untransformed member sees slot 1 and a leader slots 1 and 2. A transformed player sees
    // slots 3 and 4, whatever the job. In each case the skill must also exist.
    bool canUse = isMonsterSlot == isMonster && (slotNumber != LEADER_SLOT || isLeader) && skills_.contains(slotNumber);
    show(formatText("skill_btn%s", slotNumber), canUse);
    at<Sprite>(formatText("skill_icon%s", slotNumber)).visible(canUse);
  }
}

void BangZhanCopyFollowPanel::bangZhanInfoUpdate() {
  auto& war = *models::copyBZInfo;
  set("rankLabel", war.selfRank);
  set("scoreLabel", war.selfScore);
  // Stores the new score and returns the one shown before, so that each gain is announced once.
  int previousScore = std::exchange(shownScore_, war.selfScore);
  // A previous score of 0 counts as unknown, so opening the panel in the middle of a war does not
  // announce the whole score as a gain. Going from 0 to 50 is silent, and going from 50 to 80
  // announces 30.
  if (previousScore > 0 && war.selfScore > previousScore)
    models::chatItemList->appendSystemItem(texts("BangZhanCopyFollowPanel.text3", war.selfScore - previousScore));
  showStone();
}

void BangZhanCopyFollowPanel::bangZhanClubUpdate() {
  auto& war = *models::copyBZInfo;
  for (int rank = 1; rank <= SHOWN_GUILD_COUNT; ++rank) {
    // A rank without a guild clears its labels, so no name from an earlier list remains.
    auto* club = findIn(war.clubRankInfos, rank);
    set(formatText("clubLabel%s", rank), club ? formatText("%s. %s", rank, withServer(club->serverId, club->name)) : "");
    set(formatText("clubScoreLabel%s", rank), club ? std::to_string(club->score) : "");
  }
  // Runs over the monsters that are in the scene now, so the owners' names are written again with
  // each update of the guilds.
  for (auto& [id, monster] : sceneInfo().sceneMonsterList.getMonsters())
    monster->setOwnerName(war.ownerOf(monster->getTemplate().monsterId));
  auto* guard = allTemplates::monsterTemplateList->getTemplate(war.selfMonsterId);
  set("guardLabel", guard ? guard->name : "");
  showStone();
}

// Shows which guild holds the stone. The label stays unchanged until the server has sent the name of that guild.
void BangZhanCopyFollowPanel::showStone() {
  auto& war = *models::copyBZInfo;
  // An id of 0 means that nobody holds the stone.
  if (war.stoneClubId == 0) return set("stoneLabel", texts(Word::none));
  for (auto& [rank, club] : war.clubRankInfos)
    if (club.clubId == war.stoneClubId) set("stoneLabel", withServer(club.serverId, club.name));
}
