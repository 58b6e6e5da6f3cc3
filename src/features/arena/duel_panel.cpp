/*
 * Builds the duel lobby with three pages: the ranking, the daily rewards by grade, and the
 * player's own progress. The constructor requests the player's data, and the answer arrives as
 * zhanxian_info, which updates the header, the ranking's texts and the progress page. Ranking rows
 * are requested separately, page by page, and arrive as zhanxian_rank. The button to fight checks
 * the attempts and then calls the function given by the owner.
 */
#include "features/arena/duel_panel.h"

#include <set>

#include "core/events/arena.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/inspection.h"
#include "data/model/server_clock.h"
#include "data/static/copies/zhan_xian_template.h"
#include "data/static/hero/career_type.h"
#include "engine/scene/label.h"
#include "features/arena/award_list_panel.h"
#include "features/arena/duel.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/rankings/rank_medal.h"
#include "ui/kit/rewards/claim.h"

namespace {

// Must match the number of pages added in addPages and the "dotImg" widgets in the layout.
constexpr int DUEL_PAGES = 3;
// The %s in the first rule is replaced with the opening hours in the constructor of ZhanXianPanel.
constexpr const char* DUEL_RULES =
    "1.%s可参与斩仙台对战\n"
    "2.每天20:00 至 20:30 参与对战不消耗次数\n"
    "3.每天最多参与斩仙台挑战可获得最多1000点声望\n"
    "4.每天获得经验达上限后不再获得\n"
    "5.每天完成5次挑战可以领取前一天段位奖励";

// Only the first reward of a grade is read. A missing grade or an empty reward list gives 0, so
// callers may pass the result of a lookup directly.
int64_t dailyPrestige(const ZhanXianTemplateInfo* grade) { return grade && !grade->reward.empty() ? grade->reward[0].count : 0; }

struct ZhanXianRankItem : View {
  explicit ZhanXianRankItem(const ZhanXianRankItemInfo& player) : View("zhanXianSubItemView1") {
    showRank(*this, "rankIcon", "rankLabel", player.rank);
    set("nameLabel", player.name);
    set("careerLabel", CareerType::getCareerName(player.career));
    set("gradeLabel", gradeName(player.duan));
    set("vipLabel", player.vip);
    show("vipMark", player.vip > 0);
    show("queryBtn", !isSelf(player.userId));
    // Copies the id, because the player reference points into a list that the next ranking page
    // replaces.
    onTap("queryBtn", [id = player.userId] { CommonMessageAdder::infoQuery(id); }, Click::Silent);
  }
};

class ZhanXianRankView : public View {
 public:
  ZhanXianRankView() : View("zhanXianSubView1") {
    onTap("leftBtn", [this] { setPage(page_ - 1); }, Click::Silent);
    onTap("rightBtn", [this] { setPage(page_ + 1); }, Click::Silent);
    bus().addEventListener(GlobalEventType::zhanxian_rank, &ZhanXianRankView::updateRows, this);
    bus().addEventListener(GlobalEventType::zhanxian_info, &ZhanXianRankView::updateTexts, this);
    // Requests the first page. This passes the range check because totalPage is at least 1 even
    // before an answer.
    setPage(1);
  }

 private:
  void setPage(int page) {
    // Makes the arrow buttons do nothing at either end of the ranking.
    if (page < 1 || page > models::zhanXianInfo->totalPage) return;
    page_ = page;
    // The page number changes at once, while the old rows stay until zhanxian_rank arrives.
    updateTexts();
    CommonMessageAdder::getZhanXianRank(page, ZhanXianInfo::PAGE_SIZE);
  }
  void updateTexts() {
    set("selfRankLabel", texts(Word::ownRankColon), models::zhanXianInfo->selfRank);
    set("pageLabel", page_, "/", models::zhanXianInfo->totalPage);
  }
  void updateRows() {
    // The row builder reads players_ by index, so the new page must be stored before the rows are
    // shown.
    players_ = models::zhanXianInfo->rank;
    // Row ids are plain indexes, so the same id means another player on the new page. Emptying the
    // list first keeps old rows from being taken for new ones.
    rows_.show({});
    rows_.show(allIndexes(players_.size()));
    at<ListView>("listView").scrollToPercent(0, 0);
    updateTexts();
  }

  int page_ = 0;
  std::vector<ZhanXianRankItemInfo> players_;
  // Declared after players_, which its builder reads. The list can be looked up here because the
  // View constructor runs before the members are initialised.
  RowsById rows_{at<ListView>("listView"), [this](int64_t i) { return make<ZhanXianRankItem>(players_[i]); }};
};

struct ZhanXianAwardItem : View {
  explicit ZhanXianAwardItem(const ZhanXianTemplateInfo* grade) : View("zhanXianSubItemView2") {
    set("gradeLabel", grade->name);
    set("prestigeLabel", dailyPrestige(grade));
  }
};

class ZhanXianAwardView : public View {
 public:
  ZhanXianAwardView() : View("zhanXianSubView2") {
    // The set sorts the grades in ascending order and drops duplicate ids.
    std::set<int64_t> grades;
    for (auto& grade : allTemplates::zhanXianTemplate->getTemplates()) grades.insert(grade.duanId);
    rows_.show({grades.begin(), grades.end()});
  }

