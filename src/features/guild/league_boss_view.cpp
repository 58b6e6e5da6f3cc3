/*
 * Lets members look into the guild's boss dungeons, enter them and, as officers, reset them.
 * LeagueBossView lists a LeagueBossItemView per dungeon; choosing one puts a LeagueBossView2 with
 * its bosses into the detail area, and from there an event asks to enter the dungeon. The items
 * follow the guild and dungeon models and redraw on their events. The detail view reads the
 * progress once, when it is created, and keeps it until it is opened again.
 */
#include "features/guild/league_boss_view.h"

#include "core/events/copies.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/model/people/league_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/people/league_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/find.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"

namespace {

// What the windows need for a dungeon beyond its template: the boss whose head stands for the
// whole dungeon, and the text keys for the title, the reset question and the lack of guild wealth.
struct GuildCopy {
  int copyId, lastBossId;
  const char *titleKey, *resetQuestionKey, *noWealthKey;
};
constexpr GuildCopy GUILD_COPIES[] = {
    {CopyId::LEAGUEBOSS1, 900109, "LeagueBossView2.text1", "LeagueBossItemView.text5", "LeagueBossItemView.text6"},
    {CopyId::LEAGUEBOSS2, 900209, "LeagueBossView2.text5", "LeagueBossItemView.text7", "LeagueBossItemView.text8"},
    {CopyId::LEAGUEBOSS3, 900309, "LeagueBossView2.text6", "LeagueBossItemView.text9", "LeagueBossItemView.text10"}};

// Gives a null pointer for a dungeon that isn't in the table, so callers check the result.
const GuildCopy* findGuildCopy(const CopyTemplateInfo& copy) { return findBy(GUILD_COPIES, copy.copyId, &GuildCopy::copyId); }

bool hasGuildLevel(const CopyTemplateInfo& copy) { return models::leagueInfo->level >= copy.leagueLevel; }

// Returns the template so that the caller can use the boss's name too. For an unknown id it
// returns null and leaves the picture alone.
const MonsterTemplateInfo* showBossHead(View& view, const std::string& child, int monsterId) {
  auto* monster = allTemplates::monsterTemplateList->getTemplate(monsterId);
  if (monster) view.showPicture(child, paths::getMonsterHead(monster->headPath));
  return monster;
}

}  // namespace

// The pointer must not be null, and the template must outlive the view, because copy_ is only a
// reference to it.
LeagueBossItemView::LeagueBossItemView(const CopyTemplateInfo* copy, std::function<void(const CopyTemplateInfo&)> onChosen)
    : View("LeagueBossItemView"), copy_(*copy) {
  setCaptions(*this, {{"resetBtn", Synonym::reset}, {"fightBtn", "LeagueBossItemView.text2"}});
  set("nameLabel", copy_.name);
  set("levelLabel", "(", copy_.leagueLevel, texts("LeagueBossItemView.text3"));
  // The required level is shown only as long as the guild hasn't reached it.
  show("levelLabel", !hasGuildLevel(copy_));
  if (auto* facts = findGuildCopy(copy_)) showBossHead(*this, "bossImg", facts->lastBossId);
  onTap("resetBtn", [this] { askToReset(); });
  onTap("fightBtn", [=, this] {
    // The count is read at the moment of the tap, so entries used up since the view was built are
    // noticed.
    if (models::copyInfo->getCopyLeftCount(copy_.copyId) <= 0) notice().showTip(texts("LeagueBossItemView.text12"));
    else onChosen(copy_);
  });
  // Progress comes with the first event, while the second can bring a new rank and with it the
  // right to reset.
  for (auto event : {GlobalEventType::league_bossHp, GlobalEventType::league_myInfo})
    models::leagueInfo->addEventListener(event, &LeagueBossItemView::showProgress, this);
  models::copyInfo->addEventListener(GlobalEventType::playerInfo_copyDataUpdate, &LeagueBossItemView::showProgress, this);
  showProgress();
}

void LeagueBossItemView::showProgress() {
  auto& guild = *models::leagueInfo;
  auto* state = guild.bossState(copy_.copyId);
  // The state names the mission the guild has reached. Being at the ninth mission means the last
  // boss still lives; only an id beyond it counts as cleared. Without a state the dungeon counts
  // as not cleared.
  bool isCleared = state && state->missionId > copy_.missionIndexToId(GuildBoss::MISSIONS_PER_COPY);
  set("percentLabel", guild.bossPercent(copy_), "%");
  showPercent("progressBar", static_cast<float>(guild.bossPercent(copy_)));
  show("resetBtn", isCleared && guild.isOfficer());
  int entries = models::copyInfo->getCopyLeftCount(copy_.copyId);
  set("countLabel", texts("LeagueBossItemView.text13", entries));
  showUsable("fightBtn", !isCleared, entries > 0);
}

