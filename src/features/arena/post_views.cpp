/*
 * Builds the views of a post from two sources: the table row, which gives its name, icon, guardian
 * and attributes, and the server's record, which gives its holder and victims. DrevoItemPanel
 * combines both and leads on to the list of posts or to the challenge. DrevoOtherJobItem is the
 * shared block for a post's own data, used in the details, the list and the result. The free
 * functions at the top are also used by the list panel, so that a post looks the same there.
 */
#include "features/arena/post_views.h"

#include <set>

#include "core/events/copies.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/inspection.h"
#include "data/static/copies/copy_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/find.h"
#include "features/arena/arena_parts.h"
#include "features/arena/posts.h"
#include "ui/kit/controls/attribute_rows.h"
#include "ui/kit/figures/base_character.h"

int missionNumberOf(const DrevoTemplateInfo& job) {
  auto* copy = allTemplates::copyTemplateList->getTemplate(job.copyId);
  return copy ? copy->missionIdToIndex(job.missionId) : -1;
}

std::string jobIcon(const DrevoTemplateInfo& job) { return "drevo/drevo_icon" + job.picPath + ".png"; }

std::string guardianName(const DrevoTemplateInfo& job) {
  auto* guardian = allTemplates::monsterTemplateList->getTemplate(job.monsterId);
  return guardian ? guardian->name : "";
}

void showGuardian(View& view, std::string_view widgetName, const DrevoTemplateInfo& job) {
  auto* guardian = allTemplates::monsterTemplateList->getTemplate(job.monsterId);
  // A post whose monster is not in the table gets no figure, just as guardianName() gives it an
  // empty name.
  if (!guardian) return;
  auto look = make<CharacterInfo>(SourceStaticType::monster);
  look->picture = guardian->picPath;
  view.put<BaseCharacter>(widgetName, look).show(DirectType::rightBottom);
}

namespace {
// The name, icon and attributes of a post.
struct DrevoOtherJobItem : View {
  explicit DrevoOtherJobItem(const DrevoTemplateInfo* job) : View("drevoJobItemView") {
    set("jobLabel", job->name);
    showFrame("jobImg", jobIcon(*job));
    // Both calls take job->propers, so the rows that are created match the values that are filled
    // in.
    put<AttributeRows>("attributes", propertyIdsOf(job->propers)).showValues(job->propers);
  }
};
}  // namespace

DrevoOtherJobView::DrevoOtherJobView(bool gods) : PopUp("drevoJobView", "closeBtn", Click::Silent) {
  set("titleLabel", texts(gods ? "DrevoOtherJobView.text1" : "DrevoOtherJobView.text2"));
  std::vector<const DrevoTemplateInfo*> jobs;
  std::set<std::string> names;
  // Posts that share a name appear once, represented by the first row in the table. The list is
  // tested before the name is inserted, so a name from the other list cannot hide one from this
  // list. The loop variable must be a reference, because the pointers have to point into the
  // table.
  for (auto& job : allTemplates::drevoTemplate->getTemplates())
    if (job.isGod() == gods && names.insert(job.name).second) jobs.push_back(&job);
  fillList<DrevoOtherJobItem>("listView", jobs);
}

// job is kept as a reference and must outlive the panel. From post only the holder's id is kept,
// for the check in startChallenge().
DrevoItemPanel::DrevoItemPanel(const PostRecord& post, const DrevoTemplateInfo& job)
    : PopUp("drevoItemInfoView", "closeBtn", Click::Silent), job_(job), holderId_(post.userId) {
  showArt("background", "outPic/drevoItem_bg.png");
  showGuardian(*this, "figurePlace", job);
  set("titleLabel", texts(job.isGod() ? Word::shenbang : Word::mobang));
  set("killLabel", post.killCount);
  set("monsterLabel", guardianName(job));
  set("evolutionLabel", "已进化", post.deadCount, "次");
  set("ruleLabel", job.descript);
  put<DrevoOtherJobItem>("jobPlace", &job);
  showHolderAndVictims(post);
  onTap("fightBtn", [this] { startChallenge(); }, Click::Silent);
  onTap("jobsBtn", [this] { jobList_.open(job_.isGod()); }, Click::Silent);
}

void DrevoItemPanel::showHolderAndVictims(const PostRecord& post) {
  auto inspectBy = [this](const std::string& button, int64_t userId) {
    onTap(button, [userId] { CommonMessageAdder::infoQuery(userId); }, Click::Silent);
  };
  set("holderLabel", post.userId ? post.nick : texts(Word::none));
  // Without a holder the id is 0 and the button is hidden, so its handler is never asked to look
  // up player 0.
  show("holderBtn", post.userId != 0);
  inspectBy("holderBtn", post.userId);
  show("noVictimLabel", post.beKillPlayer.empty());
  // Goes through all rows of the layout, not through the victims, so that unused rows are hidden.
  // With two victims, rows 1 and 2 are filled and the rest disappear.
  for (int number = 1; number <= PostRecord::MAX_VICTIMS; ++number) {
    std::string row = formatText("victim%s", number);
    auto* victim = findNth(post.beKillPlayer, number);
    show(row, victim);
    if (!victim) continue;
    set(row + "/nameLabel", victim->name);
    set(row + "/tipLabel", texts(Synonym::combat));
    set(row + "/fightLabel", victim->fight);
    inspectBy(row + "/nameBtn", victim->userId);
  }
}

void DrevoItemPanel::startChallenge() {
  // Both refusals leave the panel open; it closes once the request to enter has been dispatched.
  if (models::drevoInfo->secondsUntilChallenge(job_.copyId) > 0) return notice().showTip(texts("DrevoItemPanel.text4"));
  if (isSelf(holderId_)) return notice().showTip(texts("DrevoItemPanel.text5"));
  bus().dispatch(GlobalEventType::playerInfo_enterCopy, {job_.copyId, missionNumberOf(job_)});
  dispose();
}

CopyDrevoFollowPanel::CopyDrevoFollowPanel() : CopyFollowPanel("drevoFollowPanel") {
  if (auto* row = copy().getCopy()) set("titleLabel", row->name);
  // The post is found through the mission that is being played, since this panel is created
  // without arguments.
  if (auto* job = allTemplates::drevoTemplate->getTemplateByMissionId(copy().mission)) set("nameLabel", guardianName(*job));
  showClock("timeLabel");
}

// The meaning of result.value depends on result.success: after a victory it is the id of the post,
// after a defeat the number of players killed.
DrevoResultPanel::DrevoResultPanel(const DvResult& result) : PopUp("drevoResultView", "quitBtn") {
  showVerdict(*this, result.success);
  show("successView", result.success);
  show("failLabel", !result.success);
  set("failLabel", "虐杀", result.value, "人！");
  // Success has to be tested as well: after a defeat with 3 kills, the lookup could find the post
  // whose id is 3.
  if (auto* job = allTemplates::drevoTemplate->getTemplate(result.value); job && result.success) put<DrevoOtherJobItem>("successView", job);
}