 private:
  // ZhanXianAwardItem reads its template without a null check, so only ids found in the table may
  // be passed to show.
  RowsById rows_{at<ListView>("listView"),
                 [](int64_t id) { return make<ZhanXianAwardItem>(allTemplates::zhanXianTemplate->getTemplate(id)); }};
};

class ZhanXianDuanView : public View {
 public:
  ZhanXianDuanView() : View("zhanXianSubView3") {
    // The first grades of the tiers are 1, 6, 11, 16 and 21: for tier index 2, 2 * 5 + 1 = 11
    // fills "tierLabel3". A tier whose first grade isn't in the table is skipped.
    constexpr int TIERS = 5, GRADES_PER_TIER = 5;
    showArt("background", "outPic/ui_zhanXianRankBg.png");
    for (int tier = 0; tier < TIERS; ++tier)
      if (auto* first = allTemplates::zhanXianTemplate->getTemplate(tier * GRADES_PER_TIER + 1))
        set(formatText("tierLabel%s", tier + 1), first->name, "\n", texts("ZhanXianDuanView.text1", first->score));
    bus().addEventListener(GlobalEventType::zhanxian_info, &ZhanXianDuanView::updateInfo, this);
  }

 private:
  void updateInfo() {
    auto& duelInfo = *models::zhanXianInfo;
    auto* grade = allTemplates::zhanXianTemplate->getTemplate(duelInfo.duan);
    auto* next = allTemplates::zhanXianTemplate->getTemplate(duelInfo.duan + 1);
    set("gradeLabel", gradeName(duelInfo.duan));
    set("scoreLabel", duelInfo.score);
    set("progressLabel", 0);
    if (grade) showArt("gradeImg", "outPic/ui_zhanXian_icon" + grade->picPath + ".png");
    // The highest grade has no successor to measure against, so its progress label keeps the 0 set
    // above.
    if (!grade || !next) return;
    // Measures progress within the grade rather than from zero. If the grade starts at 100 and the
    // next at 300, a score of 150 shows 50/200. The subtraction runs in 64 bits so that it can't
    // overflow an int.
    int64_t gained = int64_t{duelInfo.score} - grade->score, needed = int64_t{next->score} - grade->score;
    set("progressLabel", gained, "/", needed);
    showPercent("progressBar", static_cast<float>(percentRoundedUp(gained, needed)));
  }
};

}  // namespace

ZhanXianPanel::ZhanXianPanel(std::function<void()> search)
    : BasePanel("zhanXianPanel"),
      search_(std::move(search)),
      nextAttemptCountDown_(at<Label>("timeLabel")),
      claimGlow_(at<Widget>("awardBtn"), CLAIM_GLOW_EFFECT_ID) {
  bus().addEventListener(GlobalEventType::zhanxian_info, &ZhanXianPanel::updateInfo, this);
  set("ruleLabel", formatText(DUEL_RULES, globalData.eventsAlwaysOpen ? "全天" : "每天10:00 至 24:00 "));
  // The answer triggers updateInfo. Until then the lobby shows no attempts and the award button
  // stays disabled.
  CommonMessageAdder::getZhanXianInfo();
  addPages();
  showAttemptsLeft(*this, 0);
  onTap("awardBtn", CommonMessageAdder::zhanXianGetReward, Click::Silent);
  onTap("fightBtn", [this] { requestFight(); }, Click::Silent);
  showUsable("awardBtn", false);
}

void ZhanXianPanel::addPages() {
  auto& pages = at<PageView>("pageView");
  pages.addPage(*make<ZhanXianRankView>());
  pages.addPage(*make<ZhanXianAwardView>());
  pages.addPage(*make<ZhanXianDuanView>());
  pages.onTurn([this](int pageIndex) { markPage(pageIndex); });
  // Marks the first dot directly, before any page has been turned.
  markPage(0);
}

void ZhanXianPanel::markPage(int pageIndex) {
  for (int i = 0; i < DUEL_PAGES; ++i)
    showFrame(formatText("dotImg%s", i + 1), i == pageIndex ? "btn/ui_radioBtn1_2.png" : "btn/ui_radioBtn1_1.png");
}

void ZhanXianPanel::updateInfo() {
  auto& duelInfo = *models::zhanXianInfo;
  showAttemptsLeft(*this, duelInfo.time);
  // Stops a countdown left from the previous data before the label is blanked, as it would
  // otherwise go on writing to the label.
  nextAttemptCountDown_.stop();
  set("timeLabel", " ");
  // Without attempts, the label counts down a cooldown that is measured from cdTime. The countdown
  // is given getZhanXianInfo as its callback, and the answer to that request leads back here.
  if (duelInfo.time <= 0)
    nextAttemptCountDown_.showAndStart(secondsUntil(duelInfo.cdTime) + ZxInfo::ATTEMPT_COOLDOWN_SECONDS,
                                       CommonMessageAdder::getZhanXianInfo);
  set("ownGradeLabel", gradeName(duelInfo.duan));
  set("ownPrestigeLabel", dailyPrestige(allTemplates::zhanXianTemplate->getTemplate(duelInfo.duan)));
  // The button and its glow use the same condition: an award is waiting and enough fights have
  // been fought.
  showUsable("awardBtn", duelInfo.canGetReward());
  claimGlow_.show(duelInfo.canGetReward());
}

void ZhanXianPanel::requestFight() {
  // Uses the attempts from the last zhanxian_info, so before the first answer a tap shows the tip
  // instead of starting a search.
  if (models::zhanXianInfo->time <= 0) return notice().showTip(texts("ZhanXianPanel.text1"));
  search_();
}
