/*
 * Shows the sign-in rewards of the month in lines of five cells and lets the player claim the next
 * one. findNextSignAward() picks the single reward that can be claimed; the cells use it to light
 * up and accept taps. A tap, or the newly_welfareSign event, opens a pop-up that sends the sign-in
 * and the claim. The cells are not marked at that moment: playerInfo_signUpdate makes them read
 * the model again, and the view then adjusts its scroll position.
 */
#include "features/welfare/welfare_sign_view.h"

#include <algorithm>

#include "core/events/guide.h"
#include "core/events/welfare.h"
#include "core/global_data.h"
#include "data/model/server_clock.h"
#include "data/model/welfare/welfare_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/welfare/welfare_template.h"
#include "engine/base/divide.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/text/captions.h"

namespace {

constexpr int DAYS_PER_LINE = 5, VISIBLE_LINE_COUNT = 4;
constexpr Size SIGN_CELL{140, 104};

// The next reward for signing in; nullptr if today's has been claimed.
const MonthAwardTemplateInfo* findNextSignAward() {
  auto& info = *models::welfareInfo;
  // Having signed in is not enough to stop here: a reward that is still unclaimed remains the next
  // one, so the player can try again.
  if (info.signedToday() && !info.hasUnclaimedSignAward()) return nullptr;
  return allTemplates::monthAwardTemplateList->getTemplate(info.nextSignAward());
}

class WelfareSignItem : public View {
 public:
  WelfareSignItem(const MonthAwardTemplateInfo& award, std::function<void()> claim)
      : View("WelfareSignItem"), award_(award), claim_(std::move(claim)), cell_(showReward(*this, "signItem", award.awardList)) {
    set("dayLabel", texts("WelfareSignView.text3", award.day));
    showDoubling();
    onTap("cardArea", claim_, Click::Silent);
    models::welfareInfo->addEventListener(GlobalEventType::playerInfo_signUpdate, &WelfareSignItem::update, this);
    // The listener reports later changes, so the present state has to be drawn once by hand.
    update();
  }

 private:
  void showDoubling() {
    show("flag", globalData.isPay && award_.vipDouble > 0);
    set("vipLabel_Copy0", texts("WelfareSignView.text4", award_.vipDouble));
    // Each picture covers three steps: 1 to 3 give 1 and keep the layout's own picture, 4 to 6
    // give 2, and from 13 on the result stays at 5.
    int flagNumber = std::min(divideUp(award_.vipDouble, 3), 5);
    if (flagNumber > 1) showFrame("flag", formatText("flag/ui_doubleFlag%s.png", flagNumber));
  }

  void update() {
    bool isTaken = models::welfareInfo->signAwardDays.contains(award_.day);
    // Compares addresses, which works because both sides come from the same template list. A copy
    // of the award in award_ would never match.
    bool isNext = findNextSignAward() == &award_;
    show("ImageView_424527", isTaken);
    show("ImageView_427386", isTaken);
    show("nextLight", isNext);
    at<Widget>("cardArea").touchable(isNext);
    constexpr int NEXT_REWARD_GLOW = 3;
    cell_.setQualityEffect(isNext ? NEXT_REWARD_GLOW : 0);
    // The reward cell opens the claim just as the card does, and loses its handler once another
    // reward is next.
    cell_.setClickHandler(isNext ? claim_ : nullptr);
  }

  const MonthAwardTemplateInfo& award_;
  std::function<void()> claim_;
  GoodsInfoGrid& cell_;
};

}  // namespace

// Keeps the day of the award it displays, so the claim names the reward that the player saw even
// if the model changes while the pop-up is open.
WelfareSignGetAward::WelfareSignGetAward(const MonthAwardTemplateInfo& award)
    : PopUp("getBoxAwardPanel", "ok_btn_Copy0"), awardDay_(award.day) {
  Reward reward = award.awardList;
  showReward(*this, "grid_bg_Copy0", reward);
  auto* goods = allTemplates::goodsTemplateList->getTemplate(reward.templateId);
  set("Label_367228", goods ? formatText("%sX%s", goods->name, reward.count) : "");
  set("titleLabel", texts("WelfareSignView.award"));
  set("ok_btn_Copy0", texts("WelfareSignView.sign"));
  onTap("ok_btn_Copy0", [this] { signAndClaim(); }, Click::Silent);
  bus().addEventListener(GlobalEventType::newly_welfareSignAward, &WelfareSignGetAward::signAndClaim, this);
}