// Goes from the guild's level to its wealth, and the first condition that fails ends it. Wealth
// equal to the price is enough. Only after the player agrees is the reset requested, and the
// progress shown changes when the server's answer has reached the model.
void LeagueBossItemView::askToReset() {
  auto* facts = findGuildCopy(copy_);
  if (!hasGuildLevel(copy_)) return notice().showTip(texts("LeagueBossItemView.text4", copy_.leagueLevel));
  if (!facts) return;
  int price = GuildBoss::resetPrice(copy_.copyId);
  if (models::leagueInfo->wealth < price) return notice().showTip(texts(facts->noWealthKey));
  // The handler captures just the dungeon's id, so it doesn't depend on this view.
  Alert::ask(*this, {.text = texts(facts->resetQuestionKey),
                     .noAlertKey = NoAlertUtils::LEAGUE_BOSS_RESET,
                     .price = {.amount = price},
                     .onOk = [id = copy_.copyId] { LeagueMessageSender::resetCopy(id); }});
}

LeagueBossView2::LeagueBossView2(const CopyTemplateInfo& copy) : View("LeagueBossView2"), copy_(copy) {
  constexpr size_t MAX_REWARDS = 4;
  if (auto* state = models::leagueInfo->bossState(copy.copyId)) bossNumber_ = copy.missionIdToIndex(state->missionId);
  // An index below 1 means that the mission lies outside the dungeon's list, which is taken as all
  // bosses dead: 9 + 1 gives 10. Without any state the number keeps its initial 1.
  if (bossNumber_ < 1) bossNumber_ = GuildBoss::MISSIONS_PER_COPY + 1;

  clip(true);
  showArt("bgImg", "outPic/ui_clubBossBg.png");
  setCaptions(*this, {{"titleLabel", findGuildCopy(copy) ? findGuildCopy(copy)->titleKey : "LeagueBossView2.text1"},
                      {"backBtn", "LeagueBossView2.text2"},
                      {"enterBtn", "LeagueBossView2.text3"}});
  showBosses();
  // There is no tenth mission, so a cleared dungeon shows the rewards of its first boss.
  if (auto* mission = copy.findMission(bossNumber_ > GuildBoss::MISSIONS_PER_COPY ? 1 : bossNumber_))
    showRewards(*this, "rewardArea", Rewards(mission->getRewardItems()).glance(MAX_REWARDS));
  onTap("backBtn", [this] { dispose(); });
  onTap("enterBtn", [this] { enter(); });
}

void LeagueBossView2::showBosses() {
  // With bossNumber_ at 4, the lock pictures 1 to 3 are shown and boss 4 is highlighted. At 10 all
  // nine have the lock and none is highlighted. A mission or boss without a template gets an empty
  // name.
  for (int number = 1; number <= GuildBoss::MISSIONS_PER_COPY; ++number) {
    show(formatText("lock%s", number), number < bossNumber_);
    show(formatText("highlight%s", number), number == bossNumber_);
    auto* mission = copy_.findMission(number);
    auto* boss = mission ? showBossHead(*this, formatText("bossImg%s", number), mission->bossId) : nullptr;
    set(formatText("nameLabel%s", number), boss ? boss->name : "");
  }
}

void LeagueBossView2::enter() {
  if (!hasGuildLevel(copy_)) return notice().showTip(texts("LeagueBossView2.text4", copy_.leagueLevel));
  bus().dispatch(GlobalEventType::playerInfo_enterCopy, {copy_.copyId, bossNumber_});
}

LeagueBossView::LeagueBossView() : View("LeagueBossView") {
  setCaptions(*this, {{"titleLabel", "LeagueBossView.text1"}, {"noteLabel", "LeagueBossView.text2"}});
  fillList<LeagueBossItemView>("listView", allTemplates::copyTemplateList->getLeagueBossCopyList(),
                               [this](const CopyTemplateInfo& copy) { put<LeagueBossView2>("detailArea", copy); });
  // The items already show what the model knows. The answer to this request updates them through
  // league_bossHp.
  CommonMessageAdder::sendLeagueBossInfoList();
}