// Signs in and claims the reward. A player who has signed in today, but whose reward was refused, only claims it again.
void WelfareSignGetAward::signAndClaim() {
  // The sign-in goes first because it is what earns the reward.
  if (!models::welfareInfo->signedToday()) WelfareMessageSender::monthAwardSign();
  WelfareMessageSender::gainMonthAward(awardDay_);
  dispose();
}

WelfareSignView::WelfareSignView()
    : View("WelfareSignView"),
      lines_(at<ListView>("ScrollView_489077"), [this](int64_t first) { return makeLine(static_cast<int>(first)); }) {
  setCaptions(*this, {{"btnLabel_Copy0", "WelfareSignView.text1"}, {"Label_337753_Copy3", "WelfareSignView.text2"}});
  showArt("titleBg", "outPic/welfareSign_bg.png");
  onHelpTap(*this, "get_btn_Copy0", "50001", NARROW_HELP_WIDTH, Click::Silent);
  models::welfareInfo->addEventListener(GlobalEventType::playerInfo_signUpdate, &WelfareSignView::initSignItems, this);
  bus().addEventListener(GlobalEventType::newly_welfareSign, &WelfareSignView::openNextAward, this);
  // No lines exist yet. They are built when playerInfo_signUpdate first calls initSignItems().
  CommonMessageAdder::getMonthAwardInfo();
}

void WelfareSignView::initSignItems() {
  // Server time decides which month it is, not the clock of the device.
  auto today = models::systemDateInfo->getDate(serverTime());
  int days = SystemDateInfo::getDays(today.year, today.month);
  if (days != daysOfMonth_) {  // otherwise the cells update themselves
    daysOfMonth_ = days;
    rebuildLines();
  }

  // Scrolls to the next reward, except right after the player has claimed one: the mark on the claimed reward should stay visible.
  int next = models::welfareInfo->nextSignAward(), previous = nextAwardDay_;
  nextAwardDay_ = next;
  // When the view opens with reward 12 next, it scrolls to line (12 - 1) / 5 = 2, counted from 0,
  // which holds 11 to 15. After that claim 13 is next, which is previous + 1, so the list stays
  // put. A new month goes from, say, 20 back to 1 and scrolls to the top.
  if (next != previous && next != previous + 1) lines_.scrollTo((next - 1) / DAYS_PER_LINE, VISIBLE_LINE_COUNT);
}

void WelfareSignView::rebuildLines() {
  std::vector<int64_t> firstOfLines;
  for (int first = 1; first <= daysOfMonth_; first += DAYS_PER_LINE) firstOfLines.push_back(first);
  lines_.show({});
  lines_.show(firstOfLines);
}

Ref<Widget> WelfareSignView::makeLine(int first) {
  auto cells = make<Layout>();
  cells->size(SIGN_CELL.w * DAYS_PER_LINE, SIGN_CELL.h);
  // The last line may be short: with 31 days it holds day 31 alone.
  for (int day = first; day < first + DAYS_PER_LINE && day <= daysOfMonth_; ++day) {
    auto* award = allTemplates::monthAwardTemplateList->getTemplate(day);
    if (!award) continue;
    auto cell = make<WelfareSignItem>(*award, [this] { openNextAward(); });
    // The place depends on the day, so a day without a template leaves a gap and the others keep
    // their columns.
    cell->x(SIGN_CELL.w * static_cast<float>(day - first));
    cells->add(*cell);
  }
  return cells;
}

void WelfareSignView::openNextAward() {
  if (auto* award = findNextSignAward()) award_.open(*award);
}
